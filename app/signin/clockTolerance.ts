import { getLogger } from '#app/helpers/logging.ts';
import { timesync } from './timesync.ts';

const timeout = 5000;
const ignoredSkew = 120;
/** In seconds. Covers the one-second precision of the server's time and the token's transit time. */
const margin = 60;

const toleranceCache = new Map<string, Promise<number | undefined>>();
/** The servers whose measurement timed out. Asking them again would delay every token by the timeout. */
const silentOrigins = new Set<string>();

/** Lets the next `clockTolerance` ask a server again that was silent. */
export function retryClockMeasurement(authority: string): void {
  const { origin } = new URL(authority);
  if (silentOrigins.delete(origin)) toleranceCache.delete(origin);
}

/**
 * Returns the clock skew, in seconds, to allow when validating tokens. It is measured once per server and
 * cached. Undefined if the device's clock is accurate or the server's time is unavailable.
 */
export function clockTolerance(authority: string): Promise<number | undefined> {
  const { origin } = new URL(authority);
  const cached = toleranceCache.get(origin);
  if (cached) return cached;
  const measurement = timesync(origin, timeout).then(
    ({ value }) => {
      const skew = Math.abs(value) / 1000;
      return skew > ignoredSkew ? skew + margin : undefined;
    },
    (error) => {
      if (error?.message === 'timeout') silentOrigins.add(origin);
      else toleranceCache.delete(origin);
      getLogger('Oidc').warn('cannot read the time of the identity server', error);
      return undefined;
    },
  );
  toleranceCache.set(origin, measurement);
  return measurement;
}
