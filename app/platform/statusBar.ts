import { until } from '#app/helpers/utils.ts';
import { isInShell, plugin, shellPlatform } from './shell.ts';

const black = '#000';

/** Gives the status bar the app header's colour, or black on Android; later when the plug-in isn't there yet. */
export function colorStatusBar(headerColor: string | undefined): void {
  const color = shellPlatform() === 'android' ? black : headerColor;
  if (!isInShell() || !color) return;
  until(
    () => plugin('statusBar'),
    () => plugin('statusBar')?.setColor(color),
  );
}

/** Light signs on black, above the page and not over it. */
export function settleStatusBar(): void {
  const statusBar = plugin('statusBar');
  statusBar?.setLightContent();
  statusBar?.setColor(black);
  statusBar?.overlayWebView(false);
}
