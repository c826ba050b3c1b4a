/*
 * Picks the way to scan. A single valid mode wins outright; otherwise the device's best mode is
 * taken if the list allows it.
 */
import { mustScanInPage } from '#app/platform/scanners.ts';
import { isInShell } from '#app/platform/shell.ts';
import { type QRScanMode, QRScanModes } from './scanTypes.ts';

/** A mode to force, or the modes allowed for the automatic choice. */
export type ModeSetting = QRScanMode | readonly QRScanMode[] | undefined;

const allModes: readonly QRScanMode[] = ['web', 'native', 'pos'];

function bestMode(canUsePosScanner: boolean): QRScanMode {
  if (isInShell() && canUsePosScanner) return 'pos';
  return mustScanInPage() ? 'web' : 'native';
}

export function chooseMode(setting: ModeSetting, hasPosScanner = false): QRScanMode {
  if (typeof setting === 'string' && Object.hasOwn(QRScanModes, setting)) return setting;
  const allowed = typeof setting === 'object' ? setting : allModes;
  // There is no second choice: `['pos']` without such a scanner makes `bestMode` answer 'web' or
  // 'native', neither is in the list, and the result is 'unknown'.
  const mode = bestMode(hasPosScanner && allowed.includes('pos'));
  return allowed.includes(mode) ? mode : QRScanModes.unknown;
}
