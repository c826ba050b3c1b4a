/*
 * Gives a session's agenda button its visibility, its busy state and its two click handlers. Both
 * handlers claim the click and then start a store action through the same `run`, so registering
 * and leaving share one busy flag. A refused registration ends in `fail`, which chooses between
 * the caller's `onFailure` and a toast.
 */
import type { MouseEvent } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { ignoreSecondClick } from '#app/components/controls/ignoreSecondClick.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { useIsOpen } from '#app/components/overlays/useIsOpen.ts';
import { registrationErrorCodes } from '#app/data/endpoints/sessionApi.ts';
import { useOneAtATime } from '#app/helpers/async/useOneAtATime.ts';
import { isOver } from '#app/helpers/eventTime.ts';
import { idKey } from '#app/helpers/records/ids.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import type { Session } from '#app/types/records.ts';
import { getRegisteredSessionIds } from '../shared/registrations.ts';
import { type RegistrationFailure, sessionActions } from '../shared/sessionActions.ts';
import { isAllowed } from '../shared/sessionHelpers.ts';

/**
 * Codes without an entry, such as the -1 that `fail` falls back on, get the general text from
 * `errorTextKey`.
 */
const errorTextKeys: Record<number, string | undefined> = {
  [registrationErrorCodes.sessionFull]: 'sessions.action.errorsessionfull',
  [registrationErrorCodes.timeslotTaken]: 'sessions.action.errortimeslotfull',
};

export const errorTextKey = (code: number): string => errorTextKeys[code] ?? 'sessions.action.errorunknown';

/** What the agenda buttons of the detail page and of list items share. `onFailure` gets the code of a refused registration. */
export function useAgendaButton(session: Session, onFailure: (code: number) => void) {
  const dispatch = useAppDispatch();
  const i18nresource = useI18nResource();
  const isOpen = useIsOpen();
  const { isBusy, run } = useOneAtATime();
  // The favorites setting must be on and the authenticated features enabled. Then one of three
  // grounds is enough, and the last one keeps the button for leaving a session that the user may
  // no longer join.
  const isOffered = useAppSelector(
    ({ event, user: { currentUser } }) =>
      Boolean(event.detail?.configuration?.companion?.useFavorites) &&
      !window.disableAuthenticatedFeatures &&
      (isAllowed(session, currentUser?.detail) ||
        // Nobody knows the kinds of people who are not registered. A press prompts them to log in or to register.
        !currentUser?.detail.isRegistered ||
        getRegisteredSessionIds(currentUser).has(idKey(session.id))),
  );
  const isEventOver = useAppSelector(({ event: { detail } }) => isOver(detail?.endDate, detail?.timeZone));

  function fail(code = -1) {
    // `isOpen` is called when the failure arrives, not at render, because the view may have
    // changed while the request was running.
    if (isOpen()) onFailure(code);
    else renderToast(i18nresource.translate(errorTextKey(code)), 'error');
  }
  // The anchor is claimed before `run` starts the action, since `currentTarget` is only set while
  // the event is being dispatched.
  const handler = (act: (anchor: Element) => Promise<unknown>) => (event: MouseEvent) => {
    const anchor = claimClick(event);
    ignoreSecondClick();
    run(() => act(anchor));
  };
  return {
    isOffered,
    isBusy,
    isEventOver,
    register: handler((anchor) =>
      dispatch(sessionActions.register(i18nresource, anchor, session)).catch(
        (failure?: Partial<RegistrationFailure>) => fail(failure?.code),
      ),
    ),
    // The user has been told of a failure.
    unregister: handler((anchor) => dispatch(sessionActions.unregister(anchor, session)).catch(() => {})),
  };
}
