import { defaultPostHeaderForJsonData } from '#app/data/requests/apiClient.ts';
import type { ApiCallOptions, RequestManagers } from '#app/types/requests.ts';

/** What the tables of server operations are written with. Paths are those of the event API, below the event. */

/** Every inserted value is encoded: an id that came with a link stays one segment of the path. */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  return texts.reduce((written, text, index) => written + encodeURIComponent(values[index - 1] ?? '') + text);
}

/** Asks only for what changed since the date, when there is one. */
export function changedSince(date?: Date | null): string {
  return date ? `?fromDate=${date.toISOString()}` : '';
}

export function get<T>(rm: RequestManagers, path: string, options?: ApiCallOptions): Promise<T> {
  return rm.apiv2.getEventJson<T>(path, options);
}

/** Without a body. */
export function post<T>(rm: RequestManagers, path: string): Promise<T> {
  return rm.apiv2.postEventJson<T>(path);
}

export function postText<T>(rm: RequestManagers, path: string, text: string): Promise<T> {
  return rm.apiv2.postEventJson<T>(path, text, defaultPostHeaderForJsonData);
}

export function postRecord<T>(rm: RequestManagers, path: string, record: unknown): Promise<T> {
  return postText<T>(rm, path, JSON.stringify(record));
}

/** The same on the front API. */
export function postToFrontApi<T>(rm: RequestManagers, path: string, record: unknown): Promise<T> {
  return rm.apiFront.postEventJson<T>(path, JSON.stringify(record), defaultPostHeaderForJsonData);
}
