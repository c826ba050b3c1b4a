import { type MouseEvent, useRef, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import type { Session } from '#app/types/records.ts';
import { claimClick } from '../shared/clicks.ts';
import { type RegistrationFailure, sessionActions } from '../shared/sessionActions.ts';
import { isAllowed } from '../shared/sessionHelpers.ts';

/** What the agenda buttons of the detail page and of list items share. `onFailure` gets the server's code, if any. */
export function useAgendaButton(session: Session, onFailure: (code: number | undefined) => void) {
  const dispatch = useAppDispatch();
  const i18nresource = useI18nResource();
  const [isBusy, setBusy] = useState(false);
  // A ref, because a second tap can arrive before the busy state has rendered.
  const running = useRef(false);
  const isOffered = useAppSelector(
    ({ event, user }) =>
      Boolean(event.detail?.configuration?.companion?.useFavorites) &&
      !window.disableAuthenticatedFeatures &&
      isAllowed(session, user.currentUser?.detail),
  );
  const isEventOver = useAppSelector(({ event: { detail } }) =>
    Boolean(detail?.endDate && eventInstant(detail.endDate, detail.timeZone) <= Date.now()),
  );

  const handler = (act: (anchor: Element) => Promise<unknown>) => async (event: MouseEvent) => {
    const anchor = claimClick(event);
    if (running.current) return;
    running.current = true;
    setBusy(true);
    await act(anchor).catch((failure?: Partial<RegistrationFailure>) => onFailure(failure?.code));
    running.current = false;
    setBusy(false);
  };
  return {
    isOffered,
    isBusy,
    isEventOver,
    register: handler((anchor) => dispatch(sessionActions.register(i18nresource, anchor, session))),
    unregister: handler((anchor) => dispatch(sessionActions.unregister(anchor, session))),
  };
}
