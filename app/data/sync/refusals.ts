/*
 * Handles the verdicts that come back for queued actions. `followVerdicts` splits them: it tells
 * the user about the refusals, applies accepted actions to the records of the open event again,
 * and passes the refused messages to `restoreRefused`. The `refusedActions` table decides, by
 * message type, which text is shown, which collections are fetched again and what else has to be
 * taken back. Both halves read that table through `actionOf`, so telling and restoring follow the
 * same entry. The helpers share a `Context` that is built once the request manager for the event
 * is there.
 */
import '#app/data/queue/texts/register.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { dataPort } from '#app/data/dataPort.ts';
import { discussionThreadApi } from '#app/data/endpoints/discussionThreadApi.ts';
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { isRejection } from '#app/data/queue/actionQueue.ts';
import { notifyUserDataChanged } from '#app/data/queue/queueAction.ts';
import { Overruled, Refusal } from '#app/data/queue/queueHandlers.ts';
import {
  type ActionQueueMessage,
  type AppQueueMessage,
  eventIdOf,
  type QueueMessageType,
  type QueuePayloads,
  type Verdict,
} from '#app/data/queue/queueMessages.ts';
import { appendMessages } from '#app/data/storage/discussionMessagesDb.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { withScopes } from '#app/helpers/records/leadForm.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, AppState, GetState } from '#app/types/state.ts';
import { stampSync } from './lastSyncs.ts';
import { restoreRecords } from './restoreUnsent.ts';
import { syncLeads } from './syncLeads.ts';
import { syncUserDetail } from './syncUserDetail.ts';
import { syncUserMeeting } from './syncUserMeeting.ts';
import { syncUserContactRecommandations } from './syncUserRecommandations.ts';
import {
  syncFavoriteExhibitors,
  syncUserNotifications,
  syncUserReceivedContactRequests,
  syncUserSendedContactRequests,
  syncUserSessions,
} from './userCollectionSyncs.ts';
import type { UserCollectionSync } from './userSyncEngine.ts';

/**
 * What follows when the platform refuses a queued action: the user is told once, and the device shows again what holds
 * on the platform. What the user has written stays in the queue, where its screens find it (`useRefused`).
 */

interface Context {
  rm: RequestManagers;
  /**
   * The repository that `restoreRefused` picked at its start. It stays the same during the
   * requests, whereas `getState` returns whatever is current when it is called.
   */
  data: UserRepository;
  dispatch: AppDispatch;
  getState: GetState;
}

/**
 * The syncs of a whole batch are merged and each runs once, but `restore` runs for each refused
 * message with its own payload. Three refused session registrations therefore cause one
 * `syncUserSessions`, while three refused likes cause three calls of `restore`.
 */
interface RefusalOf<Payload> {
  /** Says what has not happened. Null for what the app does on its own. */
  textKey: string | null;
  /** Bring back the collections in which the action is already shown as done. They are forced. */
  syncs: readonly UserCollectionSync[];
  /** Takes back what those syncs do not cover. */
  restore?(payload: Payload, context: Context): unknown;
}

/** A request or invitation is marked as answered in its discussion. */
async function restoreThread({ threadId }: { threadId: string }, { rm, data }: Context): Promise<void> {
  // Without a thread there is no discussion to fetch, and the meeting sync listed beside this step
  // still runs.
  if (!threadId) return;
  await appendMessages(data, threadId, await discussionThreadApi.threadmessages(rm, threadId), false);
}

/**
 * Shared by the consent, preference and profile actions, which all change the user's detail and
 * not a collection.
 */
async function restoreDetail(_payload: unknown, { rm, data, dispatch, getState }: Context): Promise<void> {
  await syncUserDetail(rm, data, dispatch, getState);
  // Read only after the sync, so that it is the detail as the sync left it. The user may also have
  // changed during the request, hence the comparison of ids below.
  const detail = getState().user.currentUser?.detail;
  // The sync keeps the fields that the platform does not have.
  if (detail?.id === data.userId) data.userDetail.replace({ ...detail });
}

async function restoreLeadForm(
  { exhibitorid, earlier }: QueuePayloads['sendexhibitorscantemplate'],
  { rm, getState }: Context,
): Promise<void> {
  // Taken before the request, so the form goes to the event that was open when the restore began,
  // even if another one opens meanwhile.
  const eventData = getState().event.data;
  const entityName = `ExhibitorScan-${exhibitorid}`;
  const response = await partnerFrontApi.getExhibitorScanTemplate(rm, exhibitorid);
  // The payload carries the form from before the refused change as `earlier`, which is passed in
  // along with the platform's answer.
  const template = withScopes(response?.template, { template: earlier });
  // The name is the key of the stored form: exhibitor 12 has `ExhibitorScan-12`. When no template
  // results, the stored form is removed, since leaving it would keep showing the refused one.
  if (template) eventData?.fieldtemplates.replace({ entityName, template });
  else eventData?.fieldtemplates.removeWhere((form) => form.entityName === entityName);
  await eventData?.save();
}

