/**
 * The query codec of the app's own routes. Unlike `URLSearchParams` it only percent-encodes: "+" is not a
 * space, because links join the values of one filter with it ("?track=a+b").
 */

/** A repeated key has a list of values. */
export type Query = Record<string, string | string[] | undefined>;
export type QueryValues = Record<string, string | number | readonly string[] | null | undefined>;

/** Percent-decodes a value. Text that is not valid percent-encoding, such as "100%", stays as it is. */
export function decodeOnce(value: string): string {
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}

/** Parses the search part of a location, with or without its "?". */
export function parseQuery(search: string | null | undefined): Query {
  const query = new Map<string, string | string[]>();
  for (const pair of (search ?? '').replace(/^\?/, '').split('&')) {
    const [name, ...rest] = pair.split('=');
    if (!name) continue;
    const key = decodeOnce(name);
    const value = decodeOnce(rest.join('='));
    const earlier = query.get(key);
    query.set(key, earlier === undefined ? value : [earlier, value].flat());
  }
  return Object.fromEntries(query);
}

/** Parses the query of a link from a form or a mailing tool, where "+" is a space, except in an e-mail address. */
export const parseFormQuery = (search: string | null | undefined): Query =>
  parseQuery(search?.replace(/[^&]+/g, (pair) => (/@|%40/.test(pair) ? pair : pair.replaceAll('+', ' '))));

/** Builds a query string without the "?", skipping null and undefined values. */
export function stringifyQuery(query: QueryValues): string {
  return Object.entries(query)
    .flatMap(([key, values]) =>
      [values ?? []].flat().map((value) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`),
    )
    .join('&');
}

/** The first value of a key. */
export function queryValue(query: Query, key: string): string | undefined {
  return [query[key]].flat()[0];
}

/** The path and query of a location with some keys changed; null or undefined removes a key. */
export function urlWithQuery(location: { pathname: string; search: string }, changes: QueryValues): string {
  const search = stringifyQuery({ ...parseQuery(location.search), ...changes });
  return search ? `${location.pathname}?${search}` : location.pathname;
}
