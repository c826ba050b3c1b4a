import type { PushHandle, PushOptions } from './plugins.ts';
import { plugin } from './shell.ts';

/** Asks for push notifications. A browser gets its news from the realtime hub alone. */
export function initPush(options: PushOptions): PushHandle | undefined {
  return plugin('push')?.init(options);
}
