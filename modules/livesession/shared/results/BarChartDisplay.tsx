/*
 * Turns the results of a step's items into a bar chart, which Bars draws.
 */
import type { ContentProps } from '../display/displayTypes.ts';
import { Bars } from './Bars.tsx';
import { useItemResults } from './itemResults.ts';

export function BarChartDisplay({
  type = 'bar',
  ...props
}: ContentProps & { type?: 'bar' | 'horizontalBar' }) {
  // With type bar, Bars can still turn to horizontal ones when space is short.
  return <Bars items={useItemResults(props)} horizontal={type !== 'bar'} />;
}

export const HorizontalBarChartDisplay = (props: ContentProps) => (
  <BarChartDisplay {...props} type="horizontalBar" />
);
