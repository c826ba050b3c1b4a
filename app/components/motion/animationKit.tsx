/*
 * Turns presets for opacity and transform into inline transition styles and staggers them over a
 * group. `Stagger` works out a wait for each child and, given `items`, wraps the child in
 * `ItemTransition`, which gets the stage from `useTransition` and lets `transitionStyle` translate
 * it into a style for the cloned child. The `TransitionGroup` around them holds on to removed
 * children, so that the exit side of a preset can play.
 */
import {
  Children,
  type CSSProperties,
  cloneElement,
  type ElementType,
  isValidElement,
  type ReactElement,
  type ReactNode,
} from 'react';
import { TransitionGroup } from './TransitionGroup.tsx';
import { Presence, type TransitionStage, useTransition } from './useTransition.ts';

/** Enter and exit animations for single elements and staggered groups. */

export interface TransitionPropertySpec {
  from?: string;
  to?: string;
  duration?: number;
  easing?: string;
  delay?: number;
  /** Left out of the element's transition; only its delay counts. */
  noTransitionInStyle?: boolean;
}

export interface TransitionPreset {
  opacity?: TransitionPropertySpec;
  transform?: TransitionPropertySpec;
  /** Default for the properties that don't set their own. */
  duration?: number;
  easing?: string;
  delay?: number;
}

/**
 * Without `from`, only the opacity is animated, as in `fade`. No `to` is set, so the element ends
 * at the values of its own styles.
 */
const enterBy = (from?: string, spec: TransitionPropertySpec = {}): TransitionPreset => ({
  duration: 300,
  opacity: { from: '0', duration: 260, easing: 'ease-in' },
  ...(from && { transform: { from, easing: 'ease-out', ...spec } }),
});

const exitBy = (to: string, spec: TransitionPropertySpec = {}): TransitionPreset => ({
  duration: 300,
  opacity: { to: '0', duration: 260, easing: 'ease-in' },
  transform: { to, easing: 'ease-out', ...spec },
});

export const Transitions = {
  enter: {
    fade: enterBy(),
    fadeFromBottom: enterBy('translateY(32px)'),
    fadeFromTop: enterBy('translateY(-32px)'),
    fadeFromRight: enterBy('translateX(32px)'),
    fadeFromLeft: enterBy('translateX(-32px)'),
    grow: enterBy('scale(0.8)', { duration: 260 }),
  },
  exit: {
    fade: { duration: 300, opacity: { to: '0', duration: 200, easing: 'ease-out' } } as TransitionPreset,
    fadeToBottom: exitBy('translateY(32px)'),
    fadeToTop: exitBy('translateY(-32px)'),
    fadeToRight: exitBy('translateX(32px)'),
    fadeToLeft: exitBy('translateX(-32px)'),
    shrink: exitBy('scale(0.8)', { duration: 260 }),
  },
};

/** Returns an element's inline style at a stage of its transition. */
export function transitionStyle(
  { phase, moving }: Pick<TransitionStage, 'phase' | 'moving'>,
  presets: { enter?: TransitionPreset | undefined; exit?: TransitionPreset | undefined },
  stagger = 0,
): CSSProperties {
  // A settled element gets no inline style, so nothing of the transition is left on it.
  if (phase === 'entered' || phase === 'exited') return {};
  const preset = phase === 'entering' ? presets.enter : presets.exit;
  const style: CSSProperties = {};
  const transitions: string[] = [];
  const delays: string[] = [];
  for (const property of ['opacity', 'transform'] as const) {
    const spec = preset?.[property];
    if (!spec) continue;
    // Exits don't wait for the stagger. Entering by `fadeFromBottom` with a stagger of 100 gives
    // "opacity 260ms ease-in 100ms, transform 300ms ease-out 100ms", where the transform takes its
    // duration from the preset.
    const delay = (spec.delay ?? preset.delay ?? 0) + (phase === 'entering' ? stagger : 0);
    const duration = spec.duration ?? preset.duration ?? 100;
    const text = `${property} ${duration}ms ${spec.easing ?? preset.easing ?? 'ease'}`;
    if (spec.noTransitionInStyle) delays.push(`${delay}ms`);
    else transitions.push(delay ? `${text} ${delay}ms` : text);
    // The start value applies first. Once `moving` is true it gives way to `to`, or to no inline
    // value at all for the presets in `Transitions.enter`, and this change is what the browser
    // animates.
    const value = moving ? spec.to : spec.from;
    if (value !== undefined) style[property] = value;
  }
  if (transitions.length) style.transition = transitions.join(', ');
  if (delays.length) style.transitionDelay = delays.join(', ');
  return style;
}

