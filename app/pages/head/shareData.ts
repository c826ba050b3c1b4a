import type { ShareData } from '#app/core/corePort.ts';
import { getPropertyValue } from '#app/helpers/utils.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { PageMetadata } from '#app/types/templates.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';

const members = ['title', 'description', 'picture', 'url', 'type'] as const;

type ShareConfiguration = Partial<Record<(typeof members)[number], Label>> & { useCurrentUrl?: boolean };

/**
 * What a page shows where it is shared: the organiser's own words, those of the page over them, and those of the
 * entity that the page is about over both. Nothing when nobody has set up a share.
 */
export function getShareData(
  { translateBag }: Pick<I18nResource, 'translateBag'>,
  metadata: PageMetadata | null | undefined,
  webmaster: OpenRecord | null | undefined,
  entity: OpenRecord | null | undefined,
): ShareData | undefined {
  const written = [webmaster?.share, metadata?.share].filter(Boolean) as ShareConfiguration[];
  const dynamic = entity ? (metadata?.dynamicshare as ShareConfiguration | undefined) : undefined;
  if (written.length === 0 && !dynamic) return undefined;

  const currentUrl = window.location.href;
  const data: ShareData = {};
  for (const layer of written) {
    for (const name of members) {
      if (layer[name]) data[name] = translateBag(layer[name]);
    }
    if (layer.useCurrentUrl) data.url = currentUrl;
  }
  for (const name of members) {
    // An entity without the member has nothing to show there: the words of another page would be wrong.
    const path = dynamic?.[name];
    if (path) data[name] = translateBag(getPropertyValue(entity, path as string) as Label) || undefined;
  }
  if (dynamic?.useCurrentUrl) data.url = currentUrl;
  return { ...data, url: data.url || currentUrl };
}
