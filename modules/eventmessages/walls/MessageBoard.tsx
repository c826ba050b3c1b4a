/*
 * Arranges messages in a grid calculated from the measured size of the board, and pages through
 * them. boardLayout supplies the columns, rows and type size; columns times rows is the length of
 * a page, and a timer advances the turn that selects the page. After rendering, fitType is applied
 * to each card of that page.
 */
import { type CSSProperties, type ReactNode, useLayoutEffect, useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import type { EventMessage } from '#app/types/records.ts';
import { fitType } from '#modules/livesession/shared/secondScreen/fitType.ts';
import { NoMessages } from './NoMessages.tsx';
import { useRepeatingTimer } from './useRepeatingTimer.ts';
import { useWallSize } from './useWallSize.ts';
import { boardLayout } from './wallType.ts';

interface MessageBoardProps {
  className: string;
  messages: readonly EventMessage[];
  renderMessage(message: EventMessage, className: string): ReactNode;
}

/** Long enough to read a screen of messages. */
const turnLength = 12_000;
/** In pixels. A phone is held by someone who scrolls. */
const narrowestScreen = 600;
const space = 16;

/** Fills a big screen with whole messages; those that find no room take turns. */
export function MessageBoard({ className, messages, renderMessage }: MessageBoardProps) {
  const [ref, size, board] = useWallSize();
  const [turn, setTurn] = useState(0);
  useRepeatingTimer(turnLength, () => setTurn(turn + 1));
  // There is no layout before the first measurement, without messages, or in a window narrower
  // than 600 pixels. All messages then form one page, and no type is fitted.
  const layout =
    size && messages.length > 0 && innerWidth >= narrowestScreen
      ? boardLayout(size, messages.length, space)
      : undefined;
  const perPage = layout ? layout.columns * layout.rows : messages.length;
  // With no messages perPage is 0, and the && avoids a division by zero. With 10 messages and 4
  // per page there are 3 pages: turn 5 gives 5 % 3 = 2, so start is 8 and the last two are shown.
  const start = perPage && (turn % Math.ceil(messages.length / perPage)) * perPage;
  const shown = messages.slice(start, start + perPage);

  const isFitted = Boolean(layout);
  // Without a dependency list this runs after each render and before painting, because any render
  // may bring other cards. The clean-ups of the previous cards run first.
  useLayoutEffect(() => {
    if (!isFitted) return undefined;
    const cards = [...(board.current?.children ?? [])] as HTMLElement[];
    const cleanUps = cards.map((card) => fitType(card));
    return () => {
      for (const cleanUp of cleanUps) cleanUp?.();
    };
  });
  const style = layout && {
    '--type': `${layout.type}px`,
    gridTemplate: `repeat(${layout.rows}, minmax(0, 1fr)) / repeat(${layout.columns}, minmax(0, 1fr))`,
    gap: space,
  };
  return (
    <div ref={ref} className={className} style={style as CSSProperties}>
      {messages.length === 0 && <NoMessages />}
      {shown.map((message, index) =>
        renderMessage(message, classNames('eventmessage-item', index % 2 === 0 && 'bloc-accentbg')),
      )}
    </div>
  );
}
