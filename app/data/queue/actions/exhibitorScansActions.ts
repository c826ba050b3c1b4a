/*
 * Queues badge scans, changes to scanned leads and changes to an exhibitor's lead form, and
 * defines how each is sent. A scan goes out as it was recorded. The two kinds of change carry
 * `earlier`, the values that the editor started from, so that their handlers can read the server's
 * current state first and merge into it. Of the three actions, only the form change writes to the
 * local data.
 */
import { latestChange } from '#app/data/changeDates.ts';
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { scanApi } from '#app/data/endpoints/scanApi.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { changedLeadForm, findLeadForm, questionsOf, readLeadForm } from '#app/helpers/records/leadForm.ts';
import { valuesOf } from '#app/helpers/records/mergeChanges.ts';
import { textSeparators } from '#app/helpers/records/mergeTexts.ts';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import type { EntityTemplate, OpenRecord } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { correlationIds } from '../correlationIds.ts';
import { mergeLate, readFirst } from '../lateMessages.ts';
import { currentEventId, queueAction } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

/** Nothing is written locally: views read pending scans from the queue. */
export async function sendScan(
  _dispatch: AppDispatch,
  getState: GetState,
  exhibitorId: string | null,
  badgeId: string,
  data?: OpenRecord | null,
): Promise<AppQueueMessage<'exhibitorscan'>> {
  // Taken when the action runs and not when the queue sends, so a scan that waits in the queue
  // keeps the time at which it was made.
  const scanDate = new Date().toISOString();
  return {
    type: 'exhibitorscan',
    payload: { eventId: currentEventId(getState), exhibitorId, badgeId, data, scanDate },
    correlationid: correlationIds.scan(exhibitorId, badgeId),
  };
}

/**
 * Collects what the handler needs for a later merge. The text separators and the question keys
 * come from the lead form as this device knows it now, since the handler doesn't read the form.
 * Without event data the form is looked up in an empty list.
 */
export async function sendLeadMetadataUpdate(
  _dispatch: AppDispatch,
  getState: GetState,
  exhibitorId: string | null,
  scanId: string,
  data?: OpenRecord | null,
  earlier?: OpenRecord,
): Promise<AppQueueMessage<'updatescanmetadata'>> {
  const scanDate = new Date().toISOString();
  // Needed just for `about`, which stays undefined if this device doesn't have the lead.
  const person = getState().user.currentUser?.data.userleads.findOne({ id: scanId })?.person;
  const form = readLeadForm(findLeadForm(getState().event.data?.fieldtemplates.data ?? [], exhibitorId));
  const texts = textSeparators(form.fields);
  const questions = questionsOf(form).map(({ key }) => key);
  const change = { data, earlier, texts, questions };
  return {
    type: 'updatescanmetadata',
    payload: { eventId: currentEventId(getState), exhibitorId, scanId, ...change, scanDate },
    correlationid: correlationIds.lead(exhibitorId, scanId),
    about: person ? nameOrMail(person) : undefined,
  };
}

/** Changes the lead form of an exhibitor. `earlier` is the form that its editor had read. */
export async function setExhibitorScanTemplate(
  _dispatch: AppDispatch,
  getState: GetState,
  eventId: string,
  exhibitorId: string,
  template: EntityTemplate,
  earlier?: EntityTemplate,
): Promise<AppQueueMessage<'sendexhibitorscantemplate'>> {
  const eventData = getState().event.data;
  if (eventData) {
    const entityName = `ExhibitorScan-${exhibitorId}`;
    // The edit is applied to the form stored now, which may have changed since the editor read
    // `earlier`.
    const current = eventData.fieldtemplates.findOne({ entityName })?.template;
    const changed = changedLeadForm({ template, earlier }, current);
    eventData.fieldtemplates.upsert({ entityName, template: changed });
    // Not awaited: the message is returned at once, and a failed save is logged without stopping
    // it.
    eventData.save().catch((error) => getLogger('Data').error('lead form not saved', error));
  }
  // Carries the editor's `template` and `earlier` instead of the local result `changed`, so that
  // the handler can work out the change again from the server's form.
  return {
    type: 'sendexhibitorscantemplate',
    payload: { eventid: eventId, exhibitorid: exhibitorId, template, earlier },
    correlationid: correlationIds.leadForm(exhibitorId),
  };
}

