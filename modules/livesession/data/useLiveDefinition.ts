import { useEffect, useEffectEvent } from 'react';
import type { LiveSessionState } from '../shared/liveRecords.ts';
import { liveView } from '../shared/liveView.ts';
import type { LiveSource } from './liveDatasource.ts';
import { useReloadable } from './useReloadable.ts';

/** The live's definition. A state that names an unknown step means that a refresh was missed, so it loads again. */
export function useLiveDefinition(
  { datasource, eventid, livesessionid }: LiveSource,
  state: LiveSessionState | undefined,
) {
  const definition = useReloadable(() => datasource.getLiveSession(eventid, livesessionid));
  const { value: live, reload } = definition;
  const unknownStepId = live && !liveView(live, state).step ? state?.detail?.liveSessionStepId : undefined;
  const catchUp = useEffectEvent(reload);
  useEffect(() => {
    if (unknownStepId) catchUp();
  }, [unknownStepId]);
  return definition;
}
