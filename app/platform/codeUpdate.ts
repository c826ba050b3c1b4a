import type { CodeUpdatePlugin } from './plugins.ts';
import { plugin, shellPlatform } from './shell.ts';

/** Replaces the app's own code over the air, on Android and iOS. A browser loads the newest code anyway. */
export function getCodeUpdate(): CodeUpdatePlugin | undefined {
  return ['android', 'ios'].includes(shellPlatform() ?? '') ? plugin('codeUpdate') : undefined;
}
