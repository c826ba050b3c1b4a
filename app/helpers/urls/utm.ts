import { parseFormQuery, queryValue } from './queryString.ts';

const utmKeys = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_term', 'utm_content'] as const;

export type UtmValues = Partial<Record<(typeof utmKeys)[number], string>>;

declare module '#app/types/velmar.ts' {
  interface Velmar {
    /** The campaign of the URL that started the app. A registration stores it with the person. */
    utm?: UtmValues;
  }
}

/** The campaign parameters of a query string, or undefined if it has none. */
export function readUtm(search: string): UtmValues | undefined {
  const query = parseFormQuery(search);
  const given = utmKeys.filter((key) => query[key]);
  return given.length > 0 ? Object.fromEntries(given.map((key) => [key, queryValue(query, key)])) : undefined;
}
