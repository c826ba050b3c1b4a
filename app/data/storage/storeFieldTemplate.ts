import type { EventRepository } from '#app/types/database.ts';
import type { EntityTemplate } from '#app/types/records.ts';

/** Tells whether the event's database had another template for the entity, or none. */
export function storeFieldTemplate(
  { fieldtemplates }: EventRepository,
  entityName: string,
  template: EntityTemplate | null | undefined,
): boolean {
  return template ? fieldtemplates.merge({ entityName, template }) : false;
}
