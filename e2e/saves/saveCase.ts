import type { Page } from 'playwright-core';
import type { EventStore } from '#sandbox/store.ts';
import type { desktop } from '../browser.ts';

/** One save of the app, made while the same record changes on another device or by a colleague. */
export interface SaveCase {
  what: string;
  /** The demo user who makes it. */
  user: string;
  path: string;
  /** Absent for a phone. */
  viewport?: typeof desktop;
  /** Makes the change, without saving it yet. */
  edit(page: Page): Promise<unknown>;
  /** Changes something else of the same record on the platform. */
  elsewhere(event: EventStore): unknown;
  /**
   * A part of the path from which a queued save reads the record first. The response breaks off at first, which must
   * not count as saved.
   */
  reading?: string;
  /** Saves the change. Absent where each change is saved at once. */
  save?(page: Page): Promise<unknown>;
  /**
   * A part of the path to which the change is sent, where its form waits for the response. The platform refuses it at
   * first: the screen says so, and what was entered is still there to be saved again. The response to the last try is
   * lost, which must not count as a failure.
   */
  request?: string;
  /** Files are stored in another form than they are sent, so nobody can tell whether they have arrived. */
  sendsFile?: boolean;
  /** What the user reads then, if not "Your changes have not been saved." */
  refusal?: string;
  /** Returns what the platform holds, which must match `expected`, with both changes in it. */
  stored(event: EventStore): unknown;
  expected: unknown;
}
