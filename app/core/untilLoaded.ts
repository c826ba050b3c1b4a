import { delay } from '#app/helpers/async/delay.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { reconnectBackoff } from './reconnectBackoff.ts';

/** Imports a script of the client, again after each failure: a phone may lose its network just after the first page. */
export async function untilLoaded<Exports>(load: () => Promise<Exports>): Promise<Exports> {
  for (const pauseAfter = reconnectBackoff(); ; await delay(pauseAfter(0))) {
    try {
      return await load();
    } catch (error) {
      getLogger('Realtime').warn('cannot load the realtime client yet', error);
    }
  }
}
