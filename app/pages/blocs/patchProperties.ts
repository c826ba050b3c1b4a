import type { BlocContentProps } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';

/** Hands the content with changed properties to the editor around the page. */
export function patchProperties(
  { template, patchContent }: Pick<BlocContentProps, 'template' | 'patchContent'>,
  change: OpenRecord,
): void {
  patchContent?.({ ...template, properties: { ...template.properties, ...change } });
}
