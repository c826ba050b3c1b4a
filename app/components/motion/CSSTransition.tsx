import { Fragment, type FragmentInstance, type ReactNode, useLayoutEffect, useRef } from 'react';
import { Presence, type TransitionOptions, type TransitionStage, useTransition } from './useTransition.ts';

export interface CSSTransitionProps extends TransitionOptions {
  /** The prefix of the class names. */
  classNames: string;
  children?: ReactNode;
}

function classesOf(prefix: string, { phase, moving, appearing }: TransitionStage): string[] {
  if (phase === 'entered' || phase === 'exited') return [];
  const name = `${prefix}-${phase === 'exiting' ? 'exit' : appearing ? 'appear' : 'enter'}`;
  return moving ? [name, `${name}-active`] : [name];
}

/**
 * Renders its children until they have exited. During a transition they get the class "<prefix>-enter", "-exit" or
 * "-appear", plus the same name with "-active" once the animation starts.
 */
export function CSSTransition({ classNames, children, ...options }: CSSTransitionProps) {
  const stage = useTransition(options);
  const fragment = useRef<FragmentInstance>(null);
  const classes = classesOf(classNames, stage).join(' ');
  useLayoutEffect(() => {
    const inside = fragment.current;
    if (!inside || !classes) return undefined;
    const names = classes.split(' ');
    // React passes every element of the fragment, including later ones, to the observer. Its types only accept the
    // browser's own observers, hence the cast.
    const marker = {
      observe: (element: Element) => element.classList.add(...names),
      unobserve: (element: Element) => element.classList.remove(...names),
    } as unknown as ResizeObserver;
    inside.observeUsing(marker);
    return () => inside.unobserveUsing(marker);
  }, [classes]);
  if (stage.phase === 'exited') return null;
  return (
    <Presence value={null}>
      {/* biome-ignore lint/complexity/noUselessFragments: the reference needs it */}
      <Fragment ref={fragment}>{children}</Fragment>
    </Presence>
  );
}
