/*
 * Folds the queued actions over the stored collections: a replay function takes a list of records
 * and one action, and hands back the same list when the action does not concern it. The entry
 * point at the end reads the queue, replays onto the user's repository first, and then awaits the
 * messages, survey answers and dismissals in turn, because their databases have to be opened. The
 * steps report whether they changed something, and the state is notified once at the end if one
 * did. Messages, survey answers, feedback and contact requests that are already stored are
 * skipped, so replaying them again adds no duplicates.
 */
import { replayOnMeetings, replayOnMessages } from '#app/data/queue/actions/meetingAnswers.ts';
import { notifyUserDataChanged } from '#app/data/queue/queueAction.ts';
import type { AppQueueMessage, QueuedMessage, QueueMessageType } from '#app/data/queue/queueMessages.ts';
import { getRefused, getUnsent } from '#app/data/queue/unsentActions.ts';
import { getDiscussionMessages, setLastMessage } from '#app/data/storage/discussionMessagesDb.ts';
import { getNotifications, unread } from '#app/data/storage/notificationsDb.ts';
import { storeFeedback } from '#app/data/storage/storeFeedback.ts';
import { getSurveys } from '#app/data/storage/surveyAnswersDb.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { Collection, UserRepository } from '#app/types/database.ts';
import type { ContactRequest, DiscussionMessage, FavoriteEntity } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { replayProfileChange } from './fetchCurrentUser.ts';
import { replayLeadNotes } from './syncLeads.ts';
import {
  replayContactAnswer,
  replayDismissal,
  replayFavorite,
  replayRegistration,
} from './userCollectionSyncs.ts';
import { replaceAll } from './userSyncEngine.ts';

/**
 * Applies the user's unsent actions to their local data again. Each tab saves its whole databases over those of the
 * others, so what is stored may lack what was done in another tab.
 */

type Payload<T extends QueueMessageType> = AppQueueMessage<T>['payload'];

/**
 * Keeps the queue's order. TypeScript does not narrow the payload from a comparison with a generic
 * type, hence the cast; the empty array makes `flatMap` drop actions of other types.
 */
const payloadsOf = <T extends QueueMessageType>(actions: AppQueueMessage[], type: T) =>
  actions.flatMap((action) => (action.type === type ? (action.payload as Payload<T>) : []));

/** Returns whether anything changed. */
function replayOn<T>(
  collection: Collection<T>,
  actions: AppQueueMessage[],
  replay: (records: T[], action: AppQueueMessage) => T[],
): boolean {
  const stored = [...collection.data];
  const replayed = actions.reduce(replay, stored);
  // An unchanged reference means that no action concerned this collection, so it is not rewritten.
  // A replay that builds a new list leaves the decision to the result of `replaceAll`.
  return replayed !== stored && replaceAll(collection, replayed);
}

const replayLike =
  (kind: string, personId: string) =>
  (likes: FavoriteEntity[], { type, payload }: AppQueueMessage): FavoriteEntity[] => {
    if (type !== 'addtofavorites' && type !== 'removefromfavorites') return likes;
    const { entityId, entityKind } = payload;
    if (entityKind !== kind) return likes;
    // The old like is taken out for both action types, so liking twice leaves one entry. With
    // likes for 7 and 9, adding 7 gives 9, 7 and removing 7 gives 9.
    const others = likes.filter((like) => !sameId(like.entityId, entityId));
    return type === 'addtofavorites' ? [...others, { entityId, entityKind, personId }] : others;
  };

/** A request that the server has refused for now stays hidden until it succeeds. */
const replayContactRequest =
  (personId: string) =>
  (requests: ContactRequest[], { type, payload, retry }: AppQueueMessage): ContactRequest[] => {
    if (type !== 'addcontactrequest' || retry) return requests;
    const { targetPersonId, message: text, date, tempId } = payload;
    // One request per person: a stored one wins over the queued one, and of two queued for the
    // same person only the first is added, since the second already sees it in the list.
    if (requests.some((request) => sameId(request.targetPersonId, targetPersonId))) return requests;
    const people = {
      targetPersonId,
      targetPerson: { id: targetPersonId },
      personId,
      person: { id: personId },
    };
    const marks = { $tempId: tempId, $transient: date };
    return [...requests, { ...people, ...marks, creationDate: date, status: 'Requested', text }];
  };

/** Returns whether anything changed. */
export function restoreRecords(data: UserRepository, actions: AppQueueMessage[]): boolean {
  const { userId } = data;
  // The array runs every replay before the results are examined. Chaining the calls with `||`
  // would skip the remaining collections after the first change.
  const changes = [
    replayOn(data.userDetail, actions, (details, action) =>
      details.map((detail) => replayProfileChange(detail, action)),
    ),
    replayOn(data.registeredSessions, actions, replayRegistration(userId)),
    replayOn(data.favoriteExhibitors, actions, replayFavorite),
    replayOn(data.favoriteEventMessages, actions, replayLike('EventMessage', userId)),
    replayOn(data.favoriteSessionMessages, actions, replayLike('SessionMessage', userId)),
    replayOn(data.receivedContactRequests, actions, replayContactAnswer),
    replayOn(data.sendedContactRequests, actions, replayContactRequest(userId)),
    replayOn(data.meetings, actions, replayOnMeetings),
    replayOn(data.userleads, actions, replayLeadNotes),
  ];
  for (const { feedback } of payloadsOf(actions, 'sendmeetingfeedback')) {
    // Feedback that is already stored for this `meetingPersonId` is kept, even if the queued one
    // differs.
    const stored = data.meetingfeedbacks.findOne({ meetingPersonId: feedback.meetingPersonId });
    if (!stored) storeFeedback(data.meetingfeedbacks, feedback);
    changes.push(!stored);
  }
  return changes.includes(true);
}

