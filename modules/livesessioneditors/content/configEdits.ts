import type { ContentConfig } from '#modules/livesession/shared/stepDocuments.ts';
import type { ContentItemEditorProps } from '../shared/editorProps.ts';

/** Merges the change into the item's options; null drops them all. */
export function updateConfig({ item, onItemUpdate }: ContentItemEditorProps, change: ContentConfig | null) {
  onItemUpdate(item, { ...item, config: change && { ...item.config, ...change } });
}
