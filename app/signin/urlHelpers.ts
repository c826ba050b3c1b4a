export type QueryRecord = Record<string, string | null>;
type QueryValue = string | number | boolean | null | undefined;

/** Parses a query string. A name without "=" maps to null. Returns undefined for an empty string. */
export function parseQuery(query: string | null | undefined): QueryRecord | undefined {
  if (!query) return undefined;
  const values: QueryRecord = {};
  for (const piece of query.replace(/^\?/, '').split('&')) {
    const equals = piece.indexOf('=');
    if (!piece || equals === 0) continue;
    if (equals < 0) values[decodeURIComponent(piece)] = null;
    else values[decodeURIComponent(piece.slice(0, equals))] = decodeURIComponent(piece.slice(equals + 1));
  }
  return values;
}

/** Builds a query string without the "?". An empty value is written as the bare name. */
export function toQueryString(values: Record<string, QueryValue>): string {
  return Object.entries(values)
    .map(([name, value]) =>
      value ? `${encodeURIComponent(name)}=${encodeURIComponent(value)}` : encodeURIComponent(name),
    )
    .join('&');
}

/** An absolute URL with a mutable query object. */
export class UrlBuilder {
  readonly query: Record<string, QueryValue>;
  readonly #url: URL;

  constructor(url: string) {
    this.#url = new URL(url);
    this.query = parseQuery(this.#url.search) ?? {};
  }

  get url(): string {
    this.#url.search = toQueryString(this.query);
    return this.#url.href;
  }
}

/** Sets query parameters on an absolute URL, skipping null and undefined values. */
export function addQueryParams(url: string, parameters: Record<string, QueryValue>): string {
  const builder = new UrlBuilder(url);
  for (const [name, value] of Object.entries(parameters)) {
    if (value != null) builder.query[name] = value;
  }
  return builder.url;
}

const maxFragmentParameters = 51;

/** Parses the parameters after the last delimiter, or the whole string if there is no delimiter. */
export function parseUrlFragment(url: string, delimiter = '#'): Record<string, string> {
  const pairs = [...url.slice(url.lastIndexOf(delimiter) + 1).matchAll(/([^&=]+)=([^&]*)/g)];
  if (pairs.length > maxFragmentParameters) {
    throw new Error('Response exceeded expected number of parameters');
  }
  // Servers form-encode these, with "+" for a space.
  const decode = (text: string) => decodeURIComponent(text.replaceAll('+', ' '));
  return Object.fromEntries(pairs.map(([, name = '', value = '']) => [decode(name), decode(value)]));
}

/** Joins the non-empty parts, trimming their leading and trailing slashes. */
export function combine(separator: string, ...parts: (string | null | undefined)[]): string {
  return parts
    .filter((part): part is string => Boolean(part))
    .map((part) => part.replace(/^\/+|\/+$/g, ''))
    .join(separator);
}

/** @public Other builds import it from here. */
export { delay } from '#app/helpers/async/delay.ts';
