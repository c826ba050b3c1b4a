import { getBlocTemplateFor } from '#app/pages/pageService.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import type { GlobalSearchCollection } from '#lib/workers/search/searchTypes.ts';

interface TemplateChoice extends OpenRecord {
  /** An item template, or the name of one. */
  template?: string | ItemTemplateConfig;
}

type CollectionType = 'session' | 'speaker' | 'exhibitor' | 'eventtheme';

export interface GlobalSearchProperties
  extends Partial<Record<CollectionType, { properties?: TemplateChoice }>> {
  /** By collection key. The other fields of an entry are the item properties of the collection with that id. */
  customTemplates?: Record<string, TemplateChoice | undefined>;
  templateProperties?: OpenRecord;
  allowEmpty?: boolean;
  emptyMessage?: LanguageBag;
  minCarouselItems?: number;
}

/** The first template that exists: the collection's custom one, its type's, then the event's "<type>item". */
export function getResultTemplate(
  data: EventState['data'],
  properties: GlobalSearchProperties,
  { id, type }: GlobalSearchCollection,
): ItemTemplateConfig | undefined {
  const { customTemplates } = properties;
  return [
    id ? customTemplates?.[id]?.template : undefined,
    customTemplates?.[type]?.template,
    properties[type as CollectionType]?.properties?.template,
    `${type}item`,
  ]
    .map((choice) => getBlocTemplateFor(data, choice))
    .find(Boolean);
}
