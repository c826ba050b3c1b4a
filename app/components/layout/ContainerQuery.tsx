import {
  type CSSProperties,
  type ElementType,
  type ReactNode,
  type Ref,
  type SyntheticEvent,
  useEffect,
  useImperativeHandle,
  useMemo,
  useRef,
} from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import { arraysEqual } from '#app/helpers/utils.ts';
import { getActiveVisualStates, mediaquery, type SizeQuery } from './mediaquery.ts';
import { useElementSize } from './useElementSize.ts';

declare module '#app/helpers/injectedContext.ts' {
  interface InjectedEntries {
    /** The active states of the app's own query, as the nearest container measures them. */
    visualstate: string[];
  }
}

export interface ContainerQueryProps {
  query?: SizeQuery | undefined;
  /** The prefix of the classes that name the active states. */
  stateName?: string | undefined;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  tagName?: ElementType | undefined;
  id?: string | undefined;
  ref?: Ref<HTMLElement | null> | undefined;
  /** For the tag name "form". */
  action?: string | undefined;
  noValidate?: boolean | undefined;
  onSubmit?: ((event: SyntheticEvent) => void) | undefined;
  onInput?: (() => void) | undefined;
  /** The states for the first render, before anything is measured. */
  startUp?: string[] | null | undefined;
  stateChanged?: ((states: string[]) => void) | undefined;
  children?: ReactNode;
}

const noStates: string[] = [];

/** Sets a class on its element for each breakpoint that the element's width matches. */
export function ContainerQuery({
  query = mediaquery,
  stateName = 'vstate',
  className,
  tagName: Element = 'div',
  startUp,
  stateChanged,
  children,
  ref,
  ...attributes
}: ContainerQueryProps) {
  const [element, size] = useElementSize<HTMLElement>();
  useImperativeHandle<HTMLElement | null, HTMLElement | null>(ref, () => element.current);
  const active = size ? getActiveVisualStates(size.width, size.height, query) : (startUp ?? noStates);
  // Keep the array identity while the states are unchanged, so that a resize doesn't re-render consumers.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the joined names identify the list
  const states = useMemo(() => active, [active.join()]);

  const reported = useRef(startUp ?? noStates);
  useEffect(() => {
    if (arraysEqual(reported.current, states)) return;
    reported.current = states;
    stateChanged?.(states);
  });

  return (
    <Element
      {...attributes}
      ref={element}
      className={classNames(className, ...states.map((state) => `${stateName}-${state}`))}
    >
      {query === mediaquery ? (
        <ProvideInjected name="visualstate" value={states}>
          {children}
        </ProvideInjected>
      ) : (
        children
      )}
    </Element>
  );
}
