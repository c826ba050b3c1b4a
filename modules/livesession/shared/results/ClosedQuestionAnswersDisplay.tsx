/*
 * Lists the items of a step with their votes and a gauge, while the block's config switches the
 * swatch, the percentage and the compact class on. Without a config all three are off.
 */
import './results.css';
import { classNames } from '#app/helpers/classNames.ts';
import { cssVariables } from '../display/cssVariables.ts';
import type { ContentProps } from '../display/displayTypes.ts';
import { useItemResults, usePercentFormat } from './itemResults.ts';

/** The choices as a list, each with its votes and a gauge. */
export function ClosedQuestionAnswersDisplay(props: ContentProps) {
  // In each entry itemStyle is spread after the variables, so it wins where both set the same
  // property.
  const { config, itemStyle } = props.displayBloc;
  // The gauge takes its length from share, not from length as the bars do, so it agrees with the
  // percentage beside it.
  const items = useItemResults(props);
  const percent = usePercentFormat();
  return (
    <ul
      className={classNames('liveresults liveanswers', config?.showCompact && 'compact')}
      style={cssVariables({ rows: items.length })}
    >
      {items.map(({ id, title, color, votes, share }) => (
        <li
          key={id}
          className="liveanswer"
          style={{
            ...cssVariables({ length: share, tone: config?.showColor ? color : undefined }),
            ...itemStyle,
          }}
        >
          {config?.showColor && <span className="liveresults-swatch" />}
          <span className="liveanswer-title">{title}</span>
          <span className="liveanswer-votes">{votes}</span>
          {config?.showPercent && <span className="liveanswer-percent">{percent(share)}</span>}
          <span className="liveanswer-gauge" />
        </li>
      ))}
    </ul>
  );
}
