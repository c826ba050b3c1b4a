import { type ComponentType, type ElementType, type HTMLAttributes, type ReactNode, useState } from 'react';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { findRoute, Switch } from '#app/components/router.tsx';
import type { RouteLocation } from '#app/types/pages.ts';

export interface AnimatedSwitchProps extends HTMLAttributes<HTMLElement> {
  location: RouteLocation;
  /** Routes, each with a key. */
  children?: ReactNode;
  /** Wraps the shown page; it plays as pages come and go. */
  transitionComponent: ComponentType<{ children?: ReactNode }>;
  /** The element around the pages. */
  component?: ElementType | undefined;
}

/** The route and its parameters: while they stay the same, so does the page, whatever the query. */
function getMatchKey(children: ReactNode, pathname: string): string {
  const found = findRoute(children, pathname);
  return found ? [found.route.key, ...Object.values(found.match.params)].join('/') : 'no-match';
}

/** Shows the page of the first route that matches, and lets the former one leave while it comes. */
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
