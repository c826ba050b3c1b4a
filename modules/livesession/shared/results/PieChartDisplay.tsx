/*
 * Draws a step's answers as a doughnut, taking both the items and the total from the same step
 * result. The doughnut's own legend gives way when the header or section of the same display holds
 * an answers list with colours.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { ContentProps } from '../display/displayTypes.ts';
import type { StepDisplay } from '../stepDocuments.ts';
import { Doughnut } from './Doughnut.tsx';
import { resultOf, useItemResults } from './itemResults.ts';

/** A coloured list of the answers in the same display already is a legend. */
const hasLegend = (display: StepDisplay | null | undefined) =>
  [display?.header, display?.section].some((area) =>
    area?.content?.some(({ showAs, config }) => showAs === 'answers' && config?.showColor),
  );

export function PieChartDisplay(props: ContentProps) {
  const { translate } = useI18nResource();
  return (
    <Doughnut
      items={useItemResults(props)}
      total={resultOf(props)?.total ?? 0}
      caption={translate('livesession.answers.total')}
      showLegend={!hasLegend(props.display)}
    />
  );
}
