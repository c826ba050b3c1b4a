import { type ComponentType, type ElementType, type HTMLAttributes, type ReactNode, useState } from 'react';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { findRoute, Switch } from '#app/components/router.tsx';
import type { RouteLocation } from '#app/types/pages.ts';

export interface AnimatedSwitchProps extends HTMLAttributes<HTMLElement> {
  location: RouteLocation;
  /** Routes, each with a key. */
  children?: ReactNode;
  /** Wraps each page to animate its entrance and exit. */
  transitionComponent: ComponentType<{ children?: ReactNode }>;
  /** The element around the pages. */
  component?: ElementType | undefined;
}

/** Identifies a page by route and parameters, so that a query change doesn't remount it. */
function getMatchKey(children: ReactNode, pathname: string): string {
  const found = findRoute(children, pathname);
  return found ? [found.route.key, ...Object.values(found.match.params)].join('/') : 'no-match';
}

/** Renders the first matching route, with a transition from the previous page. */
export function AnimatedSwitch({
  location,
  children,
  transitionComponent: Transition,
  component = 'section',
  ...attributes
}: AnimatedSwitchProps) {
  const matchKey = getMatchKey(children, location.pathname);
  const [shown, setShown] = useState({ matchKey, changes: 0 });
  let { changes } = shown;
  if (shown.matchKey !== matchKey) {
    changes += 1;
    setShown({ matchKey, changes });
  }
  return (
    <TransitionGroup component={component} {...attributes}>
      <Transition key={changes}>
        <Switch location={location}>{children}</Switch>
      </Transition>
    </TransitionGroup>
  );
}
