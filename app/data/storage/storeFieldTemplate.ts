import type { EventRepository } from '#app/types/database.ts';
import type { EntityTemplate } from '#app/types/records.ts';

/** Returns whether the template was new or has changed. */
export function storeFieldTemplate(
  { fieldtemplates }: EventRepository,
  entityName: string,
  template: EntityTemplate | null | undefined,
): boolean {
  return template ? fieldtemplates.merge({ entityName, template }) : false;
}
