import { type ComponentType, createElement, type FunctionComponent } from 'react';

type Wrap<P> = (component: ComponentType<P>) => ComponentType<P>;

/**
 * Returns a component that extensions can replace, and the function that replaces it. That function takes a
 * wrapper from the current component to the new one, which applies from the next render.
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
