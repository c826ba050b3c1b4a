/*
 * Builds the button section of a session's detail page. The session passed in only identifies the
 * record: Buttons reads the stored one by id and hands that to the agenda button, the calendar
 * export, the evaluation and the live links. The template's actions configure the first two,
 * whereas the evaluation depends on a survey and the live links on a live session id.
 */
import '../shared/actionButtons.css';
import './SessionActions.css';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import { CalendarSessionsGenerator } from '#app/pages/links/calendarExport.tsx';
import type { Session } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { sessionActions } from '../shared/sessionActions.ts';
import { getSessionSurvey } from '../shared/sessionHelpers.ts';
import { type CustomStates, DetailAgendaButton } from './DetailAgendaButton.tsx';
import { SessionLiveLinks } from './SessionLiveLinks.tsx';

interface Actions {
  favorites?: { states?: CustomStates };
  /** Its presence adds the calendar export. */
  addtoagenda?: { label?: LanguageBag };
}

function EvaluateButton({ session }: { session: Session }) {
  const dispatch = useAppDispatch();
  // The survey only decides whether the button appears; the dispatched action gets the session and
  // not the survey.
  const survey = useEventData((data) => getSessionSurvey(data, session), [session]);
  if (!survey) return null;
  return (
    <button
      type="button"
      className="lightbtn"
      data-action="evaluate"
      onClick={(event) => dispatch(sessionActions.evaluate(claimClick(event), session))}
    >
      <i className="velmar-star" aria-hidden />
      <AppTextLabel i18n="session.evaluate" />
    </button>
  );
}

/**
 * Falls back to the given session when the store has no record with its id, so the buttons also
 * work for a session that isn't stored.
 */
function Buttons({ given, actions }: { given: Session; actions: Actions | undefined }) {
  // The stored record has the latest seat counts.
  const session = useEventData((data) => data.sessions.findOne({ id: given.id }), [given.id]) ?? given;
  const { liveSessionId } = session;
  return (
    <>
      <DetailAgendaButton session={session} states={actions?.favorites?.states} />
      {actions?.addtoagenda && (
        <CalendarSessionsGenerator items={session} label={actions.addtoagenda.label} />
      )}
      <EvaluateButton session={session} />
      {liveSessionId && <SessionLiveLinks session={session} liveSessionId={liveSessionId} />}
    </>
  );
}

/** The buttons of a session's detail page. */
export function SessionActions({ data, template, className }: ItemTemplateProps<{ actions: Actions }>) {
  // The data may still be absent. The section is then rendered empty, and the key on Buttons gives
  // each session fresh component state, so nothing held for one session carries over to the next.
  const session = data as Session | null | undefined;
  return (
    <section className={classNames('entity-actions', className)}>
      {session && <Buttons key={session.id} given={session} actions={template?.actions} />}
    </section>
  );
}