const sendOwnScan = (dispatch: AppDispatch, getState: GetState, badgeId: string, data?: OpenRecord | null) =>
  sendScan(dispatch, getState, null, badgeId, data);

const updateOwnLead = (
  dispatch: AppDispatch,
  getState: GetState,
  scanId: string,
  data?: OpenRecord | null,
  earlier?: OpenRecord,
) => sendLeadMetadataUpdate(dispatch, getState, null, scanId, data, earlier);

/**
 * The names cross here: the function `sendScan` is exposed as `sendExhibitorScan`, while the
 * action `sendScan` is the variant for the user's own scans, with a null `exhibitorId`. The two
 * lead updates are paired in the same way.
 */
export const exhibitorScansActions = {
  sendExhibitorScan: queueAction(sendScan, ['sendExhibitorScan', 'add']),
  sendScan: queueAction(sendOwnScan, ['sendScan', 'add']),
  updateExhibitorLeadMetadata: queueAction(sendLeadMetadataUpdate, ['updateLeadMetadata', 'add']),
  updateLeadMetadata: queueAction(updateOwnLead, ['updateLeadMetadata', 'add']),
  setExhibitorScanTemplate: queueAction(setExhibitorScanTemplate, ['setExhibitorScanTemplate', 'add']),
};

export const handlers = queueHandlers({
  exhibitorscan: {
    send: (rm, { exhibitorId, badgeId, data, scanDate }) =>
      scanApi.addScan(rm, exhibitorId, badgeId, data, scanDate),
    flags: ['syncLeads'],
  },
  updatescanmetadata: {
    send: readFirst(
      async (rm, { exhibitorId, scanId, earlier }, { data: local }) => {
        // Without `earlier` no merge base exists, so the request is saved and `lead` is undefined
        // in the second step.
        if (!earlier) return undefined;
        // Asks only for what has changed since this device has received the lead, and thus for the lead itself.
        const received = local?.userleads.findOne({ id: scanId });
        const leads = await scanApi.myleads(rm, exhibitorId, latestChange([received], 'instant'));
        return leads.find(({ id }) => sameId(id, scanId));
      },
      async (rm, { exhibitorId, scanId, data, earlier, texts, questions = [] }, lead, context) => {
        const changed = data ?? {};
        const stored = lead && valuesOf(changed, lead);
        const merged = await mergeLate({ changed, earlier, texts }, stored, context);
        // Falls back to the local lead when the first step found none, for instance because
        // nothing has changed on the server.
        const known: OpenRecord = lead ?? context.data?.userleads.findOne({ id: scanId }) ?? {};
        const answers = Object.fromEntries(questions.map((key) => [key, known[key]]));
        // Sends an entry for each question of the form, not just for the changed ones. With the
        // questions a and b, a known lead of a = 1 and b = 2, and a merged change of b = 3, the
        // request holds a = 1 and b = 3. `merged` has to come last, or the old answers would
        // replace the new ones.
        return scanApi.updateScan(rm, exhibitorId, scanId, { ...answers, ...merged });
      },
    ),
    flags: ['syncLeads'],
  },
  sendexhibitorscantemplate: {
    send: readFirst(
      (rm, { exhibitorid }) => partnerFrontApi.getExhibitorScanTemplate(rm, exhibitorid),
      (rm, { exhibitorid, ...change }, latest) => {
        // The same calculation as in the local write, now based on the server's form.
        const template = changedLeadForm(change, latest?.template);
        return partnerFrontApi.setExhibitorScanTemplate(rm, exhibitorid, template);
      },
    ),
  },
});
