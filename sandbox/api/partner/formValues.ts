import type { Entity } from '../../model.ts';
import type { ApiCall } from '../../routes.ts';
import { withStoredFiles } from '../files.ts';

/** The fields of the request that the entity's field template declares. A form can change nothing else. */
export function formValues(call: ApiCall, entityName: string, before?: Entity) {
  const keys = new Set(call.event.fieldTemplates[entityName]?.fields.map(({ key }) => key));
  const declared = Object.entries(call.fields).filter(([key]) => keys.has(key));
  return withStoredFiles(call, Object.fromEntries(declared), before);
}