/**
 * Takes the opposite of the refused action and replays the same payload as that type. A refused
 * `addtofavorites` is thus undone as a `removefromfavorites`, with no sync of the favorites.
 */
const undoLike =
  (type: 'addtofavorites' | 'removefromfavorites') =>
  async (payload: QueuePayloads['addtofavorites'], { data, dispatch }: Context) => {
    restoreRecords(data, [{ type, payload }]);
    // For the count of likes.
    if (payload.entityKind === 'EventMessage') await dispatch(dataPort.get().syncEventMessages(true));
  };

/**
 * `isKnown` compares with this very object, so the entries for accepting a meeting must refer to
 * it and not to a copy. `decline` is a spread copy and therefore does not match.
 */
const accept = { textKey: 'refused.meeting.accept', syncs: [syncUserMeeting], restore: restoreThread };
const decline = { ...accept, textKey: 'refused.meeting.decline' };

/**
 * The mapped type demands an entry for each `QueueMessageType`, so a new type does not compile
 * until its refusal is decided here.
 */
const refusedActions: { [T in QueueMessageType]: RefusalOf<NonNullable<QueuePayloads[T]>> } = {
  addcontactrequest: { textKey: 'refused.contactrequest.add', syncs: [syncUserSendedContactRequests] },
  acceptcontactrequest: {
    textKey: 'refused.contactrequest.accept',
    syncs: [syncUserReceivedContactRequests],
  },
  declinecontactrequest: {
    textKey: 'refused.contactrequest.decline',
    syncs: [syncUserReceivedContactRequests],
  },

  registertosession: { textKey: 'refused.session.register', syncs: [syncUserSessions] },
  unregistertosession: { textKey: 'refused.session.unregister', syncs: [syncUserSessions] },

  addtofavoriteexhibitor: { textKey: 'refused.exhibitorfavorite.add', syncs: [syncFavoriteExhibitors] },
  removeexhibitorfromfavorites: {
    textKey: 'refused.exhibitorfavorite.remove',
    syncs: [syncFavoriteExhibitors],
  },
  addtofavorites: { textKey: 'refused.like.add', syncs: [], restore: undoLike('removefromfavorites') },
  removefromfavorites: { textKey: 'refused.like.remove', syncs: [], restore: undoLike('addtofavorites') },

  senddiscussionthreadmessage: { textKey: 'refused.message', syncs: [] },
  addmeetingrequest: { textKey: null, syncs: [] },
  acceptmeetingrequest: accept,
  acceptmeetinginvitation: accept,
  'meeting-acceptmeetingrequest': accept,
  declinemeetingrequest: decline,
  declinemeetinginvitation: decline,
  'meeting-declinemeetingrequest': decline,
  sendmeetingfeedback: { textKey: 'refused.meeting.feedback', syncs: [] },

  sendEventMessage: { textKey: 'refused.message', syncs: [] },
  sendSessionMessage: { textKey: 'refused.question', syncs: [] },
  surveyanswer: { textKey: 'refused.survey', syncs: [] },

  exhibitorscan: { textKey: 'refused.scan', syncs: [] },
  updatescanmetadata: { textKey: 'refused.scan.notes', syncs: [syncLeads] },
  sendexhibitorscantemplate: {
    textKey: 'refused.scan.form',
    syncs: [],
    restore: restoreLeadForm,
  },

  dismissnotification: { textKey: 'refused.notification.dismiss', syncs: [syncUserNotifications] },
  allownetworking: { textKey: 'refused.networking', syncs: [], restore: restoreDetail },
  networkingpreferences: { textKey: 'refused.networking.interests', syncs: [], restore: restoreDetail },
  notificationspreferences: { textKey: 'refused.notification.settings', syncs: [], restore: restoreDetail },
  userprofileinfos: { textKey: 'refused.profile', syncs: [], restore: restoreDetail },
  registerdevice: { textKey: null, syncs: [] },
  removefromrecommandations: {
    textKey: 'refused.recommendation',
    syncs: [syncUserContactRecommandations, syncUserSendedContactRequests],
  },
};

/**
 * The cast hides that a type unknown to this version yields undefined. The filter in
 * `restoreRefused` relies on that to drop such messages.
 */
