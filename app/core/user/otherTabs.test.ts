// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import type { AppStore } from '#app/types/state.ts';
import { followAccountChanges, setOwnSubject } from './otherTabs.ts';

const accountOf = (sub: string) => ({ scopes: ['openid'], profile: { sub } });

// Columns: the case, the event type, the event, the account stored by then, and whether the tab
// must reload. The tab belongs to `ada`, so a renewed token, which stores `ada` again, changes
// nothing.
test.each([
  ['another user signs in', 'storage', { key: 'user:x', newValue: '{}' }, accountOf('bo'), true],
  ['the token is renewed', 'storage', { key: 'user:x', newValue: '{}' }, accountOf('ada'), false],
  ['a sign-out begins', 'storage', { key: 'user:x', newValue: null }, null, false],
  ['a sign-out ends', 'storage', { key: 'E1-currentuser', newValue: null }, null, true],
  ['its user signed out while it was frozen', 'pageshow', { persisted: true }, null, true],
  ['it shows for the first time', 'pageshow', { persisted: false }, null, false],
])('a tab that is still checking its user hears that %s', async (_case, type, event, account, reloads) => {
  const addEventListener = vi.fn();
  const reload = vi.fn();
  vi.stubGlobal('window', { addEventListener, location: { reload } });
  // Online, `reloadLeftPage` reloads directly. Offline it would dispatch the splash, which the
  // `dispatch` below can't do, as it calls a thunk without arguments.
  vi.stubGlobal('navigator', { onLine: true });
  const requestManagers = { oidcmgr: { localUser: async () => account } };
  const getState = () => ({ event: { eventid: 'E1', requestManagers }, user: { checked: false } });
  const dispatch = (action: () => void) => action();
  followAccountChanges({ dispatch, getState } as unknown as AppStore, vi.fn());
  setOwnSubject('ada');
  // The tab has saved it just after the sign-out.
  localStorage.setItem('prod-E1-ada.json', '{}');

  // The recorded calls are pairs of type and handler, so this picks the handler by type. Awaiting
  // it waits for the whole check.
  await Object.fromEntries(addEventListener.mock.calls)[type](event);
  expect(reload.mock.calls.length > 0).toBe(reloads);
  // A reload without an account also forgets the user of `E1`, which removes the late save. When
  // `bo` has signed in, it stays.
  expect(localStorage.length).toBe(reloads && !account ? 0 : 1);
});

test.each([
  ['what they have typed stays, and they are signed in', true],
  ['an untouched page reloads', false],
])('a visitor signs in from another tab: %s', async (_case, hasTyped) => {
  const reload = vi.fn();
  const tab = Object.assign(new EventTarget(), { location: { reload } });
  // Cancelling `beforeunload` is what marks the page as holding typed text.
  tab.addEventListener('beforeunload', (event) => hasTyped && event.preventDefault());
  vi.stubGlobal('window', tab);
  const requestManagers = { oidcmgr: { localUser: async () => accountOf('ada') } };
  const store = {
    dispatch: (action: () => void) => action(),
    getState: () => ({ event: { requestManagers }, user: {} }),
  };
  const checkUser = vi.fn(async () => {});
  followAccountChanges(store as unknown as AppStore, checkUser);
  setOwnSubject(undefined);

  // Both keys start with `user:`, so two checks overlap. The first sets the own subject before it
  // awaits `checkUser`, so the second finds no change and `checkUser` runs once.
  for (const key of ['user:x', 'user:x:tokens'])
    tab.dispatchEvent(Object.assign(new Event('storage'), { key, newValue: '{}' }));
  await expect.poll(() => checkUser.mock.calls.length + reload.mock.calls.length).toBeGreaterThan(0);
  expect(checkUser).toHaveBeenCalledTimes(hasTyped ? 1 : 0);
  expect(reload.mock.calls.length > 0).toBe(!hasTyped);
});
