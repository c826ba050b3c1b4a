import { useEffect, useEffectEvent } from 'react';
import { delay } from '#app/helpers/async/delay.ts';
import type { LiveSessionState } from '../shared/liveRecords.ts';
import { liveView } from '../shared/liveView.ts';
import type { LiveSource } from './liveDatasource.ts';
import { useReloadable } from './useReloadable.ts';

/** In milliseconds. */
const maxWait = 2000;

/** All phones of a hall hear of a change together, and must not ask the platform at once. */
export const ownMoment = () => delay(Math.random() * maxWait);

/** A phone's copy of the live. States change what it shows of it, and only one that names an unknown step loads it again. */
export function useLiveDefinition(
  { datasource, eventid, livesessionid }: LiveSource,
  state: LiveSessionState | undefined,
) {
  const definition = useReloadable(() => datasource.getLiveSession(eventid, livesessionid));
  const { value: live, reload } = definition;
  const unknownStepId = live && !liveView(live, state).step ? state?.detail?.liveSessionStepId : undefined;
  const catchUp = useEffectEvent(reload);
  useEffect(() => {
    if (unknownStepId) ownMoment().then(() => catchUp());
  }, [unknownStepId]);
  return definition;
}
