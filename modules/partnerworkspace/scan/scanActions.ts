import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { exhibitorScansActions } from '#app/data/queue/actions/exhibitorScansActions.ts';
import { notifyUserDataChanged, requireUser } from '#app/data/queue/queueAction.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { readJson, removeKey, unsentKeyPrefix, writeJson } from '#app/helpers/storage/keyValueStorage.ts';
import type { ExhibitorScan, OpenRecord } from '#app/types/records.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';
import { findLeadForm, readLeadForm } from '../leads/readLeadForm.ts';
import { PartnerScanForm } from './PartnerScanForm.tsx';

/**
 * A scan is queued when its form closes. Until then it is kept in local storage, because the system may end the
 * app during the conversation with the visitor.
 */

interface OpenScan {
  badge: string;
  exhibitorId: string | undefined;
  values?: OpenRecord | undefined;
}

const logger = getLogger('Badge');

/** The prefix protects the key from the clearing at sign-out. */
const openScanKey = ({ event, user }: AppState) =>
  `${unsentKeyPrefix}openscan-${event.eventid}-${user.currentUser?.detail.id}`;

const isLeadFormOpen = ({ usermessage: { currentModal } }: AppState) =>
  Boolean(currentModal?.show && currentModal.component === PartnerScanForm);

/** Resolves with the form's values, or with undefined if it was not validated. */
const showLeadForm =
  (exhibitorId: string | undefined, lead?: ExhibitorScan): AppThunk<Promise<OpenRecord | undefined>> =>
  (dispatch, getState) => {
    const { event, i18n } = getState();
    const entityTemplate = readLeadForm(findLeadForm(event.data?.fieldtemplates.data ?? [], exhibitorId));
    const props = { scanvalue: { ...lead }, entityTemplate, event, i18n, lead };
    return dispatch(
      messageActions.showModal(PartnerScanForm, 'partnerscan.data.title', props, 'partnerscanmodal'),
    ).catch((error) => void logger.error('the lead form failed', error));
  };

const queueScan =
  (key: string, scan: OpenScan): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { badge, exhibitorId, values } = scan;
    removeKey(key);
    try {
      // The session can end while the form is open. The scan then waits until its user is back.
      if (key !== openScanKey(getState())) throw new Error('The user who scanned is no longer signed in');
      const { sendExhibitorScan, sendScan } = exhibitorScansActions;
      await dispatch(exhibitorId ? sendExhibitorScan(exhibitorId, badge, values) : sendScan(badge, values));
    } catch (error) {
      logger.error('the scan was not queued', error);
      writeJson(key, scan);
    }
  };

/** Queues the scan whose form was open when the app last ended, if any. */
export const queueInterruptedScan = (): AppThunk => (dispatch, getState) => {
  const key = openScanKey(getState());
  const scan = readJson<OpenScan>(key);
  if (scan?.badge && !isLeadFormOpen(getState())) dispatch(queueScan(key, scan));
};

/** Turns a badge into a lead; the form only adds values. Reads are ignored while a lead form is open. */
export const showScanForm =
  (badge: string, exhibitorId: string | undefined): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (isLeadFormOpen(getState())) return;
    dispatch(queueInterruptedScan());
    const key = openScanKey(getState());
    writeJson(key, { badge, exhibitorId } satisfies OpenScan);
    const values = await dispatch(showLeadForm(exhibitorId));
    await dispatch(queueScan(key, { badge, exhibitorId, values }));
  };

export const editLead =
  (lead: ExhibitorScan): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (isLeadFormOpen(getState())) return;
    const { id, exhibitorId } = lead;
    const values = await dispatch(showLeadForm(exhibitorId, lead));
    if (!values) return;
    try {
      const { data } = requireUser(getState);
      data.userleads.upsert({ ...values, id });
      notifyUserDataChanged(dispatch);
      await dispatch(exhibitorScansActions.updateExhibitorLeadMetadata(exhibitorId ?? null, id, values));
      // Saved, or an edit after an offline restart would send the old values again.
      await data.save();
    } catch (error) {
      logger.error('the lead was not updated', error);
    }
  };
