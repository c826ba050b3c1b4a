import { getPropertyValue, templatedString } from '#app/helpers/utils.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';

/** Fills a bloc's `targetPage` for one item: "{id}", paths such as "{entity.key}", and names of the data context. */
export function fillTargetPage(targetPage: string, datacontext: PageDataContext, item: OpenRecord): string {
  const scope = { ...datacontext, entity: item, id: item.id };
  const withPaths = targetPage.replace(/\{(id|[^{}]+\.[^{}]+)\}/g, (_placeholder, path: string) =>
    encodeURIComponent(String(getPropertyValue(scope, path) ?? '')),
  );
  return templatedString(withPaths, scope);
}
