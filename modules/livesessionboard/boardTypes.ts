import type { PopoverManagerHandle } from '#app/types/state.ts';
import type { LiveSession } from '#modules/livesession/shared/liveRecords.ts';
import type { Attempt } from '#modules/livesessioneditors/shared/useAttempt.ts';
import type { LiveSessionBoardDatasource } from './boardDatasource.ts';

/** What the shell gives to both of its panels. */
export interface PanelProps {
  popovermgr: PopoverManagerHandle;
  datasource: LiveSessionBoardDatasource;
  languages: readonly string[];
  livesession: LiveSession;
  /** Waits for a request. A failed one reloads the live, which another board may have changed. */
  attempt: Attempt;
  /** Waits for a request until the live shows its effect. To be passed to `attempt`. */
  settle(request: Promise<unknown>, isDone: (live: LiveSession) => boolean): Promise<void>;
  /** Shows the patched live at once, with the access code if one was saved, then reloads it. */
  onUpdateLiveSession(live: LiveSession, password?: string): Promise<void>;
}

export type OpenScreen = (isSecondScreen: boolean) => void;
