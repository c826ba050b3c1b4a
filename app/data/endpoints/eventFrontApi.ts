/*
 * Reads field templates, the status of live sessions, event aliases and sitemap events. Calls that
 * take `rm` go through `get` with the caller's request managers, while the alias and sitemap calls
 * use `getJson` directly and need no managers. Field templates are shaped or tidied before the
 * caller sees them.
 */
import { getJson } from '#app/data/requests/apiClient.ts';
import { recordOf, template, withShape } from '#app/data/requests/declaredShapes.ts';
import { tidyTemplate } from '#app/helpers/records/tidyTemplate.ts';
import type { EntityTemplate, FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { get, path } from './endpoints.ts';

/** The short public state of a live session. */
export interface LiveSessionStatus extends OpenRecord {
  status?: 'Draft' | 'Published';
  sessionId?: string;
  isActive?: boolean;
  allowAnonymous?: boolean;
  onlyForRegistered?: boolean;
}

/** `since` is a local time without a time zone. When it is empty, the server returns everything. */
export const eventFrontApi = {
  // An empty `since` still sends the parameter. For the entities `a` and `b` the query is
  // `dateTimeOffsetFrom=&entities=a&entities=b`.
  fieldtemplates: (rm: RequestManagers, entities: readonly string[], since = '') =>
    get<FieldTemplateRecord[] | null>(
      rm,
      `fieldstemplates?dateTimeOffsetFrom=${since}${entities.map((name) => path`&entities=${name}`).join('')}`,
    ).then(withShape(recordOf([template, 'template']))),

  fieldtemplate: (rm: RequestManagers, entity: string) =>
    get<EntityTemplate>(rm, path`fieldstemplate/${entity}`).then(tidyTemplate),

  getLiveSessionStatus: (rm: RequestManagers, liveSessionId: string) =>
    get<LiveSessionStatus>(rm, path`livesessions/front/${liveSessionId}/status`),

  aliases: () => getJson('events/aliases'),

  alias: (host: string) => getJson(path`events/alias?host=${host}`),

  // A missing or empty `second` drops the last path segment together with its slash.
  customersitemapevents: (customerId: string, second?: string) =>
    getJson(path`customersitemapevents/${customerId}` + (second ? path`/${second}` : '')),
};