const actionOf = ({ type }: AppQueueMessage) => refusedActions[type] as RefusalOf<unknown>;

/** The user knows what they have decided elsewhere, but not that a meeting which they have accepted is canceled. */
const isKnown = (message: ActionQueueMessage, error: unknown) =>
  error instanceof Overruled &&
  !(error.decision === 'Canceled' && actionOf(message as AppQueueMessage) === accept);

/** More would not be read before they close. */
const maxToasts = 3;

/** Says the same only once, as when a whole list of notifications could not be dismissed. */
function tell(refusals: readonly Verdict[], state: AppState): void {
  const { translate, translateBag } = getI18nResource(state);
  const toasts = new Map<string, [text: string, title: string]>();
  for (const { message, error } of refusals) {
    if (isKnown(message, error)) continue;
    // A `Refusal` brings its own text key, which takes precedence over the one in the table. A
    // null key keeps the refusal silent, though its records are still restored.
    const { textKey } = error instanceof Refusal ? error : actionOf(message as AppQueueMessage);
    if (!textKey) continue;
    // The hint about retrying is added only when the error is not a rejection by the platform.
    const text = [textKey, ...(isRejection(error) ? [] : ['refused.retry'])]
      .map((key) => translate(key))
      .join(' ');
    const title = translateBag(message.about);
    // Title and text together form the key: ten refusals with the same title and text give one
    // toast, while the same text under two titles gives two.
    toasts.set(title + text, [text, title]);
  }
  if (toasts.size <= maxToasts) {
    for (const [text, title] of toasts.values()) renderToast(text, 'error', title || undefined);
    return;
  }
  // Empty titles are dropped and repeated ones merged. Titles A, B, C, D and A become "A, B, C,
  // …", while exactly three are listed without the ellipsis.
  const titles = [...new Set([...toasts.values()].flatMap(([, title]) => title || []))];
  const names = [...titles.slice(0, maxToasts), ...(titles.length > maxToasts ? ['…'] : [])];
  renderToast(translate('refused.several'), 'error', names.join(', ') || undefined);
}

/** If the platform cannot be asked now, the next sync rebuilds the user's data. */
export async function restoreRefused(
  refused: readonly ActionQueueMessage[],
  dispatch: AppDispatch,
  getState: GetState,
): Promise<void> {
  const data = getState().user.currentUser?.data;
  // Another event's data is synced in full when it opens. Another tab may run a later version, which has more types.
  const messages = (refused as AppQueueMessage[]).filter(
    (message) => data && sameId(eventIdOf(message.payload), data.eventId) && actionOf(message),
  );
  if (!data || messages.length === 0) return;
  const rm = await dispatch(dataPort.get().getEventRequestManager(data.eventId));
  const logger = getLogger('Data');
  const configuration = getState().event.detail?.configuration;
  // Entries refer to the same sync functions, so the set removes repeats across messages.
  const syncs = new Set(messages.flatMap((message) => actionOf(message).syncs));
  // Waits for all of them even if some fail, so one failed request does not keep the other records
  // from being restored. The async wrapper also turns an error thrown directly by a `restore` into
  // a rejected result.
  const results = await Promise.allSettled([
    ...[...syncs].map((sync) => sync(rm, logger, configuration, data, true)),
    ...messages.map(async (message) =>
      actionOf(message).restore?.(message.payload, { rm, data, dispatch, getState }),
    ),
  ]);
  for (const result of results) {
    if (result.status === 'fulfilled') continue;
    logger.error('an action that the platform has refused still shows as done', result.reason);
    // Dates the last full sync to 1970, so that it counts as long past. The save below stores this
    // together with the restored records.
    stampSync(data, 'fullsync', new Date(0));
  }
  notifyUserDataChanged(dispatch);
  await data.save();
}

export async function followVerdicts(
  verdicts: readonly Verdict[],
  dispatch: AppDispatch,
  getState: GetState,
): Promise<void> {
  // A verdict without an error means that the action was accepted.
  const refusals = verdicts.filter(({ error }) => error);
  tell(refusals, getState());
  const data = getState().user.currentUser?.data;
  // Accepted actions of another event are left out, because `data` holds only the records of the
  // open one.
  const accepted = verdicts.flatMap(({ message, error }) =>
    error || !sameId(eventIdOf(message.payload), data?.eventId) ? [] : (message as AppQueueMessage),
  );
  // Screens are notified only if `restoreRecords` reports a change. This comes before the refusals
  // are restored, whose syncs wait for the network.
  if (data && restoreRecords(data, accepted)) notifyUserDataChanged(dispatch);
  await restoreRefused(
    refusals.map(({ message }) => message),
    dispatch,
    getState,
  );
}
