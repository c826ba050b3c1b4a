import { isWebPage } from '#app/helpers/fromPlatform.ts';
import { getLogger } from '#app/helpers/logging.ts';

/**
 * The server denies the content. Any other failure is treated as the server being unreachable, and so is a web page,
 * since a proxy may have sent it.
 */
const isDenied = (error: unknown): boolean =>
  error instanceof Response && error.status < 500 && !isWebPage(error);

/** How long to wait for the sync before showing stale data, in milliseconds. A congested network may hang. */
const syncTimeout = 10_000;

/**
 * Resolves with the sync's result. If the server is unreachable or slow, falls back to complete stored data.
 */
export async function syncedOrStored<T>(sync: Promise<T>, stored: T, isComplete: boolean): Promise<T> {
  if (!isComplete) return sync;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const fallback = new Promise<T>((resolve) => {
    timer = setTimeout(resolve, syncTimeout, stored);
  });
  try {
    return await Promise.race([sync, fallback]);
  } catch (error) {
    if (isDenied(error)) throw error;
    getLogger('Data').warn('the content opens as it is on the device', error);
    return stored;
  } finally {
    clearTimeout(timer);
  }
}
