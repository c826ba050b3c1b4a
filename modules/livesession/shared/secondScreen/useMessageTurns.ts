import { type RefObject, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import type { OpenTextAnswer } from '../liveRecords.ts';
import { inTurn, type PastTurns } from './messageTurns.ts';

/** Long enough to read a screen of messages. */
const turnLength = 12_000;

/** The messages that are entirely inside the element, which hides the others. */
export const shownCount = ({ children, clientWidth }: HTMLElement) =>
  [...(children as HTMLCollectionOf<HTMLElement>)].filter(({ offsetLeft }) => offsetLeft < clientWidth)
    .length;

/**
 * Takes turns with the messages while there are more of them than the element has room for. `turn` changes with
 * each turn.
 */
export function useMessageTurns(messages: readonly OpenTextAnswer[]): {
  element: RefObject<HTMLDivElement | null>;
  queue: OpenTextAnswer[];
  turn: number;
} {
  const element = useRef<HTMLDivElement>(null);
  const [{ turn, past }, setTurns] = useState<{ turn: number; past: PastTurns }>({
    turn: 1,
    past: new Map(),
  });
  const queue = useMemo(() => inTurn(messages, past), [messages, past]);

  const takeTurn = useEffectEvent(() => {
    const count = element.current ? shownCount(element.current) : 0;
    if (!count || count >= queue.length) return;
    const shown = queue.slice(0, count).map(({ id }) => [id, turn] as const);
    setTurns({ turn: turn + 1, past: new Map([...past, ...shown]) });
  });
  useEffect(() => {
    const timer = setInterval(() => takeTurn(), turnLength);
    return () => clearInterval(timer);
  }, []);
  return { element, queue, turn };
}
