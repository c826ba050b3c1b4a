import type { EventRepository } from '#app/types/database.ts';
import type { FieldTemplateRecord } from '#app/types/records.ts';

/** The field definitions of an entity kind. The name is case-insensitive. */
export function findFieldTemplate(
  data: EventRepository | null | undefined,
  entityName: string,
): FieldTemplateRecord | undefined {
  const name = entityName.toLowerCase();
  return data?.fieldtemplates.data.find((template) => template.entityName?.toLowerCase() === name);
}
