/*
 * Renders the button that adds a session to the user's agenda or removes it. `useAgendaButton`
 * supplies the actions and reports failures by code, `getDetailButton` picks one state from those
 * controls, the session, the agenda and the last refusal, and `buttons` gives that state its
 * class, text and action.
 */
import { useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { registrationErrorCodes } from '#app/data/endpoints/sessionApi.ts';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { Session } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { getRegisteredSessionIds } from '../shared/registrations.ts';
import { resolveStubs, toStubs } from '../shared/relations.ts';
import { type DetailButtonInputs, getDetailButton } from './agendaButtonRules.ts';
import { useAgendaButton } from './useAgendaButton.ts';

export type CustomStates = Partial<Record<'add' | 'remove' | 'full', LanguageBag>>;

/**
 * Refusals that the button itself can show. Any other code leads to a toast.
 */
const refusals: Record<number, DetailButtonInputs['refusal']> = {
  [registrationErrorCodes.sessionFull]: 'full',
  [registrationErrorCodes.timeslotTaken]: 'occupied',
};

/**
 * `action` names a function of `controls`; a state without one renders a disabled button.
 * 'occupied' has its own default text but shares the custom text of 'full', as `CustomStates` has
 * no separate entry for it.
 */
const buttons = {
  add: {
    className: 'addtoagenda lightbtn bloc-lightborder',
    textKey: 'session.addtoagenda',
    custom: 'add',
    action: 'register',
  },
  remove: {
    className: 'removefromagenda bloc-lightborder lightbtn checked',
    textKey: 'session.removefromagenda',
    custom: 'remove',
    action: 'unregister',
  },
  full: { className: 'full', textKey: 'session.full', custom: 'full', action: undefined },
  occupied: { className: 'occupied', textKey: 'session.occupied', custom: 'full', action: undefined },
} as const;

/** Every state renders the same button element, so that it keeps the keyboard focus. */
export function DetailAgendaButton({
  session,
  states,
}: {
  session: Session;
  states: CustomStates | undefined;
}) {
  const { translate, i18n } = useI18nResource();
  const [refusal, setRefusal] = useState<DetailButtonInputs['refusal']>();
  const controls = useAgendaButton(session, (code) => {
    // An unlisted code gives undefined here, which also clears an earlier refusal.
    setRefusal(refusals[code]);
    if (!refusals[code]) renderToast(translate('sessions.action.errorunknown'), 'error');
  });
  const ids = useAppSelector(({ user }) => getRegisteredSessionIds(user.currentUser));
  // The rules need whole sessions, so the registered ids are looked up in the event's data. The
  // agenda is empty while that gives nothing.
  const agenda = useEventData((data) => resolveStubs(toStubs([...ids]), data.sessions), [ids]) ?? [];

  // False when the button isn't offered, which renders nothing, just like a missing state.
  const state = controls.isOffered && getDetailButton({ ...controls, session, agenda, refusal });
  if (!state) return null;
  if (state === 'loading') {
    return (
      <button type="button" className="bloc-lightborder lightbtn" aria-busy>
        <span className="asyncloader">
          <Loader component="span" />
        </span>
      </button>
    );
  }
  // The custom text in the current language wins over the default key. For 'occupied' that is
  // `states.full`, or else 'session.occupied'.
  const { className, textKey, custom, action } = buttons[state];
  return (
    <button type="button" className={className} disabled={!action} onClick={action && controls[action]}>
      {action && <i className="velmar-calendar" aria-hidden />}
      <span>{translate(textIn(states?.[custom], i18n.currentLanguageCode) || textKey)}</span>
    </button>
  );
}
