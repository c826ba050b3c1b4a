// @vitest-environment jsdom
import { expect, it, onTestFinished } from 'vitest';
import { fakeManagers, fakeSignIn, stubSignIn } from '#app/testing/fakeCore.ts';
import { openApp } from '#app/testing/renderInApp.tsx';
import { actions } from './eventService.ts';
import { rememberTinyUrl } from './eventTinyUrls.ts';

// Each row names the person at the current event, the person at the target event and whether the
// managers are handed out. `undefined` stands for nobody, so two visitors match, while `ada` and a
// visitor do not.
it.each([
  ['the same person is', 'ada', 'ada', true],
  ['another person is', 'ada', 'bo', false],
  ['nobody is', 'ada', undefined, false],
  ['a person is, if a visitor made it', undefined, 'bo', false],
  ['nobody is, if a visitor made it', undefined, undefined, true],
])('sends an action to another event where %s signed in', async (_case, here, there, isSent) => {
  const { store } = await openApp();
  window.velmar = { config: { apiUrl: '/api', frontApiUrl: '/front' } as never };
  const { detail, data } = store.getState().event;
  const requestManagers = fakeManagers(fakeSignIn(here));
  // Keeps the open event's record and data but swaps its managers, which makes `here` the person
  // compared.
  store.dispatch({ type: 'EVENT_SET', payload: { event: detail!, data: data!, requestManagers } });
  rememberTinyUrl({ id: 'e2', tinyUrl: 'second', tenantId: 't2', customerId: 'c' });
  const signIn = stubSignIn(fakeSignIn(there));
  onTestFinished(() => signIn.mockRestore());
  // Kept as a promise because the refused rows assert its rejection, with the 425 of
  // `OtherPersonError`.
  const managers = store.dispatch(actions.getEventRequestManager('e2'));
  if (isSent) expect((await managers).oidcmgr.tenant).toBe('t2');
  else await expect(managers).rejects.toMatchObject({ status: 425 });
});