/** The transition that a list applies to each item. */
export interface ItemTransitionPreset {
  timeout?: number | undefined;
  appear?: boolean | undefined;
  enter?: TransitionPreset | undefined;
  exit?: TransitionPreset | undefined;
}

export interface ItemTransitionProps extends ItemTransitionPreset {
  in?: boolean | undefined;
  /** Milliseconds added to the delays on entering. */
  stagger?: number | undefined;
  children: ReactElement<{ style?: CSSProperties }>;
}

export function ItemTransition({
  enter,
  exit,
  stagger = 0,
  timeout = 0,
  children,
  ...rest
}: ItemTransitionProps) {
  // The time for entering grows by the stagger because the animation starts that much later: a
  // timeout of 300 with a stagger of 200 gives 500 for entering and 300 for exiting.
  const stage = useTransition({
    ...rest,
    timeout: { enter: timeout + stagger, exit: timeout },
    exit: Boolean(exit),
  });
  if (stage.phase === 'exited') return null;
  const style = transitionStyle(stage, { enter, exit }, stagger);
  return <Presence value={null}>{cloneElement(children, { style })}</Presence>;
}

/** Returns a child's start delay in milliseconds. */
export function getStaggerDelay(index: number, chunk: number, delay: number, max?: number): number {
  // A chunk of 0 means a single run over the whole group. With a chunk of 3 and a delay of 100,
  // index 7 waits 100, since 7 % 3 is 1.
  const wait = delay * (chunk ? index % chunk : index);
  return max ? Math.min(wait, max) : wait;
}

/** Returns the duration of the whole group in milliseconds. */
export function getMaxDelay(count: number, chunk: number, delay: number, duration: number): number {
  // The last child of a run waits for one delay less than the run has children: a chunk of 4, a
  // delay of 100 and a duration of 500 give 3 * 100 + 500 = 800.
  return ((chunk || count) - 1) * delay + duration;
}

export interface StaggerProps {
  /** Wraps each child in a transition of this kind. */
  items?: ItemTransitionPreset | undefined;
  appear?: boolean | undefined;
  delay?: number | undefined;
  /** The delay restarts from zero after this many children. */
  chunk?: number | undefined;
  /**
   * Upper limit of a child's wait in milliseconds; 0 or undefined sets none.
   */
  max?: number | undefined;
  /** The first child waits longest. */
  reverse?: boolean | undefined;
  /**
   * Handed to the children as a prop, and only when `items` is not set.
   */
  duration?: number | undefined;
  className?: string | undefined;
  component?: ElementType | undefined;
  children?: ReactNode;
}

/** Lets its children enter one after another. */
export function Stagger({
  items,
  appear,
  delay = 100,
  chunk = 0,
  max,
  reverse = false,
  duration = 500,
  className,
  component,
  children,
}: StaggerProps) {
  // `toArray` gives each element a key, by which `TransitionGroup` recognises it later; text among
  // the children is dropped.
  const elements = Children.toArray(children).filter((child) =>
    isValidElement<Record<string, unknown>>(child),
  );
  return (
    <TransitionGroup className={className} component={component}>
      {elements.map((child, index) => {
        const turn = reverse ? elements.length - 1 - index : index;
        const wait = getStaggerDelay(turn, chunk, delay, max);
        return items ? (
          <ItemTransition key={child.key} {...items} appear={appear ?? items.appear} stagger={wait}>
            {child}
          </ItemTransition>
        ) : (
          cloneElement(child, { delay: wait, stagger: wait, duration })
        );
      })}
    </TransitionGroup>
  );
}
