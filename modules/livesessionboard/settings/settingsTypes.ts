/*
 * The props that the editor hands to the open settings section.
 */
import type { LiveSession } from '#modules/livesession/shared/liveRecords.ts';
import type { PreviewContext } from '#modules/livesessioneditors/shared/preview/BehaviorStepDisplayPreview.tsx';
import type { LiveSessionBoardDatasource } from '../boardDatasource.ts';

/** Its `livesession` is the working copy. */
export interface LiveSectionProps extends PreviewContext {
  datasource: LiveSessionBoardDatasource;
  /**
   * Takes only the properties that change; the others keep their value in the working copy.
   */
  onUpdateLive(changes: Partial<LiveSession>): void;
  password: string | undefined;
  onPasswordChange(password: string): void;
}
