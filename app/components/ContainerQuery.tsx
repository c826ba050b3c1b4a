/*
 * Measures its own element, turns the size into state names and puts them on the element as
 * prefixed classes. An effect then tells stateChanged about the new states, but only if they
 * differ from those reported last.
 */
import { type CSSProperties, type ElementType, type ReactNode, useEffect, useRef } from 'react';
import { arraysEqual } from '#app/helpers/utils.ts';
import { getActiveVisualStates, mediaquery, type SizeQuery } from './mediaquery.ts';
import { useElementSize } from './useElementSize.ts';

export interface ContainerQueryProps {
  query?: SizeQuery | undefined;
  /** The prefix of the classes that name the active states. */
  stateName?: string | undefined;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  tagName?: ElementType | undefined;
  id?: string | undefined;
  action?: string | undefined;
  /** The states of the first drawing, before anything is measured. */
  startUp?: string[] | null | undefined;
  stateChanged?: ((states: string[]) => void) | undefined;
  children?: ReactNode;
}

const noStates: string[] = [];

/** Tells its own element, by classes, how wide it is. */
export function ContainerQuery({
  query = mediaquery,
  stateName = 'vstate',
  className = '',
  tagName: Element = 'div',
  startUp,
  stateChanged,
  children,
  ...attributes
}: ContainerQueryProps) {
  const [element, size] = useElementSize<HTMLElement>();
  // Until a size is known, startUp decides. With the default prefix, a state "small" becomes the
  // class "vstate-small".
  const states = size ? getActiveVisualStates(size.width, size.height, query) : (startUp ?? noStates);

  // Begins with the start-up states, so a parent is not told what it passed in itself.
  const reported = useRef(startUp ?? noStates);
  // Runs after every drawing and compares by content. The reference is updated before the
  // callback, so a redraw that the callback causes does not report the same states again.
  useEffect(() => {
    if (arraysEqual(reported.current, states)) return;
    reported.current = states;
    stateChanged?.(states);
  });

  return (
    <Element
      {...attributes}
      ref={element}
      className={[className, ...states.map((state) => `${stateName}-${state}`)].join(' ').trim()}
    >
      {children}
    </Element>
  );
}
