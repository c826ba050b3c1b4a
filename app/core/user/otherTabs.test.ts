import { expect, test, vi } from 'vitest';
import type { AppStore } from '#app/types/state.ts';
import { reloadOnAccountChange, setOwnSubject } from './otherTabs.ts';

const accountOf = (sub: string) => ({ scopes: ['openid'], profile: { sub } });

test.each([
  ['another user signs in', 'user:x', '{}', accountOf('bo'), true],
  ['the token is renewed', 'user:x', '{}', accountOf('ada'), false],
  ['a sign-out begins', 'user:x', null, null, false],
  ['a sign-out ends', 'E1-currentuser', null, null, true],
])('a tab that is still checking its user hears that %s', async (_case, key, newValue, account, reloads) => {
  const addEventListener = vi.fn();
  const reload = vi.fn();
  vi.stubGlobal('window', { addEventListener, location: { reload } });
  vi.stubGlobal('navigator', { onLine: true });
  const requestManagers = { oidcmgr: { localUser: async () => account } };
  const getState = () => ({ event: { requestManagers }, user: { checked: false } });
  const dispatch = (action: () => void) => action();
  reloadOnAccountChange({ dispatch, getState } as unknown as AppStore);
  setOwnSubject('ada');

  await addEventListener.mock.lastCall?.[1]({ key, newValue });
  expect(reload.mock.calls.length > 0).toBe(reloads);
});
