import { useEffect, useEffectEvent, useState } from 'react';
import { delay } from '#app/helpers/async/delay.ts';
import type { LiveSessionState } from '../shared/liveRecords.ts';
import { liveView } from '../shared/liveView.ts';
import type { LiveSource } from './liveDatasource.ts';
import { useReloadable } from './useReloadable.ts';

/** In milliseconds. */
const maxWait = 2000;

/** All phones of a hall hear of a change together, and must not ask the platform at once. */
export const ownMoment = () => delay(Math.random() * maxWait);

/**
 * A phone's copy of the live. States change what it shows of it. It is loaded again when one names an unknown step, and
 * when one starts the live, which its speaker may have corrected until then.
 */
export function useLiveDefinition(
  { datasource, eventid, livesessionid }: LiveSource,
  state: LiveSessionState | undefined,
) {
  const definition = useReloadable(() => datasource.getLiveSession(eventid, livesessionid));
  const { value: live, reload } = definition;
  const { isActive, step } = liveView(live, state);
  const unknownStepId = live && !step ? state?.detail?.liveSessionStepId : undefined;
  const [loadedWhileStopped, setLoadedWhileStopped] = useState(live);
  if (!isActive && live !== loadedWhileStopped) setLoadedWhileStopped(live);
  const hasStarted = live && isActive && live === loadedWhileStopped;
  const outdated = hasStarted || unknownStepId;
  const catchUp = useEffectEvent(reload);
  useEffect(() => {
    if (outdated) ownMoment().then(() => catchUp());
  }, [outdated]);
  return definition;
}
