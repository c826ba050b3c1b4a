/*
 * Changes the signed-in user's own settings and profile, registers devices and removes recommended
 * contacts. Apart from the device registration, the actions update the local data first, then
 * return a message. Settings and profile messages carry the earlier values, with which their
 * handlers compare the server's record before they save. Thus a message that has waited in the
 * queue doesn't blindly replace a newer change.
 */
import { isDatedLocally } from '#app/data/changeDates.ts';
import { fetchOwnRecord, notificationPreferencesOf } from '#app/data/endpoints/ownRecord.ts';
import { type NotificationPreferences, personApi } from '#app/data/endpoints/personApi.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { changedFields, isSameValue, valuesOf } from '#app/helpers/records/mergeChanges.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import type { NetworkingPreferences, OpenRecord, UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { contactOrder, correlationIds } from '../correlationIds.ts';
import { heldBefore, mergeLate, readFirst, unlessOverruled } from '../lateMessages.ts';
import { currentEventId, notifyUserDataChanged, requireUser } from '../queueAction.ts';
import { queueHandlers, type Send, type SendContext } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';
import { changedSettings, type SettingsChange, settingsChange } from '../settingsChange.ts';

/** Updates the signed-in user's record in both the store and their database. */
async function changeDetail(dispatch: AppDispatch, getState: GetState, fields: Partial<UserDetail>) {
  // The store's record and the database's record are both changed in place, so callers must read
  // any earlier value before they call this.
  const { detail, data } = requireUser(getState);
  Object.assign(detail, fields);
  const stored = data.userDetail.data[0];
  if (stored) data.userDetail.update(Object.assign(stored, fields));
  notifyUserDataChanged(dispatch);
  // Without a stored record just the store changes, and there is nothing to save.
  if (stored) await data.save();
}

export async function allowNetworking(
  dispatch: AppDispatch,
  getState: GetState,
  isAllowed: boolean,
): Promise<AppQueueMessage<'allownetworking'>> {
  const { eventId, detail } = requireUser(getState);
  // Has to be read before `changeDetail`, which overwrites this very field.
  const earlier = heldBefore(detail.allowNetworking ?? null, isAllowed);
  await changeDetail(dispatch, getState, { allowNetworking: isAllowed });
  return {
    type: 'allownetworking',
    payload: { eventId, allowNetworking: isAllowed, earlier },
    correlationid: correlationIds.networking(eventId),
  };
}

/** `before` is what the screen had read, if that was a while ago. */
export async function networkingPreferences(
  dispatch: AppDispatch,
  getState: GetState,
  prefs: NetworkingPreferences,
  before?: NetworkingPreferences | null,
): Promise<AppQueueMessage<'networkingpreferences'>> {
  const { eventId, detail } = requireUser(getState);
  // Compares with what the user saw on the screen. Without `before`, the current preferences serve
  // as the base.
  const change = settingsChange(before ?? detail.preferences ?? {}, prefs);
  // Applies the change to the current preferences instead of storing `prefs` whole, since `before`
  // may be older than they are.
  await changeDetail(dispatch, getState, { preferences: changedSettings(change, detail.preferences) });
  return {
    type: 'networkingpreferences',
    payload: { eventId, ...change },
    correlationid: correlationIds.networkingPreferences(eventId),
  };
}

export async function notificationsPreferences(
  dispatch: AppDispatch,
  getState: GetState,
  allowMailAlerts: boolean,
  allowNotifications: boolean,
  notifyOnContactRequest: boolean,
  notifyOnMessage: boolean,
  allowMailWhenInvitedHasAttended: boolean,
  allowMailWhenInvitedIsRegistered: boolean,
  before?: NotificationPreferences,
): Promise<AppQueueMessage<'notificationspreferences'>> {
  const { eventId, detail } = requireUser(getState);
  const current = notificationPreferencesOf(detail);
  // The parameters are six booleans in another order than the fields here. The type checker can't
  // notice two swapped arguments, so compare callers with the parameter list.
  const prefs: NotificationPreferences = {
    allowNotifications,
    notifyOnContactRequest,
    notifyOnMessage,
    allowMailAlerts,
    allowMailWhenInvitedHasAttended,
    allowMailWhenInvitedIsRegistered,
  };
  // As with the networking preferences, the base is what the screen had read, while the result
  // below is laid over the current values.
  const change = settingsChange(before ?? current, prefs);
  await changeDetail(dispatch, getState, {
    notificationPreferences: { ...changedSettings(change, current) },
  });
  return {
    type: 'notificationspreferences',
    payload: { eventId, ...change },
    correlationid: correlationIds.notificationPreferences(eventId),
  };
}

