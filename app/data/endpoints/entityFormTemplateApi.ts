/*
 * Fetches a form template by id in its published or draft state and passes its `template` field
 * through the template shape.
 */
import { recordOf, template, withShape } from '#app/data/requests/declaredShapes.ts';
import type { FormTemplate } from '#app/types/formTemplates.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { get, path } from './endpoints.ts';

export interface FormTemplateRecord {
  id: string;
  template: FormTemplate;
}

export const entityFormTemplateApi = {
  // The `get` called inside is the imported helper and not this method, since property names are
  // not in scope. The result can be null.
  get: (rm: RequestManagers, formTemplateId: string, state: 'published' | 'draft') =>
    get<FormTemplateRecord | null>(rm, path`entityformtemplate/front/${formTemplateId}/${state}`).then(
      withShape(recordOf([template, 'template'])),
    ),
};
