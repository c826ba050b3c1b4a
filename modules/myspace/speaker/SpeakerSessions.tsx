/*
 * Lists a speaker's sessions in order of their start and lets the speaker edit them or open their
 * evaluations. The list owns the data and hands its retry down as onRefresh, which the items and
 * the edit modal call to reload it. The modal gets the props of the item that opened it and
 * answers with true after a save, which tells the item that the reload has already been started.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { syncSavedRecord } from '#app/core/event/currentEventSync.ts';
import { actions } from '#app/core/messages/userMessageService.ts';
import { saveOver } from '#app/helpers/async/saveOver.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { DismissProps } from '#app/types/state.ts';
import { InlineSessionItem, type OwnSession } from '#modules/partnerworkspace/shared/InlineSessionItem.tsx';
import { latestSession } from '#modules/partnerworkspace/shared/latestSession.ts';
import { modalFormClasses } from '#modules/partnerworkspace/shared/modalFormClasses.ts';
import { OnlineForm } from '#modules/partnerworkspace/shared/OnlineForm.tsx';
import { useSessionEvaluation } from '#modules/surveys/shared/summary/useSessionEvaluation.ts';
import { ProfileModule } from '../profile/ProfileModule.tsx';
import { inStartOrder } from './sessionOrder.ts';
import { speakerSessionsApi as api } from './speakerApi.ts';
import { type Speaker, type SpeakerModuleProps, speakerModule } from './speakerModule.tsx';

interface Settings {
  /** Without it, sessions cannot be edited. */
  formTemplateId: string;
  showAttended: boolean;
  showRegistered: boolean;
}

interface SessionProps extends Speaker {
  module: Partial<Settings>;
  session: OwnSession;
  /**
   * Reloads the whole list. It is called after a save and also when the modal closes without
   * reporting one.
   */
  onRefresh(): void;
}

function SpeakerSessionEdit({
  rm,
  personId,
  module,
  session,
  onRefresh,
  onCompleted,
}: SessionProps & DismissProps<boolean>) {
  const dispatch = useAppDispatch();
  return (
    <OnlineForm
      {...modalFormClasses}
      requestManagers={rm}
      entityName="Session"
      formTemplateId={module.formTemplateId}
      entityValue={session}
      onValidate={async (_edited, _patch, changeLatest) => {
        // Hands over three steps: reading the session anew, applying the form's change to it, and
        // writing the result. The write drops speakers, exhibitors, eventThemes and timeslots, so
        // the request carries only the remaining fields of the session.
        await saveOver(
          () => latestSession(api.speakerSessionsDataSource(rm, personId), session),
          changeLatest,
          ({ speakers, exhibitors, eventThemes, timeslots, ...fields }) =>
            api.updateSession(rm, personId, session.id, fields),
        );
        // Reached only once the save has resolved. If it rejects, the sync, the reload and the
        // closing are all skipped, and the error goes back to OnlineForm.
        dispatch(syncSavedRecord());
        // The user may have closed the modal, and so reloaded the list, before the server had the change.
        onRefresh();
        // This true is what edit in SpeakerSessionItem receives as isSaved, so the list is not
        // reloaded a second time.
        onCompleted(true);
      }}
    />
  );
}

function SpeakerSessionItem(props: SessionProps) {
  const { rm, personId, module, session, onRefresh } = props;
  const showEvaluation = useSessionEvaluation();
  const dispatch = useAppDispatch();
  const { translate, translateBag } = useI18nResource();

  async function edit() {
    const title = translate('networking.me.profile.speakersessions.updatesession');
    const isSaved = await dispatch(
      actions.showModal(SpeakerSessionEdit, title, props, 'speakersessioneditmodal'),
    );
    // Any ending other than a reported save reloads the list, even a plain cancel, because the
    // modal cannot tell here whether a save was still under way.
    if (!isSaved) onRefresh();
  }

  // The evaluation is requested when the user opens it and not with the list, so a long list does
  // not cause one request per session.
  const openEvaluations = () =>
    showEvaluation(translateBag(session.title), api.sessionEvaluation(rm, personId, session.id));

  return (
    <InlineSessionItem
      session={session}
      showEvaluations
      allowSharingLinks
      showAttended={module.showAttended}
      showRegistered={module.showRegistered}
      openEvaluations={openEvaluations}
      editSession={module.formTemplateId ? edit : undefined}
    />
  );
}

function SessionList({ rm, personId, module, style }: SpeakerModuleProps<Settings>) {
  // Asks for the time slots along with the sessions because inStartOrder reads the first slot's
  // startDate; a session without slots would sort as unscheduled. keepPrevious leaves the old list
  // in place during a reload, where content would otherwise fall back to the loading state after
  // each edit.
  const { status, value, retry } = useAsync(
    () =>
      api
        .speakerSessionsDataSource(rm, personId)
        .query(null, ['timeslots', 'timeslots.room'])
        .then(inStartOrder),
    [rm, personId],
    { keepPrevious: true },
  );

  function content() {
    // Tests the value and not the status, so a list that is present stays on screen while a reload
    // runs.
    if (!value) return <LoadingState status={status} retry={retry} />;
    // An empty result is explained with a message here, whereas the documents and tasks modules
    // hide themselves.
    if (!value.length)
      return (
        <AppTextLabel
          component="p"
          className="message"
          i18n="networking.me.profile.speakersessions.nosessions"
        />
      );
    return (
      <div className="sessionitems">
        {value.map((session) => (
          <SpeakerSessionItem key={session.id} {...{ rm, personId, module, session }} onRefresh={retry} />
        ))}
      </div>
    );
  }

  return (
    <ProfileModule className="speakersessions" i18n="networking.me.profile.speakersessions" style={style}>
      {content()}
    </ProfileModule>
  );
}

export const SpeakerSessions = speakerModule(SessionList);
