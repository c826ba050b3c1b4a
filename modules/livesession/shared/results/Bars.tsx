/*
 * Draws an entry for each item and hands the numbers to the style sheet as CSS variables. Unless
 * horizontal bars are asked for, the list is measured and turned to them when its titles need more
 * room.
 */
import './results.css';
import { useLayoutEffect, useState } from 'react';
import { useElementSize } from '#app/components/layout/useElementSize.ts';
import { cssVariables } from '../display/cssVariables.ts';
import { hasRoomForColumns } from './columnRules.ts';
import type { ItemResult } from './itemResults.ts';

interface BarsProps {
  /**
   * The bars are drawn by length, so callers need not give a share.
   */
  items: Omit<ItemResult, 'share'>[];
  horizontal?: boolean;
}

/** Columns, or horizontal bars where the columns would leave no room for their titles. */
export function Bars({ items, horizontal }: BarsProps) {
  const [element, size] = useElementSize<HTMLUListElement>();
  const [isNarrow, setIsNarrow] = useState(false);
  // A layout effect, so that a change of arrangement is applied before the browser paints.
  useLayoutEffect(() => {
    const parent = element.current?.parentElement;
    // Without a measured width, the last arrangement stays.
    if (!parent || !size?.width) return;
    const style = getComputedStyle(parent);
    // Before the second screen fits it, because fitting depends on the arrangement.
    const fontSize = Number.parseFloat(style.fontSize) / (Number(style.getPropertyValue('--fit')) || 1);
    const titles = items.map(({ title }) => title);
    // The width is passed in font sizes. A computed size of 30px with a --fit of 1.5 counts as
    // 20px, so 600 pixels make 30. An unset --fit counts as 1.
    setIsNarrow(!hasRoomForColumns(titles, size.width / fontSize));
  }, [element, size, items]);
  return (
    <ul
      ref={element}
      className={`liveresults livebars ${horizontal || isNarrow ? 'horizontal' : 'vertical'}`}
      style={cssVariables({ rows: items.length })}
    >
      {items.map(({ id, title, color, votes, length }) => (
        <li key={id} className="livebar" style={cssVariables({ length, tone: color })}>
          <span className="livebar-title">{title}</span>
          <span className="livebar-track">
            <span className="livebar-fill" />
            <span className="livebar-votes">{votes}</span>
          </span>
        </li>
      ))}
    </ul>
  );
}
