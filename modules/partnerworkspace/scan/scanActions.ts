import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { exhibitorScansActions } from '#app/data/queue/actions/exhibitorScansActions.ts';
import { notifyUserDataChanged, requireUser } from '#app/data/queue/queueAction.ts';
import { discardRefused, getRefusedOf, type RefusedAction, resend } from '#app/data/queue/refusedActions.ts';
import { addTombstone, readTombstones } from '#app/data/queue/tombstones.ts';
import { trimTexts } from '#app/forms/trimTexts.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { changedAnswers, findLeadForm, readLeadForm } from '#app/helpers/records/leadForm.ts';
import { changedFields } from '#app/helpers/records/mergeChanges.ts';
import { mergeTexts } from '#app/helpers/records/mergeTexts.ts';
import {
  readJson,
  removeKey,
  storageKeys,
  unsentKeyPrefix,
  writeJson,
} from '#app/helpers/storage/keyValueStorage.ts';
import { guid } from '#app/helpers/utils.ts';
import { withCrossTabLock } from '#app/signin/withCrossTabLock.ts';
import type { ExhibitorScan, OpenRecord } from '#app/types/records.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';
import { PartnerScanForm } from './PartnerScanForm.tsx';
import { isPendingLead } from './useLeads.ts';

/**
 * A scan is queued when its form closes. Until then it is kept in local storage with the answers typed so far,
 * because the system may end the app during the conversation with the visitor.
 */

interface OpenScan {
  badge: string;
  exhibitorId: string | undefined;
  values?: OpenRecord | undefined;
}

const logger = getLogger('Badge');

/** Each scan has a key of its own, since several tabs may scan. `unsentKeyPrefix` keeps it at sign-out. */
const openScanPrefix = ({ event, user }: AppState) =>
  `${unsentKeyPrefix}openscan-${event.eventid}-${user.currentUser?.detail.id}/`;

const isLeadFormOpen = ({ usermessage: { currentModal } }: AppState) =>
  Boolean(currentModal?.show && currentModal.component === PartnerScanForm);

interface LeadFormOptions {
  lead?: ExhibitorScan;
  values?: OpenRecord | undefined;
  onChange?(values: OpenRecord): void;
}

/** Resolves with the form's values, or with undefined if it was not validated. */
const showLeadForm =
  (
    exhibitorId: string | undefined,
    { lead, values, onChange }: LeadFormOptions,
  ): AppThunk<Promise<OpenRecord | undefined>> =>
  (dispatch, getState) => {
    const { event, i18n } = getState();
    const entityTemplate = readLeadForm(findLeadForm(event.data?.fieldtemplates.data ?? [], exhibitorId));
    const props = { scanvalue: { ...lead, ...values }, entityTemplate, event, i18n, lead, onChange };
    return dispatch(
      messageActions.showModal(PartnerScanForm, 'partnerscan.data.title', props, 'partnerscanmodal'),
    ).catch((error) => void logger.error('the lead form failed', error));
  };

/** Holds a scan from the opening of its form until it is queued. The lock ends with its tab. */
const withScanLock = (key: string, task: () => Promise<void>) => withCrossTabLock(`${key}/owner`, task);

const queueScan =
  (key: string, { badge, exhibitorId, values }: OpenScan): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // The session can end while the form is open. The scan then waits until its user is back.
    if (!key.startsWith(openScanPrefix(getState()))) return;
    try {
      const { sendExhibitorScan, sendScan } = exhibitorScansActions;
      await dispatch(exhibitorId ? sendExhibitorScan(exhibitorId, badge, values) : sendScan(badge, values));
      removeKey(key);
      await addTombstone(key);
    } catch (error) {
      logger.error('the scan was not queued', error);
    }
  };

/** Queues the scans whose form was open when their tab ended. One that another tab still shows is left to it. */
export const queueInterruptedScans = (): AppThunk => (dispatch, getState) => {
  const prefix = openScanPrefix(getState());
  for (const key of storageKeys().filter((name) => name.startsWith(prefix))) {
    withScanLock(key, async () => {
      const scan = (await readTombstones()).has(key) ? undefined : readJson<OpenScan>(key);
      if (scan?.badge) await dispatch(queueScan(key, scan));
    });
  }
};

/** Turns a badge into a lead; the form only adds values. Reads are ignored while a lead form is open. */
export const showScanForm =
  (badge: string, exhibitorId: string | undefined): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (isLeadFormOpen(getState())) return;
    dispatch(queueInterruptedScans());
    const key = openScanPrefix(getState()) + guid();
    writeJson(key, { badge, exhibitorId } satisfies OpenScan);
    let isOpen = true;
    /** A closing form stops its uploads and reports that, after its scan has been queued. */
    function onChange(values: OpenRecord) {
      if (isOpen) writeJson(key, { badge, exhibitorId, values: trimTexts(values) } satisfies OpenScan);
    }
    const form = dispatch(showLeadForm(exhibitorId, { onChange }));
    await withScanLock(key, async () => {
      const scan: OpenScan = { badge, exhibitorId, values: await form };
      isOpen = false;
      writeJson(key, scan);
      await dispatch(queueScan(key, scan));
    });
  };

/** Shows the notes of a scan that the platform has refused, and sends it again with what is changed. */
const correctScan =
  (refusal: RefusedAction<'exhibitorscan'>): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const { payload } = refusal;
    const values = await dispatch(
      showLeadForm(payload.exhibitorId ?? undefined, { values: payload.data ?? {} }),
    );
    if (values) await dispatch(resend({ ...refusal, payload: { ...payload, data: values } }));
  };

/** What the platform has refused, with what colleagues have noted since: saving replaces what the form has shown. */
function withLatest({ payload }: RefusedAction<'updatescanmetadata'>, lead: ExhibitorScan): OpenRecord {
  const { earlier, texts } = payload;
  const answers = changedAnswers(payload, lead);
  if (!earlier) return answers;
  return Object.fromEntries(
    Object.entries(answers).map(([key, value]) => {
      const separator = texts?.[key];
      return [key, separator ? mergeTexts(separator, earlier[key], value, lead[key]) : value];
    }),
  );
}

export const editLead =
  (lead: ExhibitorScan): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (isLeadFormOpen(getState())) return;
    if (isPendingLead(lead)) return lead.refusal && dispatch(correctScan(lead.refusal));
    const { id, exhibitorId } = lead;
    const refused = getRefusedOf('updatescanmetadata', getState().event.eventid).filter(
      ({ payload }) => payload.scanId === id,
    );
    const notes: OpenRecord = {};
    for (const refusal of refused) Object.assign(notes, withLatest(refusal, { ...lead, ...notes }));
    const answers = await dispatch(showLeadForm(exhibitorId, { lead, values: notes }));
    if (!answers) return;
    // Other devices edit the same leads, so only the changed answers are sent.
    const values = changedFields(answers, lead);
    // Read first, since the lead may be the stored record, which is about to change.
    const earlier = changedFields(lead, answers);
    try {
      const { data } = requireUser(getState);
      data.userleads.upsert({ ...values, id });
      notifyUserDataChanged(dispatch);
      await dispatch(
        exhibitorScansActions.updateExhibitorLeadMetadata(exhibitorId ?? null, id, values, earlier),
      );
      await discardRefused(refused);
      // Saved, or an edit after an offline restart would send the old values again.
      await data.save();
    } catch (error) {
      logger.error('the lead was not updated', error);
    }
  };
