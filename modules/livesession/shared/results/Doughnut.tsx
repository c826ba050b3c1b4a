import './results.css';
import { textColorFor } from '#app/helpers/styles.ts';
import { cssVariables } from '../display/cssVariables.ts';
import { type ItemResult, usePercentFormat } from './itemResults.ts';

interface DoughnutProps {
  items: Omit<ItemResult, 'length'>[];
  /** The number in the middle of the ring, above the caption. */
  total: number;
  caption?: string;
  showLegend: boolean;
}

/** Of the middle of the ring, in a view box 100 wide. */
const radius = 38;
/** A thinner slice has no room for its label. */
const smallestLabelled = 0.055;

/** In turns. Chromium leaves a notch in a dash that ends exactly on a quarter of its circle. */
const overlap = 0.002;

/** Where each slice starts and how far it goes, in turns. */
function slicesOf(items: DoughnutProps['items']) {
  const allVotes = items.reduce((sum, { votes }) => sum + votes, 0) || 1;
  let end = 0;
  return items.map((item) => {
    const size = item.votes / allVotes;
    end += size;
    return { ...item, start: end - size, size };
  });
}

export function Doughnut({ items, total, caption, showLegend }: DoughnutProps) {
  const percent = usePercentFormat();
  const slices = slicesOf(items);
  // With several choices allowed, a choice's part of the people is larger than its slice.
  const hasSharedVotes = slices.some(({ share, size }) => share > size);
  const label = ({ votes, size }: (typeof slices)[number]) =>
    hasSharedVotes ? String(votes) : percent(size);
  const summary = slices.map((slice) => `${slice.title}: ${label(slice)}`).join(', ');
  return (
    <div className="liveresults livepie">
      <svg viewBox="-50 -50 100 100" role="img" aria-label={summary}>
        <circle className="livepie-track" r={radius} />
        {slices.map(({ id, color, start, size }) => (
          <circle
            key={id}
            className="livepie-slice"
            r={radius}
            pathLength={1}
            style={{
              stroke: color,
              strokeDasharray: `${size && size + overlap} 1`,
              rotate: `${start - 0.25}turn`,
            }}
          />
        ))}
        {slices.map((slice) => {
          const { id, color, start, size } = slice;
          const middle = start + size / 2;
          const transform = `rotate(${middle}turn) translateY(${-radius}px) rotate(${-middle}turn)`;
          return (
            size >= smallestLabelled && (
              <text key={id} className="livepie-label" style={{ fill: textColorFor(color), transform }}>
                {label(slice)}
              </text>
            )
          );
        })}
        <text className="livepie-total" y={-3}>
          {total}
        </text>
        <text className="livepie-caption" y={9}>
          {caption}
        </text>
      </svg>
      {showLegend && (
        <ul className="livepie-legend">
          {slices.map(({ id, title, color }) => (
            <li key={id} style={cssVariables({ tone: color })}>
              <span className="liveresults-swatch" />
              {title}
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}
