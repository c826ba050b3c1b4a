/*
 * Reads people and changes the signed-in user's record, preferences, devices, favorites and
 * recommendations. Responses that contain people go through the `person` shape, directly or nested
 * in the recommendations, so they reach callers in the same form. Calls with a `fromDate` let
 * `changedSince` build the end of the URL. `me` is the call behind `fetchOwnRecord`, which turns a
 * missing user into an error.
 */
import { listOf, recordOf, withShape } from '#app/data/requests/declaredShapes.ts';
import { type FrontDataSourceOptions, getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import { person } from '#app/data/requests/recordShapes.ts';
import type { ContactRecommandation, NetworkingPreferences, Person, UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { changedSince, get, path, post, postRecord, postText } from './endpoints.ts';

export interface Recommandations {
  recommandedContacts?: ContactRecommandation[] | null;
}

/** The e-mail and push notifications that the user has opted in to. */
export interface NotificationPreferences {
  allowNotifications: boolean;
  notifyOnContactRequest: boolean;
  notifyOnMessage: boolean;
  allowMailAlerts: boolean;
  /**
   * When preferences are stored but lack this key, `notificationPreferencesOf` treats it as on,
   * like the field below, while the four above count as off. Stored `{ allowMailAlerts: true }`
   * thus gives false for `notifyOnMessage` and true here.
   */
  allowMailWhenInvitedHasAttended: boolean;
  allowMailWhenInvitedIsRegistered: boolean;
}

/**
 * Describes a list of contacts in which both `person` and `targetPerson` are people. The full and
 * the fast recommendations share it.
 */
const recommandations = recordOf([listOf(recordOf([person, 'person targetPerson'])), 'recommandedContacts']);

/** Endpoints for attendees and for the signed-in user's own record. */
export const personApi = {
  // The shape is set after the spread, so the caller's options cannot replace it.
  personDataSource: (rm: RequestManagers, options?: FrontDataSourceOptions) =>
    getFrontDataSource<Person>(rm.apiv2, 'person', { ...options, record: person }),

  me: (
    rm: RequestManagers,
    language: string,
    dateLanguage: string,
    expands?: readonly string[] | null,
    timeout?: number,
  ) => {
    const languages = path`currentLng=${language}&currentDateLng=${dateLanguage}`;
    // `['a', 'b']` gives `&expand=a&expand=b`. Null or undefined adds nothing, but an empty array
    // is truthy and still adds a bare `&expand=`. The names are not encoded here.
    const expanded = expands ? `&expand=${expands.join('&expand=')}` : '';
    // Zero counts as no timeout, and `get` then receives no options at all.
    const options = timeout ? { timeout } : undefined;
    // The result can be null, so a caller that needs a user must check for one, as
    // `fetchOwnRecord` does by looking at the id.
    return get<UserDetail | null>(rm, `person/front/me?${languages}${expanded}`, options).then(
      withShape(person),
    );
  },

  /** `detailsText` is the JSON of the changed fields. Returns the whole record. */
  saveDetails: (rm: RequestManagers, detailsText: string) =>
    postText<UserDetail | null>(rm, 'person/front/me/details', detailsText).then(withShape(person)),

  saveNetworkingPreferences: (rm: RequestManagers, prefs: NetworkingPreferences) =>
    postRecord<unknown>(rm, 'person/front/me/preferences', prefs),

  // The type requires all six flags, so a caller changes one by sending it with the current values
  // of the others.
  saveNotificationPreferences: (rm: RequestManagers, prefs: NotificationPreferences) =>
    postRecord<unknown>(rm, 'person/front/me/notification-preferences', prefs),

  allownetworking: (rm: RequestManagers, allowNetworking: boolean) =>
    postRecord<unknown>(rm, 'person/front/me/allownetworking', { allowNetworking }),

  contactrecommandations: (rm: RequestManagers, fromDate?: Date | null) =>
    get<Recommandations | null>(rm, `person/front/contactrecommandations${changedSince(fromDate)}`).then(
      withShape(recommandations),
    ),

  // Has the same result type as `contactrecommandations` but takes no date, so it cannot be
  // limited to recent changes.
  fastcontactrecommandations: (rm: RequestManagers) =>
    get<Recommandations | null>(rm, 'person/front/fastcontactrecommandations').then(
      withShape(recommandations),
    ),

  removeRecommandations: (rm: RequestManagers, personId: string) =>
    postRecord<unknown>(rm, 'person/front/me/networking-exclude', { personId }),

  // The expansions are fixed, so the person is requested together with their sessions and
  // exhibitor accounts.
  detail: (rm: RequestManagers, personId: string) =>
    get<Person>(rm, path`person/front/user/${personId}?expand=sessions&expand=exhibitorAccounts`).then(
      withShape(person),
    ),

  search: (rm: RequestManagers, text: string) =>
    get<Person[]>(rm, path`person/front/search?search=${text}`).then(withShape(person)),

  // The result is `unknown` and gets no shape, so the caller has to check what it receives.
  favorites: (rm: RequestManagers, fromDate?: Date | null) =>
    get<unknown>(rm, `person/front/favorite/me${changedSince(fromDate)}`),

  registerDevice: (
    rm: RequestManagers,
    deviceId: string,
    deviceType: string,
    notificationChannel: string,
    notificationChannelDate: Date | string,
  ) =>
    postRecord<unknown>(rm, 'person/front/me/device', {
      deviceId,
      deviceType,
      notificationChannel,
      notificationChannelDate,
    }),

  // Kind and id are separate path segments, in that order. Both are strings, so swapping them
  // compiles.
  addEntityToFavorite: (rm: RequestManagers, entityKind: string, entityId: string) =>
    post<unknown>(rm, path`person/front/favorite/add/${entityKind}/${entityId}`),

  removeEntityFromFavorite: (rm: RequestManagers, entityKind: string, entityId: string) =>
    post<unknown>(rm, path`person/front/favorite/remove/${entityKind}/${entityId}`),
};
