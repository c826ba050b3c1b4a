/*
 * Keeps a list of entries in state that can hold more than the current children: removed ones stay
 * in it, marked as not present. A render with new children merges them into that list, and each
 * entry is rendered inside a `Presence` whose `onGone` callback drops it from the state.
 */
import {
  Children,
  type CSSProperties,
  type ElementType,
  isValidElement,
  type Key,
  type ReactElement,
  type ReactNode,
  useState,
} from 'react';
import { Presence } from './useTransition.ts';

interface Entry {
  key: Key | null;
  element: ReactElement;
  present: boolean;
  fromStart: boolean;
}

function entriesOf(children: ReactNode, fromStart: boolean): Entry[] {
  return Children.toArray(children)
    .filter((child) => isValidElement(child))
    .map((element) => ({ key: element.key, element, present: true, fromStart }));
}

/** Returns the new children in order, with each removed child kept after its previous sibling. */
function mergeEntries(before: Entry[], children: ReactNode): Entry[] {
  const next = entriesOf(children, false);
  const keys = new Set(next.map(({ key }) => key));
  const merged = next.map((entry) => {
    const known = before.find(({ key }) => key === entry.key);
    return known ? { ...entry, fromStart: known.fromStart } : entry;
  });
  before.forEach((entry, index) => {
    if (keys.has(entry.key)) return;
    // Entries are visited in their old order, so the neighbour is already in `merged`, either as a
    // current child or as a removed one put back a moment ago. With A, B, C before and A, C now, B
    // goes to place 1 and the order stays A, B, C.
    const neighbour = before[index - 1];
    const place = neighbour ? merged.findIndex(({ key }) => key === neighbour.key) + 1 : 0;
    merged.splice(place, 0, { ...entry, present: false });
  });
  return merged;
}

export interface TransitionGroupProps {
  component?: ElementType | null | undefined;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  /** Transitions, each with a key. */
  children?: ReactNode;
  [attribute: string]: unknown;
}

/** Runs its children's enter and exit transitions, keeping a removed child mounted until it has exited. */
export function TransitionGroup({
  component: Element = 'div',
  children,
  ...attributes
}: TransitionGroupProps) {
  const [state, setState] = useState(() => ({ children, entries: entriesOf(children, true) }));
  let { entries } = state;
  if (state.children !== children) {
    entries = mergeEntries(entries, children);
    setState({ children, entries });
  }

  // A child that came back under the same key is present again, so a late call leaves it in the
  // list.
  const remove = (gone: Key | null) =>
    setState((current) => ({
      ...current,
      entries: current.entries.filter(({ key, present }) => present || key !== gone),
    }));

  const shown = entries.map(({ key, element, present, fromStart }) => (
    <Presence key={key} value={{ present, fromStart, onGone: () => remove(key) }}>
      {element}
    </Presence>
  ));
  return Element ? <Element {...attributes}>{shown}</Element> : shown;
}
