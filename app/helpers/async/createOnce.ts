import { isRefusal } from '#app/helpers/refusal.ts';

/**
 * Returns a function that sends a record which the server would create again at each repeat. When no response tells
 * whether it was created, `find` looks it up: at once, and before the next attempt.
 */
export function createOnce() {
  let isUncertain = false;
  return async <T>(send: () => Promise<T>, find: () => Promise<T | undefined>): Promise<T> => {
    const earlier = isUncertain ? await find() : undefined;
    if (earlier) return earlier;
    isUncertain = false;
    try {
      return await send();
    } catch (error) {
      isUncertain = !isRefusal(error);
      const created = isUncertain ? await find().catch(() => undefined) : undefined;
      if (created) return created;
      throw error;
    }
  };
}
