/*
 * Shows one session in a modal form and saves the user's changes over the newest stored record,
 * not over the copy the modal opened with. A valid form calls `onValidate`, where `saveOver`
 * brings together a fresh read of the session, the user's changes and the body that
 * `sessionUpdate` builds. Once that succeeds, the store is synced, the caller is told and the
 * modal completes. If it fails, none of these steps run and the modal stays open.
 */
import './EditPartnerSession.css';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { syncSavedRecord } from '#app/core/event/currentEventSync.ts';
import { saveOver } from '#app/helpers/async/saveOver.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { DismissProps } from '#app/types/state.ts';
import { EventThemesEditor } from '../profile/EventThemesEditor.tsx';
import type { OwnSession } from '../shared/InlineSessionItem.tsx';
import { latestSession } from '../shared/latestSession.ts';
import { modalFormClasses } from '../shared/modalFormClasses.ts';
import { OnlineForm } from '../shared/OnlineForm.tsx';
import { useWorkspace } from '../shell/partnerContext.ts';
import { WorkspaceModal } from '../shell/WorkspaceModal.tsx';
import { PartnerSessionSpeakersEditor } from './PartnerSessionSpeakersEditor.tsx';
import { partnerSessionsApi } from './partnerSessionsApi.ts';
import { sessionUpdate } from './sessionRules.ts';

interface EditPartnerSessionProps extends DismissProps<boolean> {
  session: OwnSession;
  /**
   * Undefined makes `OnlineForm` fail to load with an error, so no form appears.
   */
  formTemplateId: string | undefined;
  /** Called even if the user has closed the modal during the request. */
  onSaved(): void;
}

/**
 * Kept outside the component so that the form gets the same object on each render.
 */
const editors = { speakers: PartnerSessionSpeakersEditor, eventthemes: EventThemesEditor };

export function EditPartnerSession({
  session,
  formTemplateId,
  onSaved,
  onCompleted,
}: EditPartnerSessionProps) {
  const { rm, exhibitorId } = useWorkspace();
  const { translateBag } = useI18nResource();
  const dispatch = useAppDispatch();
  return (
    <WorkspaceModal className="editpartnersession" title="partnerwrk.modal.edit.session">
      <h4 className="sessiontitle">{translateBag(session.title)}</h4>
      <OnlineForm
        {...modalFormClasses}
        requestManagers={rm}
        entityName="Session"
        formTemplateId={formTemplateId}
        entityValue={session}
        customFormComponent={editors}
        onValidate={async (_edited, _patch, changeLatest) => {
          // The latest session is read with both relations because `sessionUpdate` compares ids
          // with it to decide whether a relation goes into the body.
          const source = partnerSessionsApi.exhibitorSessionsDataSource(rm, exhibitorId);
          await saveOver(
            () => latestSession(source, session, ['speakers', 'eventThemes']),
            changeLatest,
            (changed, latest) =>
              partnerSessionsApi.updateSession(rm, exhibitorId, session.id, sessionUpdate(latest, changed)),
            (edited) => sessionUpdate({}, edited),
          );
          // Reached only after `saveOver` has resolved; a rejection goes to `FormWithSave`, which
          // shows the failure text.
          dispatch(syncSavedRecord());
          onSaved();
          onCompleted(true);
        }}
      />
    </WorkspaceModal>
  );
}
