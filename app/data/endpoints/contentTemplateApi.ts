import { recordOf, template, withShape } from '#app/data/requests/declaredShapes.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { ContentTemplate } from '#app/types/templates.ts';
import { get, path } from './endpoints.ts';

export const contentTemplate = recordOf([template, 'config']);

export const contentTemplateApi = {
  /** `since` is a local time without a time zone. When it is empty, the server returns all templates. */
  listTemplates: (rm: RequestManagers, application: string, state: string, since = '') => {
    const list = path`contenttemplate/front/list/${application}/${state}`;
    return get<ContentTemplate[] | null>(rm, `${list}?dateTimeOffsetFrom=${since}`).then(
      withShape(contentTemplate),
    );
  },

  getTemplate: (rm: RequestManagers, a: string, b: string, c: string, d: string) =>
    get<ContentTemplate>(rm, path`contenttemplate/${a}/${b}/${c}/${d}`).then(withShape(contentTemplate)),
};
