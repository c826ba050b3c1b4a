import { delay } from './delay.ts';

/** How long the platform may take to say what holds, in milliseconds. The user has waited for the request before. */
const checkWait = 10_000;

/**
 * Makes a request, and after any failure asks with `isDone` what holds: the response alone may have been lost, and the
 * platform refuses the repeat of what is done. Rejects only if the request has had no effect, or if nobody can tell.
 */
export async function unlessDone<T>(
  request: () => Promise<T>,
  isDone: () => Promise<boolean>,
): Promise<T | undefined> {
  try {
    return await request();
  } catch (error) {
    const isCertain = await Promise.race([isDone(), delay(checkWait)]).catch(() => false);
    if (isCertain) return undefined;
    throw error;
  }
}
