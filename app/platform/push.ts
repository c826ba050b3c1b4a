import type { PushHandle, PushOptions } from './plugins.ts';
import { plugin } from './shell.ts';

/** Registers for push notifications. Browsers rely on the realtime hub alone. */
export function initPush(options: PushOptions): PushHandle | undefined {
  return plugin('push')?.init(options);
}