/** A message that the platform has refused stays in its discussion, so that its text can be taken back. */
const refusedMessages = ({ eventId }: UserRepository) =>
  (getRefused() as (QueuedMessage & AppQueueMessage)[]).filter(
    ({ type, payload }) => type === 'senddiscussionthreadmessage' && sameId(payload.eventId, eventId),
  );

async function restoreMessages(data: UserRepository, unsentActions: AppQueueMessage[]): Promise<boolean> {
  const actions = [...unsentActions, ...refusedMessages(data)];
  const sent = payloadsOf(actions, 'senddiscussionthreadmessage');
  // Actions that refer to an existing message also name a thread to open, even if no new message
  // is waiting in it.
  const answered = actions.flatMap(({ payload }) =>
    payload && 'messageId' in payload && payload.threadId ? payload.threadId : [],
  );
  let hasChanged = false;
  // The set opens each thread once, however many actions concern it.
  for (const threadId of new Set([...sent.map((message) => message.threadId), ...answered])) {
    const thread = await getDiscussionMessages(data.userId, data.eventId, threadId);
    // One may have been sent while the database opened.
    const waiting = new Set([...(await getUnsent(data.eventId)), ...refusedMessages(data)]);
    // `has` compares by reference, so an action counts only while the queue still returns that
    // very object. Actions queued after the first read are not picked up here.
    const unsent = actions.filter((action) => waiting.has(action));
    let isDifferent = replayOn(thread.messages, unsent, replayOnMessages);
    for (const { tempId, text, date, fields, ...message } of payloadsOf(
      unsent,
      'senddiscussionthreadmessage',
    )) {
      // `unsent` covers all threads, so messages of the others are passed over. A message stored
      // under its temporary id is already there and must not be inserted twice.
      if (message.threadId !== threadId || thread.messages.findOne({ id: tempId })) continue;
      const restored: DiscussionMessage = {
        id: tempId,
        $transient: date,
        $tempId: tempId,
        discussionThreadId: threadId,
        person: { id: data.userId },
        userMessageDate: date,
        messageDate: date,
        text,
        extendedFields: fields,
      };
      thread.messages.insert(restored);
      setLastMessage(data, threadId, restored, false);
      isDifferent = true;
    }
    // Each thread is saved before the next one is opened, and only if something in it differs.
    if (isDifferent) await thread.save();
    hasChanged ||= isDifferent;
  }
  return hasChanged;
}

async function restoreSurveyAnswers(data: UserRepository, actions: AppQueueMessage[]): Promise<boolean> {
  const sent = payloadsOf(actions, 'surveyanswer');
  // Returns before the survey database is opened when there is nothing to restore.
  if (sent.length === 0) return false;
  const { surveyanswers, save } = await getSurveys(data.eventId, data.userId);
  let hasChanged = false;
  for (const { surveyId, relatedToKind, relatedTo, answer, answerDate } of sent) {
    // A null scope becomes undefined, so the lookup and the inserted record use the same form.
    const identity = {
      surveyid: surveyId,
      scope: relatedToKind ?? undefined,
      scopeid: relatedTo ?? undefined,
    };
    // A stored answer for the same survey and scope wins over the queued one.
    if (surveyanswers.findOne(identity)) continue;
    // A copy, because the answer is completed when it is sent.
    surveyanswers.insert({ ...identity, survey: { ...answer }, date: answerDate });
    hasChanged = true;
  }
  if (hasChanged) await save();
  return hasChanged;
}

async function restoreDismissals(data: UserRepository, actions: AppQueueMessage[]): Promise<boolean> {
  if (payloadsOf(actions, 'dismissnotification').length === 0) return false;
  const notificationsDb = await getNotifications(data.eventId, data.userId);
  const hasChanged = replayOn(notificationsDb.notifications, actions, replayDismissal);
  // Recounted from the list just replayed, even if the replay changed nothing, because the
  // repository's own count may date from before.
  data.unreadNotifications = unread(notificationsDb);
  return hasChanged;
}

export async function restoreUnsent(dispatch: AppDispatch, getState: GetState): Promise<void> {
  const user = getState().user.currentUser;
  if (!user) return;
  const { data, detail } = user;
  const actions = await getUnsent(data.eventId);
  // Refused messages are reason enough to go on with an empty queue, since `restoreMessages` adds
  // them to the actions itself.
  if (actions.length === 0 && refusedMessages(data).length === 0) return;
  let hasChanged = restoreRecords(data, actions);
  // The store's record may be a copy of the stored one.
  Object.assign(detail, actions.reduce(replayProfileChange, detail));
  // The restore is awaited before the flag is set, so a change found earlier never skips a later
  // step.
  for (const restore of [restoreMessages, restoreSurveyAnswers, restoreDismissals]) {
    if (await restore(data, actions)) hasChanged = true;
  }
  if (hasChanged) notifyUserDataChanged(dispatch);
}
