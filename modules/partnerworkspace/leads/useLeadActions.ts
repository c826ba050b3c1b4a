/*
 * Builds the download and edit buttons for the leads' title and carries out what they do. The
 * download asks the partner API for an export and reports a failure itself. Editing starts from
 * the last refused form of this exhibitor if there is one, otherwise from the stored record, and
 * passes through a modal before the result is dispatched. Refused attempts are discarded only once
 * that dispatch has resolved, so a failure keeps them for the next try.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { reportLoadFailure } from '#app/components/overlays/failures.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { exhibitorScansActions } from '#app/data/queue/actions/exhibitorScansActions.ts';
import { discardRefused, getRefusedOf } from '#app/data/queue/refusedActions.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { findLeadForm, questionsOf, readLeadForm, withQuestions } from '#app/helpers/records/leadForm.ts';
import { useAppStore } from '#app/helpers/storeHooks.ts';
import { datedFileName } from '../shared/datedFileName.ts';
import { newestScansFirst, partnerApi } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { useOpenModal } from '../shell/WorkspaceModal.tsx';
import { SimpleFormTemplateEditor } from './editor/SimpleFormTemplateEditor.tsx';
import { leadColumnLabels } from './exportColumns.ts';

/** The props that give the leads' title its buttons: the download and, for an administrator, the form editor. */
export function useLeadActions(onFormSaved: () => void) {
  const { rm, exhibitorId, isAdmin } = useWorkspace();
  const { dispatch, getState } = useAppStore();
  const texts = useI18nResource();
  const { translate } = texts;
  const openModal = useOpenModal();

  function download() {
    const fileName = datedFileName('partnerwrk.scans.downloadfilename', texts);
    return partnerApi
      .exportLeads(rm, exhibitorId, fileName, { order: newestScansFirst }, leadColumnLabels(translate))
      .catch(reportLoadFailure(texts));
  }

  async function editForm() {
    const refused = getRefusedOf('sendexhibitorscantemplate', rm.apiv2.eventId).filter(
      ({ payload }) => payload.exhibitorid === exhibitorId,
    );
    // Undefined when no attempt of this exhibitor was refused, and the stored record is used
    // instead.
    const lastRefused = refused.at(-1)?.payload;
    const forms = getState().event.data?.fieldtemplates.data ?? [];
    const stored = readLeadForm(lastRefused ?? findLeadForm(forms, exhibitorId));
    // After a refusal the baseline is the one saved in the refused payload, so the refused form is
    // not mistaken for the earlier state.
    const earlier = lastRefused ? lastRefused.earlier : stored;
    const template = { ...stored, fields: questionsOf(stored) };
    const edited = await openModal('leadformmodal', SimpleFormTemplateEditor, {
      template,
      isRefused: refused.length > 0,
    });
    // Closing the modal without a result leaves the refused attempts in place.
    if (!edited) return;
    // The editor was given only the output of questionsOf, so its fields are merged with the
    // stored form before sending.
    const form = { ...edited, fields: withQuestions(stored, edited.fields).fields };
    try {
      await dispatch(
        exhibitorScansActions.setExhibitorScanTemplate(rm.apiv2.eventId, exhibitorId, form, earlier),
      );
      await discardRefused(refused);
      renderToast(translate('actions.datasaved'), 'success');
      onFormSaved();
    } catch (error) {
      getLogger('Data').error('the lead form was not queued', error);
      renderToast(translate('actions.datanotsaved'), 'error');
    }
  }

  // Labels and handlers are paired by position, so a new action needs the same place in both
  // arrays. Without administrator rights the second handler has no label.
  const textKeys = ['actions.download', ...(isAdmin ? ['actions.editleadform'] : [])];
  return {
    actions: textKeys.map((textKey) => ({
      label: translate(textKey),
      displayOptions: { isSecondary: true },
    })),
    // The editor's promise is not returned, which would keep its button busy behind the modal.
    onActionsClick: [download, () => void editForm()],
  };
}
