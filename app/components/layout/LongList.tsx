import {
  type CSSProperties,
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import { readTabText, writeTabText } from '#app/helpers/storage/keyValueStorage.ts';
import { useRouter } from '../router.tsx';
import { inSlices, keepFor } from './blockTurns.ts';
import { findScroller, observeReach } from './scrollReach.ts';

/** How many items of a list are rendered at once when it opens: a page of the usual length. */
const firstItems = 24;
const itemsPerStep = 2;

const storageKey = 'listheights';
const storedHeights = 500;

/** The last height of each block, by history entry, so that going back or a reload finds the page as tall as it was. */
const knownHeights = new Map<string, number>(JSON.parse(readTabText(storageKey) ?? '[]'));
addEventListener('pagehide', () =>
  writeTabText(storageKey, JSON.stringify([...knownHeights].slice(-storedHeights))),
);

/** What the element around a block's items needs. */
export interface BlockFrame {
  ref: RefObject<HTMLDivElement | null>;
  style: CSSProperties | undefined;
}

interface LongListProps<T> {
  items: readonly T[];
  /** Tells the lists of one page apart. Another one, for example after a search, starts again from the first items. */
  listId: string;
  /** How many items of the same list come before these, in groups of their own. */
  offset?: number | undefined;
  /** How many items a block has: a few full rows, so that its end doesn't show. */
  blockSize: number;
  /** The assumed height of an item that has not been rendered yet. */
  itemHeight: number;
  /** Nothing is added to the first items for as long as this is set. */
  isPaused?: boolean;
  /** Renders the items of one block. */
  children(items: readonly T[], frame: BlockFrame): ReactNode;
}

/**
 * Renders a list of any length in blocks, each only while it is near the screen. The others keep their place, so that
 * the scroll bar, the End key and going back work as if all items were there.
 */
export function LongList<T>({ items, offset = 0, listId, blockSize, ...props }: LongListProps<T>) {
  const blocks = Array.from({ length: Math.ceil(items.length / blockSize) }, (_, index) => index * blockSize);
  return blocks.map((start) => (
    <Block
      key={`${blockSize}-${start}`}
      {...props}
      items={items.slice(start, start + blockSize)}
      listId={`${listId}/${blockSize}`}
      position={offset + start}
    />
  ));
}

interface BlockProps<T> extends Omit<LongListProps<T>, 'offset' | 'blockSize'> {
  position: number;
}

function Block<T>({ items, listId, position, itemHeight, isPaused, children }: BlockProps<T>) {
  const firstCount = Math.max(0, firstItems - position);
  const [rendered, setRendered] = useState({ listId, count: firstCount });
  if (rendered.listId !== listId) setRendered({ listId, count: firstCount });
  const { count } = rendered;
  const [isNear, setNear] = useState(false);
  const [isPrinting, setPrinting] = useState(false);
  const showsAll = isPrinting || count >= items.length || typeof IntersectionObserver === 'undefined';

  const element = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!element.current || typeof IntersectionObserver === 'undefined') return undefined;
    return observeReach(element.current, '150% 0px', setNear);
  }, []);
  useEffect(() => {
    if (showsAll || isPaused || !isNear) return undefined;
    return inSlices(() => flushSync(() => setRendered({ listId, count: count + itemsPerStep })));
  }, [showsAll, isPaused, isNear, listId, count]);
  useEffect(() => {
    if (isNear || count === 0) return undefined;
    return keepFor(Math.min(count, items.length), () => {
      // Removing the focused element would send the keyboard back to the top of the page.
      if (!element.current?.contains(document.activeElement)) setRendered({ listId, count: 0 });
    });
  }, [isNear, listId, count, items.length]);
  useEffect(() => {
    const print = () => flushSync(() => setPrinting(true));
    const stopPrinting = () => setPrinting(false);
    addEventListener('beforeprint', print);
    addEventListener('afterprint', stopPrinting);
    return () => {
      removeEventListener('beforeprint', print);
      removeEventListener('afterprint', stopPrinting);
    };
  }, []);

  const heightKey = `${useRouter().route.location.key}/${listId}/${position}`;
  useLayoutEffect(() => {
    return element.current ? observeHeight(element.current, heightKey) : undefined;
  }, [heightKey]);

  const knownHeight = knownHeights.get(heightKey);
  const minHeight = knownHeight ?? items.length * itemHeight;
  // While the list is paused, its items are empty boxes, which may be higher than the items.
  const height = isPaused ? knownHeight : undefined;
  // Hidden elements do not count as a layout shift when the first block grows.
  const visibility = isPaused && position > 0 ? 'hidden' : undefined;
  return children(showsAll ? items : items.slice(0, count), {
    ref: element,
    style: showsAll && !isPaused ? undefined : { minHeight, height, visibility, alignContent: 'start' },
  });
}

/**
 * Remembers the height of a block, and keeps what is on the screen in its place when a block above it turns out to be
 * of another height. Reading the height in an effect instead would cost a layout for every few items.
 */
function observeHeight(block: HTMLElement, heightKey: string): () => void {
  let height: number | undefined;
  const observer = new ResizeObserver(([entry]) => {
    // A hidden block has no height.
    const measured = entry?.borderBoxSize[0]?.blockSize;
    if (!measured) return;
    if (height !== undefined) keepInPlace(block, height, measured);
    height = measured;
    knownHeights.set(heightKey, height);
  });
  observer.observe(block);
  return () => observer.disconnect();
}

function keepInPlace(block: HTMLElement, heightBefore: number, height: number): void {
  const scroller = findScroller(block);
  if (!scroller) return;
  const { top } = block.getBoundingClientRect();
  const screen = scroller.getBoundingClientRect();
  if (top < screen.top && top + heightBefore <= screen.bottom) scroller.scrollTop += height - heightBefore;
}
