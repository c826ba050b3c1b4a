import type { MessageOptions } from '../publishedMessages.ts';

/** What organisers configure on the two walls. Delays are in milliseconds and spaces in pixels. */

export interface MessageWallSettings {
  /** The name of the item template. */
  template?: string;
  /** How many messages each poll requests. */
  size?: number;
  /** The size of the moving window. */
  nbselectedmessages?: number;
  nbcolumns?: number;
  itemspace?: number;
  columnspace?: number;
  cycledelay?: number;
  refreshdelay?: number;
  messageOptions?: MessageOptions;
}

const shortestRefreshDelay = 10_000;

export const readWallSettings = ({ refreshdelay = 0, ...settings }: MessageWallSettings) => ({
  size: settings.size || 100,
  bufferSize: settings.nbselectedmessages || 40,
  nbcolumns: settings.nbcolumns || 4,
  spacebetweenitems: settings.itemspace || 10,
  spacebetweencolumns: settings.columnspace || 10,
  cycleDelay: settings.cycledelay || 5000,
  refreshDelay: refreshdelay >= shortestRefreshDelay ? refreshdelay : 60_000,
});

export interface MessageBoardSettings {
  template?: string;
  nbmessage?: number;
  /** "single", "grid" or "wall". */
  displayMode?: string;
  /** Picks the shown messages at random among a few more. */
  randomizeMessage?: boolean;
  refreshInterval?: number;
  messageOptions?: MessageOptions;
}

export function readBoardSettings({ displayMode, nbmessage, refreshInterval }: MessageBoardSettings) {
  const wanted = Number(nbmessage) || 30;
  // Only a board that is a "wall" by name is limited, not one that is a wall by default.
  const count = displayMode === 'single' ? 1 : displayMode === 'wall' ? Math.min(wanted, 8) : wanted;
  return {
    mode: displayMode === 'single' || displayMode === 'grid' ? displayMode : 'wall',
    count,
    // Some of them may wait for moderation, and a random choice needs more than it shows.
    size: count + 10,
    refreshInterval: refreshInterval || 10_000,
  };
}