export async function profileInfos(
  dispatch: AppDispatch,
  getState: GetState,
  personInfos: OpenRecord,
): Promise<AppQueueMessage<'userprofileinfos'>> {
  const { eventId, detail, data } = requireUser(getState);
  const stored = data.userDetail.data[0];
  // Read before the record is replaced. Covers the fields in `personInfos`, as the merge needs no
  // others.
  const earlier = valuesOf(personInfos, stored ?? detail);
  if (stored) {
    // Writes a copy and leaves the store's record unchanged, so that the next sync detects the difference and
    // calls `setCurrentUser`.
    data.userDetail.replace({ ...stored, ...personInfos });
    await data.save();
  }
  // Runs even without a stored record. The message is then returned all the same, with `earlier`
  // taken from the store.
  notifyUserDataChanged(dispatch);
  return {
    type: 'userprofileinfos',
    payload: { eventId, personInfos, earlier },
    correlationid: correlationIds.profile(eventId),
  };
}

export async function registerDevice(
  _dispatch: AppDispatch,
  getState: GetState,
  deviceId: string,
  deviceType: string,
  notificationChannel: string,
  notificationChannelDate: Date,
): Promise<AppQueueMessage<'registerdevice'>> {
  // Nothing is stored locally. The date is turned into an ISO string, so that the payload holds
  // plain text that survives being written as JSON.
  return {
    type: 'registerdevice',
    payload: {
      eventId: currentEventId(getState),
      deviceId,
      deviceType,
      notificationChannel,
      notificationChannelDate: notificationChannelDate.toISOString(),
    },
    correlationid: correlationIds.device(deviceId),
  };
}

export async function removeFromRecommandations(
  dispatch: AppDispatch,
  getState: GetState,
  targetUserId: string,
): Promise<AppQueueMessage<'removefromrecommandations'>> {
  const { eventId, detail, data } = requireUser(getState);
  // Looked up before the next line removes the recommendation, because the name for `about` is
  // found there.
  const person = data.contactRecommandations.findOne({ id: targetUserId })?.person;
  data.contactRecommandations.removeWhere(({ id }) => sameId(id, targetUserId));
  // Records the exclusion as a contact request from the user to the other person with the status
  // 'Exclude'.
  data.sendedContactRequests.replace({
    person: { id: detail.id },
    personId: detail.id,
    status: 'Exclude',
    targetPerson: { id: targetUserId },
    targetPersonId: targetUserId,
    creationDate: new Date().toISOString(),
    text: null,
  });
  await data.save();
  notifyUserDataChanged(dispatch);
  return {
    type: 'removefromrecommandations',
    payload: { eventId, targetUserId },
    ...contactOrder(eventId, targetUserId),
    about: person && fullName(person),
  };
}

/**
 * Fits the first step of `readFirst`, hence the unused `_change`. The language state comes from
 * the store at the time of sending.
 */
const readOwnRecord = (rm: RequestManagers, _change: unknown, { getState }: SendContext) =>
  fetchOwnRecord(rm, getState().i18n);

/** Lays the changed settings over those that the user's record has by now. */
const sendSettings = <T extends object>(
  settingsOf: (detail: UserDetail | undefined) => T,
  save: (rm: RequestManagers, settings: T) => Promise<unknown>,
): Send<SettingsChange<T>> =>
  readFirst(readOwnRecord, async (rm, { prefs, earlier }, latest, context) => {
    // Prefers the server's record and falls back to the local one. `settingsOf` must therefore
    // accept undefined, for when neither exists.
    const stored = settingsOf(latest ?? context.data?.userDetail.data[0]);
    // `texts` is empty, so no field is marked as a text with a separator. What is saved is the
    // merged result, not the bare `prefs`.
    return save(rm, await mergeLate({ changed: prefs, earlier, texts: {} }, stored, context));
  });

