import type { EntityTemplate } from '#app/types/records.ts';
import type { I18nResource } from '#app/types/texts.ts';

/** The title of the column of one of a person's fields. */
export function columnTitle(key: string, template: EntityTemplate | undefined, texts: I18nResource): string {
  const field = template?.fields.find((candidate) => candidate.key === key);
  if (!field) return '';
  return texts.translateCustom(`person.${key.toLowerCase()}`, field.labels);
}
