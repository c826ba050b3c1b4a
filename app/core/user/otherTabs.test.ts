import { expect, test, vi } from 'vitest';
import type { AppStore } from '#app/types/state.ts';
import { reloadOnAccountChange, setOwnSubject } from './otherTabs.ts';

const accountOf = (sub: string) => ({ scopes: ['openid'], profile: { sub } });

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
  vi.stubGlobal('navigator', { onLine: true });
  const requestManagers = { oidcmgr: { localUser: async () => account } };
  const getState = () => ({ event: { requestManagers }, user: { checked: false } });
  const dispatch = (action: () => void) => action();
  reloadOnAccountChange({ dispatch, getState } as unknown as AppStore);
  setOwnSubject('ada');

  await Object.fromEntries(addEventListener.mock.calls)[type](event);
  expect(reload.mock.calls.length > 0).toBe(reloads);
});