/** The fields that the user's own messages change, or that tell when the record has changed. */
const ownFields = /^(allowNetworking|preferences|notificationPreferences|validFrom|lastUpdate.*)$/;

/**
 * The record has one date for all its fields. If others have changed something else in it, such as at a check-in, that
 * date doesn't tell when the user has last answered.
 */
const hasOtherChanges = (latest: UserDetail, known: UserDetail | undefined): boolean =>
  Object.entries(changedFields(latest, known ?? latest)).some(
    ([key, value]) => !isSameValue(value, null) && !ownFields.test(key),
  );

/**
 * The settings and the profile go through a read before they are sent, though the profile skips it
 * without `earlier`. The device registration and the removed recommendation are sent directly.
 */
export const handlers = queueHandlers({
  allownetworking: {
    send: unlessOverruled(
      async (rm, change, context) => {
        // The returned record decides whether a newer answer overrules this one. When the user
        // switches networking off and the server's record also has, say, a new `firstName`,
        // `hasOtherChanges` is true and undefined is returned, so that the record's date can't
        // count against the user. A difference in `lastUpdateDate` alone doesn't do this, as
        // `ownFields` matches it. Without a local record, `latest` is compared with itself and
        // shows no change.
        const latest = await readOwnRecord(rm, change, context);
        // In doubt nobody becomes visible.
        if (!change.allowNetworking)
          return hasOtherChanges(latest, context.data?.userDetail.data[0]) ? undefined : latest;
        // Reached only when networking is switched on. Otherwise a locally dated record is cut
        // down to the answer and its date. The added Z matters because JavaScript reads a time
        // such as 10:00:00 without a zone as local time, and 10:00:00Z as UTC.
        if (!isDatedLocally(latest)) return latest;
        // `validFrom` is in UTC, without saying so. Without the id, it counts even if this device has set it.
        return { allowNetworking: latest.allowNetworking, validFrom: `${latest.validFrom}Z` };
      },
      ({ allowNetworking }) => allowNetworking,
      (rm, { allowNetworking: isAllowed }) => personApi.allownetworking(rm, isAllowed),
    ),
    flagsAlways: ['syncUser', 'syncUserRecommandations'],
  },
  networkingpreferences: {
    send: sendSettings((detail) => detail?.preferences ?? {}, personApi.saveNetworkingPreferences),
    flagsAlways: ['syncUser', 'syncUserRecommandations'],
  },
  notificationspreferences: {
    send: sendSettings(notificationPreferencesOf, personApi.saveNotificationPreferences),
  },
  userprofileinfos: {
    send: readFirst(
      async (rm, change, context) => change.earlier && readOwnRecord(rm, change, context),
      async (rm, { personInfos, earlier }, latest, context) => {
        // Undefined if the first step read nothing because `earlier` was missing. Otherwise it is
        // limited to the fields that this message changes, so the rest of the record stays out of
        // the merge.
        const stored = latest && valuesOf(personInfos, latest);
        const merged = await mergeLate({ changed: personInfos, earlier, texts: {} }, stored, context);
        // The endpoint function takes the fields as a JSON string, not as an object.
        return personApi.saveDetails(rm, JSON.stringify(merged));
      },
    ),
  },
  registerdevice: {
    // The payload's `eventId` isn't passed on, and the date is already a string.
    send: (rm, device) =>
      personApi.registerDevice(
        rm,
        device.deviceId,
        device.deviceType,
        device.notificationChannel,
        device.notificationChannelDate,
      ),
  },
  removefromrecommandations: {
    // Only the target's id is needed; the local 'Exclude' entry isn't sent.
    send: (rm, { targetUserId }) => personApi.removeRecommandations(rm, targetUserId),
  },
});
