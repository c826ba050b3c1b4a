import { onTestFinished } from 'vitest';
import type { PhoneShell, ShellPlugins } from '#app/platform/plugins.ts';

/** Puts the app into a phone shell until the running test ends. A plug-in needs only what the test calls. */
export function fakeShell(
  platformId: string,
  plugins: { [K in keyof ShellPlugins]?: Partial<ShellPlugins[K]> } = {},
): void {
  globalThis.phoneShell = { platformId, plugins: plugins as PhoneShell['plugins'] };
  onTestFinished(() => {
    globalThis.phoneShell = undefined;
  });
}
