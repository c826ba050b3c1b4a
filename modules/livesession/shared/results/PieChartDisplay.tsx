import './results.css';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { textColorFor } from '#app/helpers/styles.ts';
import { cssVariables } from '../display/cssVariables.ts';
import type { ContentProps } from '../display/displayTypes.ts';
import type { StepDisplay } from '../stepDocuments.ts';
import { type ItemResult, resultOf, useItemResults, usePercentFormat } from './itemResults.ts';

/** Of the middle of the ring, in a view box 100 wide. */
const radius = 38;
/** A thinner slice has no room for its label. */
const smallestLabelled = 0.055;

/** Where each slice starts and how far it goes, in turns. */
function slicesOf(items: ItemResult[]) {
  const allVotes = items.reduce((sum, { votes }) => sum + votes, 0) || 1;
  let end = 0;
  return items.map((item) => {
    const size = item.votes / allVotes;
    end += size;
    return { ...item, start: end - size, size };
  });
}

/** A coloured list of the answers in the same display already is a legend. */
const hasLegend = (display: StepDisplay | null | undefined) =>
  [display?.header, display?.section].some((area) =>
    area?.content?.some(({ showAs, config }) => showAs === 'answers' && config?.showColor),
  );

export function PieChartDisplay(props: ContentProps) {
  const { translate } = useI18nResource();
  const percent = usePercentFormat();
  const slices = slicesOf(useItemResults(props));
  const summary = slices.map(({ title, share }) => `${title}: ${percent(share)}`).join(', ');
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
            style={{ stroke: color, strokeDasharray: `${size} 1`, rotate: `${start - 0.25}turn` }}
          />
        ))}
        {slices.map(({ id, color, start, size, share }) => {
          const middle = start + size / 2;
          const transform = `rotate(${middle}turn) translateY(${-radius}px) rotate(${-middle}turn)`;
          return (
            size >= smallestLabelled && (
              <text key={id} className="livepie-label" style={{ fill: textColorFor(color), transform }}>
                {percent(share)}
              </text>
            )
          );
        })}
        <text className="livepie-total" y={-3}>
          {resultOf(props)?.total ?? 0}
        </text>
        <text className="livepie-caption" y={9}>
          {translate('livesession.answers.total')}
        </text>
      </svg>
      {!hasLegend(props.display) && (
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
