/*
 * The props that a step's action bar and its result managers share.
 */
import type { LiveSessionState, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import type { PanelProps } from '../boardTypes.ts';

export interface ManageProps extends PanelProps {
  livesessionstep: LiveSessionStep;
  /** The state of this step. */
  currentState: LiveSessionState | undefined;
}
