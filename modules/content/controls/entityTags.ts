import type { EntityFieldTemplate, FieldTemplateRecord, ValuesListEntry } from '#app/types/records.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import type { I18nResource } from '#app/types/texts.ts';

export interface EntityTagsProperties {
  /** "session", "person" or "exhibitor", in any case. */
  entityName?: string;
  field?: string;
  /** "alphabetical" by default; any other value keeps the field's own order. */
  sort?: string;
  targetPage?: TemplateLink;
}

export interface EntityTag {
  key: string;
  label: string;
  /** The query string that filters the target list on this value. */
  args: string;
}

const listPages = new Map([
  ['session', 'sessions'],
  ['person', 'speakers'],
  ['exhibitor', 'partners'],
]);

export function getTagsTarget({
  targetPage,
  entityName = '',
}: EntityTagsProperties): TemplateLink | undefined {
  const target = listPages.get(entityName.toLowerCase());
  return targetPage ?? (target ? { target } : undefined);
}

const isSelectList = ({ type = '' }: EntityFieldTemplate) => /^(multi)?selectlist$/i.test(type);

const flatten = (entries: ValuesListEntry[]): ValuesListEntry[] =>
  entries.flatMap((entry) => (entry.valuesList?.length ? flatten(entry.valuesList) : [entry]));

/** One tag per value of the select-list field; none for a field of another type. */
export function getEntityTags(
  fieldtemplate: FieldTemplateRecord | null | undefined,
  { field: name, sort }: EntityTagsProperties,
  { translateBag, i18n }: Pick<I18nResource, 'translateBag' | 'i18n'>,
): EntityTag[] {
  const field = fieldtemplate?.template.fields.find(({ key }) => key.toLowerCase() === name?.toLowerCase());
  if (!field || !isSelectList(field)) return [];
  const tags = flatten(field.valuesList ?? []).map(({ key, labels }) => ({
    key,
    label: translateBag(labels),
    args: `${field.key}=${encodeURIComponent(key)}`,
  }));
  if (sort && sort !== 'alphabetical') return tags;
  const { compare } = new Intl.Collator(i18n.currentLanguageCode ?? undefined, { sensitivity: 'accent' });
  return tags.sort((a, b) => compare(a.label, b.label));
}
