import { until } from '#app/helpers/utils.ts';
import { isInShell, plugin, shellPlatform } from './shell.ts';

const black = '#000';

/** Sets the status bar to the header's colour (black on Android), waiting for the plug-in if necessary. */
export function colorStatusBar(headerColor: string | undefined): void {
  const color = shellPlatform() === 'android' ? black : headerColor;
  if (!isInShell() || !color) return;
  until(
    () => plugin('statusBar'),
    () => plugin('statusBar')?.setColor(color),
  );
}

/** Light content on black, without overlaying the web view. */
export function initStatusBar(): void {
  const statusBar = plugin('statusBar');
  statusBar?.setLightContent();
  statusBar?.setColor(black);
  statusBar?.overlayWebView(false);
}
