/** Debounce and throttle. Both preserve `this`, so they also work on methods. */

type Callback<This, Args extends unknown[], Result> = (this: This, ...args: Args) => Result;

/**
 * Runs once the calls have paused for `wait` milliseconds, with the last call's arguments; or, when `immediate`,
 * at the first call of each burst.
 */
export function debounced<This, Args extends unknown[]>(
  callback: Callback<This, Args, unknown>,
  wait = 300,
  immediate = false,
): Callback<This, Args, void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return function (...args) {
    const runNow = immediate && timer === undefined;
    clearTimeout(timer);
    timer = setTimeout(() => {
      timer = undefined;
      if (!immediate) callback.apply(this, args);
    }, wait);
    if (runNow) callback.apply(this, args);
  };
}

export interface ThrottleOptions {
  /** False: the first call of a burst waits too. */
  leading?: boolean;
  /** False: calls inside the wait are dropped. */
  trailing?: boolean;
}

/** Runs at most once per `wait` milliseconds. Each call returns the result of the latest run. */
export function throttled<This, Args extends unknown[], Result>(
  callback: Callback<This, Args, Result>,
  wait = 300,
  { leading = true, trailing = true }: ThrottleOptions = {},
): Callback<This, Args, Result | undefined> {
  let lastRun = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let latest: Args;
  let result: Result | undefined;
  return function (...args) {
    const now = Date.now();
    if (lastRun === 0 && !leading) lastRun = now;
    const remaining = wait - (now - lastRun);
    latest = args;
    // More than the wait remains only when the clock went back.
    if (remaining <= 0 || remaining > wait) {
      clearTimeout(timer);
      timer = undefined;
      lastRun = now;
      result = callback.apply(this, args);
    } else if (timer === undefined && trailing) {
      timer = setTimeout(() => {
        timer = undefined;
        lastRun = leading ? Date.now() : 0;
        result = callback.apply(this, latest);
      }, remaining);
    }
    return result;
  };
}
