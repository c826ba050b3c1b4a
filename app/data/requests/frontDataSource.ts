import { tidyTemplate } from '#app/helpers/records/tidyTemplate.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { EntityTemplate, RecordStub } from '#app/types/records.ts';
import type { EventRequestManager } from '#app/types/requests.ts';
import { defaultPostHeaderForJsonData } from './apiClient.ts';
import { type Shape, withShape } from './declaredShapes.ts';
import { entityQueryExpandsArgsFromOptions } from './entityQueryArguments.ts';

/** First-generation data source: queries one entity collection of an event, filtered on the server. */

export interface FrontQuery {
  /** Omit to get all records. */
  page?: { index: number; size: number; returnTotalCount?: boolean };
  expression?: FilterExpression;
  order?: { by: string; desc?: boolean }[];
}

type CountingQuery = FrontQuery & { page: { returnTotalCount: true } };

export interface CountedPage<T> {
  page: T[];
  totalCount: number;
}

export interface FrontDataSourceOptions {
  /** The expression is added to every query of the data source. */
  queryOptions?: { expression?: FilterExpression };
  /** Without one, the records stay as they came. */
  record?: Shape;
}

export interface FrontDataSource<T> {
  query(query: CountingQuery, expands?: readonly string[]): Promise<CountedPage<T>>;
  query(query?: FrontQuery | null, expands?: readonly string[]): Promise<T[]>;
  getEventId(): string;
  entitytemplate(includeStaticFields?: boolean): Promise<EntityTemplate>;
  /** The records deleted since that date. */
  removed(since: string): Promise<RecordStub[]>;
}

function withCondition(query: FrontQuery | null | undefined, added: FilterExpression | undefined) {
  if (!added) return query ?? null;
  const own = query?.expression;
  const entries = own?.and ?? (own ? [own] : []);
  return { ...query, expression: { and: [...entries, added] } };
}

export function getFrontDataSource<T>(
  requestManager: EventRequestManager,
  entity: string,
  options?: FrontDataSourceOptions | null,
  queryVerb = 'query',
): FrontDataSource<T> {
  const path = `${entity}/front`;
  return {
    // Typed `never` to satisfy both overloads, which declare the real response types.
    async query(query?: FrontQuery | null, expands?: readonly string[]): Promise<never> {
      const records = await requestManager.postEventJson<unknown>(
        `${path}/${queryVerb}?${entityQueryExpandsArgsFromOptions({ expands: expands && [...expands] })}`,
        JSON.stringify(withCondition(query, options?.queryOptions?.expression)),
        defaultPostHeaderForJsonData,
      );
      // Taken for "no such record", an empty response would let a save undo what a colleague has changed.
      if (records instanceof Response) throw new Error(`no records in the response from ${records.url}`);
      return (options?.record ? withShape(options.record)(records) : records) as never;
    },
    getEventId: () => requestManager.eventId,
    entitytemplate: (includeStaticFields) =>
      requestManager
        .getEventJson<EntityTemplate>(`${path}/entitytemplate?includeStaticFields=${includeStaticFields}`)
        .then(tidyTemplate),
    removed: (since) => requestManager.getEventJson(`${path}/removed?since=${since}`),
  };
}
