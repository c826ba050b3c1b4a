import { plugin } from './shell.ts';

/** Takes away the picture that the shell shows while the app loads. */
export function hideNativeSplash(): void {
  plugin('splashScreen')?.hide();
}
