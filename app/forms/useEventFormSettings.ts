import { useMemo } from 'react';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { eventFileInputManager } from './files/eventFileInputManager.ts';
import type { FormSettings } from './formTypes.ts';

/** The props that tie a form to the open event: its id, its languages and its file service. */
export function useEventFormSettings(): Pick<FormSettings, 'eventid' | 'languages' | 'fileinputmanager'> {
  const eventid = useAppSelector(({ event }) => event.eventid ?? undefined);
  const languages = useAppSelector(({ event }) => event.detail?.configuration?.global?.supportedLanguages);
  const rm = useAppSelector(({ event }) => event.requestManagers);
  const fileinputmanager = useMemo(() => (rm ? eventFileInputManager(rm) : undefined), [rm]);
  return { eventid, languages, fileinputmanager };
}
