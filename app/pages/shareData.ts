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
  const dynamic = entity && (metadata?.dynamicshare as ShareConfiguration | undefined);
  const fromEntity = dynamic && {
    ...Object.fromEntries(
      members
        .filter((name) => dynamic[name])
        .map((name) => [name, getPropertyValue(entity, dynamic[name] as string) as Label]),
    ),
    useCurrentUrl: dynamic.useCurrentUrl,
  };
  const layers = [webmaster?.share, metadata?.share, fromEntity].filter(Boolean) as ShareConfiguration[];
  if (layers.length === 0) return undefined;

  const currentUrl = window.location.href;
  const data: ShareData = {};
  for (const layer of layers) {
    for (const name of members) {
      if (layer[name]) data[name] = translateBag(layer[name]);
    }
    if (layer.useCurrentUrl) data.url = currentUrl;
  }
  return { ...data, url: data.url || currentUrl };
}
