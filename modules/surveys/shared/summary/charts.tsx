/** The charts of a survey's summary, rendered by the same components as the results of a live session. */
import { useElementSize } from '#app/components/layout/useElementSize.ts';
import { colorPalette } from '#app/components/theme/colorPalette.ts';
import { Bars } from '#modules/livesession/shared/results/Bars.tsx';
import { Doughnut } from '#modules/livesession/shared/results/Doughnut.tsx';
import { Cloud } from '#modules/livesession/shared/secondScreen/Cloud.tsx';

interface ChartProps {
  data: (number | undefined)[];
  labels: string[];
}

export interface WordCloudWord {
  id: string;
  text: string;
  /** 0 gives a font of 30 pixels and 1 a font of 120, before the cloud is scaled to its box. */
  sizepercent: number;
}

const barColor = '#F37998';
/** Close scores give huge sizes, which would take long to lay out. The proportions are kept. */
const largestFont = 180;

const paletteColor = (position: number) => colorPalette[position % colorPalette.length] as string;

const itemsOf = ({ data, labels }: ChartProps) =>
  data.map((votes, position) => ({ id: String(position), title: labels[position] ?? '', votes: votes ?? 0 }));

export function BarChart(props: ChartProps) {
  const items = itemsOf(props);
  const most = Math.max(1, ...items.map(({ votes }) => votes));
  return <Bars items={items.map((item) => ({ ...item, color: barColor, length: item.votes / most }))} />;
}

export function PieChart(props: ChartProps) {
  const items = itemsOf(props);
  const total = items.reduce((sum, { votes }) => sum + votes, 0);
  const slices = items.map((item, position) => ({
    ...item,
    color: paletteColor(position),
    share: item.votes / (total || 1),
  }));
  return <Doughnut items={slices} total={total} showLegend />;
}

export function WordCloudDisplay({
  words,
  minHeight = '100px',
}: {
  words: WordCloudWord[];
  minHeight?: string;
}) {
  const [element, area] = useElementSize<HTMLDivElement>();
  const sized = words.map(({ id, text, sizepercent }) => ({ key: id, text, count: 30 + 90 * sizepercent }));
  const sizes = sized.map(({ count }) => count);
  const scale = Math.min(1, largestFont / Math.max(...sizes));
  const config = {
    minFontSize: String(Math.min(...sizes) * scale),
    maxFontSize: String(Math.max(...sizes) * scale),
  };
  const colors = new Map(words.map(({ id }, position) => [id, paletteColor(position)]));
  return (
    <div ref={element} className="tagcloud livetagcloud" style={{ minHeight }}>
      {area?.width && area.height ? (
        <Cloud words={sized} colors={colors} config={config} area={area} />
      ) : null}
    </div>
  );
}
