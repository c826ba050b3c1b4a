/*
 * Sets up a person at the level of the data layer, without the real store. A test usually calls
 * `useDevice` first, so that databases open on its map, then passes the managers from `requestsTo`
 * to `signInPerson`. That opens both databases, builds a plain state around them and replaces the
 * services behind `dataPort` with mocks. The returned `dispatch` and `getState` run thunks against
 * this state.
 */
import { vi } from 'vitest';
import { type DataPort, dataPort } from '#app/data/dataPort.ts';
import { EventRequestManager } from '#app/data/requests/requestManagers.ts';
import {
  getEventRepository,
  getUserRepository,
  setDefaultAdapter,
} from '#app/data/storage/localRepositories.ts';
import type { EventConfiguration, UserDetail } from '#app/types/records.ts';
import type { OidcHandle, RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import { memoryAdapter } from './memoryAdapter.ts';

/** A signed-in person with their databases, and the services around the data layer, for its tests. */

/** Keeps databases and the queue's lists in the given texts: a device that a test can restart. */
export function useDevice(files = new Map<string, string>()): Map<string, string> {
  setDefaultAdapter(() => memoryAdapter(files));
  // Databases and `localStorage` share one map, so a database name equal to a storage key would
  // overwrite its text. Passing the same map again keeps what was saved.
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => files.get(key) ?? null,
    setItem: (key: string, text: string) => void files.set(key, text),
    removeItem: (key: string) => void files.delete(key),
    key: (index: number) => [...files.keys()][index] ?? null,
    get length() {
      return files.size;
    },
  });
  return files;
}

/** Request managers for the platform at that URL, with a signed-in user's token. */
export function requestsTo(url: string, eventId: string, token: string): RequestManagers {
  const signIn: Partial<OidcHandle> = { getToken: async () => token, refreshToken: async () => null };
  const oidcmgr = signIn as OidcHandle;
  const manager = (base: string) => new EventRequestManager(eventId, url + base, oidcmgr);
  return {
    oidcmgr,
    apiv2: manager('/api/event'),
    apiFront: manager('/api/front'),
    oidcmgrInit: Promise.resolve(),
  };
}

/** Each person needs an event or an id of their own: small databases stay open under their names. */
export async function signInPerson(
  detail: UserDetail,
  requestManagers: RequestManagers,
  configuration: EventConfiguration = {},
) {
  const { eventId } = requestManagers.apiv2;
  const data = await getUserRepository(eventId, detail.id).ready;
  const eventData = await getEventRepository(eventId).ready;
  // Stores a copy, so that the record in the database and the `detail` in the state are separate
  // objects.
  data.userDetail.upsert({ ...detail });

  // Only these slices exist. The cast hides that, and code reading another slice gets undefined.
  const state = {
    appMetaData: {},
    i18n: { currentLanguageCode: 'en' },
    event: { eventid: eventId, detail: { id: eventId, configuration }, requestManagers, data: eventData },
    user: { currentUser: { detail, data, fullname: '', stamp: new Date() }, checked: true },
  } as unknown as AppState;
  const getState = () => state;
  const actions: string[] = [];
  // Thunks run at once and their result is returned. No reducer handles plain actions: `{ type:
  // 'X' }` adds "X" to `actions` and leaves the state as it is.
  const dispatch = ((action: unknown) => {
    if (typeof action === 'function') return action(dispatch, getState);
    actions.push((action as { type: string }).type);
    return action;
  }) as AppDispatch;

  const done = () => async () => undefined;
  const services = {
    getEventRequestManager: vi.fn(() => async () => requestManagers),
    setCurrentUser: vi.fn((changed: UserDetail) => () => {
      // Replaces the user object instead of changing it, so code that read `currentUser` earlier
      // still holds the old detail. Without a current user nothing happens.
      if (state.user.currentUser) state.user.currentUser = { ...state.user.currentUser, detail: changed };
    }),
    syncCurrentUser: vi.fn(done),
    syncCurrentUserLeads: vi.fn(done),
    syncCurrentUserMeetings: vi.fn(done),
    syncCurrentEvent: vi.fn(done),
    syncEventMessages: vi.fn(done),
    trackAction: vi.fn(() => () => {}),
    notifyRequireLogin: vi.fn(() => () => {}),
    notifyRequireRegistration: vi.fn(() => () => {}),
  };
  dataPort.set(services as Partial<DataPort> as DataPort);
  return { data, eventData, state, getState, dispatch, actions, services };
}
