/*
 * Translates queries into the server's body format and posts them to a collection's path. `query`
 * sends one request when a page size is given and otherwise hands over to `getAll`, which fetches
 * page after page; `get` is a query for one ID. Filters, selects and orders are converted once by
 * `bodyOf`, and `postQuery` adds the options that apply to each request and holds the records to
 * their shape.
 */
import { convertFromOldFormat, explode } from '#app/data/filters/legacyFilterConverter.ts';
import type { FilterExpression, QueryExpression } from '#app/types/filters.ts';
import type { EventRequestManager, RequestManager } from '#app/types/requests.ts';
import { defaultPostHeaderForJsonData } from './apiClient.ts';
import { type Shape, withShape } from './declaredShapes.ts';

/** Second-generation data source: reads and writes any collection by its full path, with paging. */

/** The properties to return; false excludes one from "$all". */
export interface Selects {
  [property: string]: boolean | Selects;
}

export interface DataSourceQuery {
  where?: QueryExpression;
  /** Takes precedence over `where`. */
  filters?: QueryExpression;
  expression?: FilterExpression | FilterExpression[];
  order?: { by: string; desc?: boolean }[];
  /** Without a size, every page is fetched. */
  page?: { index?: number; size?: number };
  selects?: Selects;
  totalCount?: boolean;
}

export interface DataSourceResponse<T> {
  data: T[];
  totalCount?: number;
}

export interface EntityDataSource<T> {
  get(id: string, query?: DataSourceQuery): Promise<T | undefined>;
  update(entity: T & { id: string }): Promise<unknown>;
  create(entity: T): Promise<unknown>;
  getAll(query?: DataSourceQuery | null, expands?: readonly string[]): Promise<DataSourceResponse<T>>;
  query(query?: DataSourceQuery | null, expands?: readonly string[]): Promise<DataSourceResponse<T>>;
  delete(ids: string[]): Promise<unknown>;
  entitytemplate(): Promise<unknown>;
}

/**
 * Both the default and the upper limit of a page in `getAll`. A size given to `query` is sent as
 * it is.
 */
const maxPageSize = 300;

/** Adds the expanded relations to `selects`. Returns null if nothing is selected. */
export function getSelectsFromExpands(
  expands: readonly string[] | null | undefined,
  selects: Selects = {},
): Selects | null {
  // Writes into `selects`, so a caller that needs its object unchanged has to pass a copy. For
  // `a.b.c`, the loop walks or creates `a` and `b`, then sets `c`.
  for (const expand of expands ?? []) {
    const segments = expand.split('.');
    const last = segments.pop() ?? '';
    let level = selects;
    for (const segment of segments) {
      const next = level[segment];
      // A boolean can't hold nested properties and gives way to an object: `a: true` with the
      // expand `a.b` becomes `a: { b: true }`.
      const inner = typeof next === 'object' ? next : {};
      level[segment] = inner;
      level = inner;
    }
    const selected = level[last];
    // Relations already selected inside this one are kept, and `$all` adds its own properties.
    if (typeof selected === 'object') selected.$all = true;
    else level[last] = true;
  }
  return Object.keys(selects).length > 0 ? selects : null;
}

function filtersOf({ where, filters, expression }: DataSourceQuery): QueryExpression | null | undefined {
  const own = filters ?? where;
  const converted = expression && convertFromOldFormat([expression].flat());
  // If both forms of filter are given, a record must match both; otherwise the one that exists is
  // used.
  const combined = own && converted ? { $and: [own, converted] } : (converted ?? own);
  // An `$and` without conditions restricts nothing, so it is sent as null.
  const isEmpty = Array.isArray(combined?.$and) && combined.$and.length === 0;
  return isEmpty ? null : combined;
}

function bodyOf(query: DataSourceQuery | null | undefined, expands: readonly string[] | undefined) {
  if (!query) return {};
  // `selects` is cloned because `getSelectsFromExpands` changes its argument. An undefined one
  // stays undefined and gets the default there.
  return {
    filters: filtersOf(query),
    selects: getSelectsFromExpands(expands, structuredClone(query.selects)),
    orders: query.order?.map(({ by, desc }) => ({ desc, value: explode(by, {}) })),
    page: query.page && { index: query.page.index, size: query.page.size },
  };
}

export function getFrontDataSource<T>(
  requestManager: RequestManager,
  path: string,
  noCache = false,
  /** Without one, the records stay as they came. */
  record?: Shape,
): EntityDataSource<T> {
  const post = <Result>(url: string, body: unknown) =>
    requestManager.postJson<Result>(url, JSON.stringify(body), defaultPostHeaderForJsonData);

  const postQuery = (query: DataSourceQuery | null | undefined, body: object) => {
    const count = query?.totalCount ? `?totalCount=${query.totalCount}` : '';
    const response = post<DataSourceResponse<T>>(
      `${path}/query${count}`,
      noCache ? { ...body, 'no-cache': 1 } : body,
    );
    return record ? response.then(withShape(record)) : response;
  };

  const dataSource: EntityDataSource<T> = {
    async getAll(query, expands) {
      const body = bodyOf(query, expands);
      // A missing or zero size becomes 300, and so does 500; a size of 50 stays 50.
      const size = Math.min(query?.page?.size || maxPageSize, maxPageSize);
      const data: T[] = [];
      // Pages are fetched one after another, because only the length of one tells whether another
      // follows. An index in the query is the starting point.
      for (let index = query?.page?.index ?? 0; ; index++) {
        // The page comes last so that it replaces the one `bodyOf` has copied from the query.
        const response = await postQuery(query, { ...body, page: { index, size } });
        const page = response.data ?? [];
        data.push(...page);
        // Compares with the size requested, so a last page that happens to be full costs one more,
        // empty request. The result has no `totalCount`, even if the query asks for it.
        if (page.length !== size) return { data };
      }
    },

    query(query, expands) {
      if (!query?.page?.size) return dataSource.getAll(query, expands);
      return postQuery(query, bodyOf(query, expands));
    },

    async get(id, query) {
      // `id` is spread last and so overrides one in the caller's `where`. If nothing matches, the
      // list is empty and the result undefined.
      const { data } = await dataSource.query({ ...query, where: { ...query?.where, id } });
      return data[0];
    },

    // An update wraps the record in `entity` and names its ID in the path; `create` sends the bare
    // record to the collection.
    update: (entity) => post(`${path}/${encodeURIComponent(entity.id)}`, { entity }),
    create: (entity) => post(path, entity),

    delete(ids) {
      const [id] = ids;
      // Accepts exactly one non-empty ID. Anything else is rejected before a request is sent, with
      // a plain object and not an `Error`.
      if (!id || ids.length > 1) return Promise.reject({ message: 'not implemented ' });
      return requestManager.postJson(`${path}/delete/${encodeURIComponent(id)}`);
    },

    entitytemplate: () => requestManager.getJson(`${path}/template`),
  };
  return dataSource;
}

/** The data source of an event's collection on the front API. */
export function getFrontEntityDataSource<T>(
  requestManager: EventRequestManager,
  entity: string,
  record?: Shape,
): EntityDataSource<T> {
  // Only the event ID is encoded. `entity` can be a path of several segments, such as
  // `person/contact/request`, whose slashes must remain.
  const path = `${encodeURIComponent(requestManager.eventId)}/${entity}`;
  return getFrontDataSource<T>(requestManager, path, false, record);
}
