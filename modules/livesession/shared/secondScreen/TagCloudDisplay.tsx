/*
 * Merges the step's choices and its typed keywords into one list of words for the cloud. Until one
 * of them has a vote, a waiting text takes the cloud's place.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useElementSize } from '#app/components/layout/useElementSize.ts';
import type { ContentProps } from '../display/displayTypes.ts';
import { resultOf, useItemResults } from '../results/itemResults.ts';
import { Cloud } from './Cloud.tsx';
import { inOneLine } from './cloudLayout.ts';

/** One endless keyword would shrink the whole cloud. */
const maxLength = 30;

const shortened = (text: string) => (text.length > maxLength ? `${text.slice(0, maxLength)}…` : text);

/** The typed keywords, or the picked choices, each as large as it is frequent. */
export function TagCloudDisplay(props: ContentProps) {
  // The measured element is there with or without votes. The cloud waits for a height, since it
  // divides the width by it.
  const [element, area] = useElementSize<HTMLDivElement>();
  const items = useItemResults(props);
  const keywords = resultOf(props)?.keywords ?? [];
  const words = [
    ...items.map(({ id, title, votes }) => ({ key: id, text: title, count: votes })),
    ...keywords.map(({ id, keyword, total }) => ({
      key: id ?? keyword,
      text: shortened(inOneLine(keyword)),
      count: total,
    })),
  ];
  // Keywords have no entry here, so Cloud derives their colour from the hash of their key.
  const colors = new Map(items.map(({ id, color }) => [id, color]));
  return (
    <div ref={element} className="livetagcloud">
      {words.some(({ count }) => count > 0) ? (
        area?.height ? (
          <Cloud words={words} colors={colors} config={props.displayBloc.config} area={area} />
        ) : null
      ) : (
        <AppTextLabel className="livewaiting bloc-lighttext" i18n="livesession.wall.waiting" />
      )}
    </div>
  );
}
