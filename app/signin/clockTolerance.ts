import { getLogger } from '#app/helpers/logging.ts';
import { timesync } from './timesync.ts';

const timeout = 5000;
const ignoredSkew = 120;
/** The server's time comes in whole seconds, and a token may be on its way for a while. */
const margin = 60;

const measures = new Map<string, Promise<number | undefined>>();

/**
 * How many seconds a token's times may be off at the identity server, measured once in a run; undefined when the
 * device's clock is right or the server doesn't tell.
 */
export function clockTolerance(authority: string): Promise<number | undefined> {
  const { origin } = new URL(authority);
  const known = measures.get(origin);
  if (known) return known;
  const measure = timesync(origin, timeout).then(
    ({ value }) => {
      const skew = Math.abs(value) / 1000;
      return skew > ignoredSkew ? skew + margin : undefined;
    },
    (error) => {
      measures.delete(origin);
      getLogger('Oidc').warn('cannot read the time of the identity server', error);
      return undefined;
    },
  );
  measures.set(origin, measure);
  return measure;
}
