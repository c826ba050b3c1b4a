import { type ComponentType, createElement, type FunctionComponent } from 'react';

type Wrap<P> = (component: ComponentType<P>) => ComponentType<P>;

/**
 * A component that code added to the app may replace, with the hook that does it: the hook's function gets the
 * component in force and gives the one that takes its place from the next draw on.
 */
export function replaceable<P extends object>(
  builtIn: ComponentType<P>,
): [component: FunctionComponent<P>, hook: (wrap: Wrap<P>) => void] {
  let current = builtIn;
  return [
    (props) => createElement(current, props),
    (wrap) => {
      current = wrap(current);
    },
  ];
}
