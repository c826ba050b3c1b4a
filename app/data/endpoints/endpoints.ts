import { defaultPostHeaderForJsonData } from '#app/data/requests/apiClient.ts';
import type { ApiCallOptions, RequestManagers } from '#app/types/requests.ts';

/** Helpers for the endpoint tables. Paths are relative to the event's URL on the event API. */

/** Template tag that URL-encodes each value, so that an id taken from a link stays one path segment. */
export function path(strings: TemplateStringsArray, ...values: (string | number)[]): string {
  return strings.reduce((result, text, index) => result + encodeURIComponent(values[index - 1] ?? '') + text);
}

/** The query string that limits a request to changes since `date`; empty without a date. */
export function changedSince(date?: Date | null): string {
  return date ? `?fromDate=${date.toISOString()}` : '';
}

export function get<T>(rm: RequestManagers, path: string, options?: ApiCallOptions): Promise<T> {
  return rm.apiv2.getEventJson<T>(path, options);
}

/** The options of an upload or an export, which may outlast the default timeout. */
export const longRequest = { timeout: 300_000 } satisfies ApiCallOptions;

/** POST without a body. */
export function post<T>(rm: RequestManagers, path: string): Promise<T> {
  return rm.apiv2.postEventJson<T>(path);
}

export function postText<T>(
  rm: RequestManagers,
  path: string,
  text: string,
  options?: ApiCallOptions,
): Promise<T> {
  return rm.apiv2.postEventJson<T>(path, text, { ...defaultPostHeaderForJsonData, ...options });
}

export function postRecord<T>(
  rm: RequestManagers,
  path: string,
  record: unknown,
  options?: ApiCallOptions,
): Promise<T> {
  return postText<T>(rm, path, JSON.stringify(record), options);
}

/** Like `postRecord`, but on the front API. */
export function postToFrontApi<T>(rm: RequestManagers, path: string, record: unknown): Promise<T> {
  return rm.apiFront.postEventJson<T>(path, JSON.stringify(record), defaultPostHeaderForJsonData);
}
