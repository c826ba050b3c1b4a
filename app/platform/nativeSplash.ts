import { plugin } from './shell.ts';

/** Hides the shell's native splash screen. */
export function hideNativeSplash(): void {
  plugin('splashScreen')?.hide();
}
