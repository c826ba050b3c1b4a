import './results.css';
import { cssVariables } from '../display/cssVariables.ts';
import type { ContentProps } from '../display/displayTypes.ts';
import { useItemResults } from './itemResults.ts';

/** More columns would leave no room for their titles, so the bars become horizontal. */
const maxColumns = 10;

export function BarChartDisplay({
  type = 'bar',
  ...props
}: ContentProps & { type?: 'bar' | 'horizontalBar' }) {
  const items = useItemResults(props);
  return (
    <ul
      className={`liveresults livebars ${type === 'bar' && items.length <= maxColumns ? 'vertical' : 'horizontal'}`}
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

export const HorizontalBarChartDisplay = (props: ContentProps) => (
  <BarChartDisplay {...props} type="horizontalBar" />
);
