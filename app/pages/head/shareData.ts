import type { ShareData } from '#app/core/corePort.ts';
import { getPropertyValue } from '#app/helpers/utils.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { PageMetadata } from '#app/types/templates.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';

const shareFields = ['title', 'description', 'picture', 'url', 'type'] as const;

type ShareConfiguration = Partial<Record<(typeof shareFields)[number], Label>> & { useCurrentUrl?: boolean };

/**
 * Returns the data for sharing a page. The entity's values override the page's, which override the webmaster
 * configuration. Returns undefined if sharing is not configured.
 */
export function getShareData(
  { translateBag }: Pick<I18nResource, 'translateBag'>,
  metadata: PageMetadata | null | undefined,
  webmaster: OpenRecord | null | undefined,
  entity: OpenRecord | null | undefined,
): ShareData | undefined {
  const configurations = [webmaster?.share, metadata?.share].filter(Boolean) as ShareConfiguration[];
  const dynamic = entity ? (metadata?.dynamicshare as ShareConfiguration | undefined) : undefined;
  if (configurations.length === 0 && !dynamic) return undefined;

  const currentUrl = window.location.href;
  const data: ShareData = {};
  for (const configuration of configurations) {
    for (const name of shareFields) {
      if (configuration[name]) data[name] = translateBag(configuration[name]);
    }
    if (configuration.useCurrentUrl) data.url = currentUrl;
  }
  for (const name of shareFields) {
    // No fallback when the entity lacks the property: the inherited text would describe another page.
    const path = dynamic?.[name];
    if (path) data[name] = translateBag(getPropertyValue(entity, path as string) as Label) || undefined;
  }
  if (dynamic?.useCurrentUrl) data.url = currentUrl;
  return { ...data, url: data.url || currentUrl };
}
