import './results.css';
import { cssVariables } from '../display/cssVariables.ts';
import type { ItemResult } from './itemResults.ts';

/** More columns would leave no room for their titles, so the bars become horizontal. */
const maxColumns = 10;

export function Bars({ items, horizontal }: { items: Omit<ItemResult, 'share'>[]; horizontal?: boolean }) {
  return (
    <ul
      className={`liveresults livebars ${horizontal || items.length > maxColumns ? 'horizontal' : 'vertical'}`}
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
