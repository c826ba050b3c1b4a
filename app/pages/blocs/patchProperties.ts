import type { BlocContentProps } from '#app/types/pages.ts';

/** Merges a change into the content's properties and passes the result to the embedding editor. */
export function patchProperties<Properties>(
  { template, patchContent }: Pick<BlocContentProps<Properties>, 'template' | 'patchContent'>,
  change: NoInfer<Partial<Properties>>,
): void {
  patchContent?.({ ...template, properties: { ...template.properties, ...change } });
}
