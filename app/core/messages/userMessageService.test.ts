// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { SignInCancelled, SignInWindowBlocked } from '#app/signin/signInWindow.ts';
import { fakeManagers, fakePages, fakeSignIn } from '#app/testing/fakeCore.ts';
import { storeFactory } from '../store.ts';
import { actions as userActions } from '../user/userService.ts';
import { actions, loginActions, registrationActions } from './userMessageService.ts';

// Replaced by a mock, so that the text handed to a toast can be read from its calls.
vi.mock('#app/components/overlays/renderToast.ts', () => ({ renderToast: vi.fn() }));

const Card = (_props: { size?: number }) => null;

// The flag lives on the window, which the tests here share; left set, it would suppress later
// sign-in prompts.
afterEach(() => {
  window.disableAuthenticatedFeatures = undefined;
});

it('resolves with the result of the shown component', async () => {
  const store = storeFactory();
  const result = store.dispatch(actions.showModal(Card, 'title', { size: 1 }, 'wide'));
  const shown = store.getState().usermessage.currentModal;
  expect(shown).toMatchObject({ component: Card, title: 'title', props: { size: 1 }, show: true });
  // Hiding only turns `show` off: the component stays in the record, and the promise is still
  // pending.
  store.dispatch(actions.hideModal());
  expect(store.getState().usermessage).toMatchObject({
    currentModal: { component: Card, show: false },
    currentMessage: null,
  });
  // The handler taken from the record before it was hidden still settles the promise that
  // `showModal` returned.
  shown?.promiseHandler.complete('done');
  expect(await result).toBe('done');
});

it('prompts visitors, but not to sign in when sign-in is disabled', () => {
  const { RequireLogin, RequireRegistration } = fakePages();
  const store = storeFactory({ event: { eventid: 'E1' } });
  const prompt = () => store.getState().usermessage.currentMessage;
  store.dispatch(loginActions.notifyRequireLogin('why', document.body));
  expect(prompt()).toMatchObject({
    component: RequireLogin,
    parentElt: document.body,
    props: { message: 'why', eventid: 'E1' },
  });
  // From here on `notifyRequireLogin` dispatches nothing, so the registration prompt stays the
  // current message although a login prompt is requested after it.
  window.disableAuthenticatedFeatures = true;
  store.dispatch(registrationActions.notifyRequireRegistration());
  store.dispatch(loginActions.notifyRequireLogin('why'));
  expect(prompt()?.component).toBe(RequireRegistration);
});

it('signs in and checks the user; cancelling is not an error', async () => {
  // The mocked check loads no user, so even the first sign-in ends in the error branch of
  // `showLogin`; `onDone` runs all the same.
  const check = vi.spyOn(userActions, 'checkCurrentUser').mockReturnValue(async () => {});
  const signIn = fakeSignIn();
  const store = storeFactory({ event: { eventid: 'E1', requestManagers: fakeManagers(signIn) } });
  const onDone = vi.fn();
  await store.dispatch(loginActions.showLogin(onDone));
  expect(check).toHaveBeenCalledOnce();
  signIn.signIn.mockRejectedValue(new Error('closed'));
  await store.dispatch(loginActions.showLogin(onDone));
  // The rejected sign-in never reaches the check, so its count stays at one, while `onDone` has
  // now run twice.
  expect(check).toHaveBeenCalledOnce();
  expect(onDone).toHaveBeenCalledTimes(2);

  // Without a sign-in manager the call rejects before its error handling starts, so `onDone` isn't
  // called and its count stays at two.
  await expect(storeFactory().dispatch(loginActions.showLogin(onDone))).rejects.toMatchObject({
    message: 'no oidc mgr',
  });
  expect(onDone).toHaveBeenCalledTimes(2);
});

it.each([
  [new SignInCancelled('closed'), undefined],
  [new SignInWindowBlocked('blocked'), 'login.blocked'],
  [new TypeError('Failed to fetch'), 'error.dataload'],
])('reports a failed sign-in unless the user cancelled it: %s', async (failure, text) => {
  const signIn = fakeSignIn();
  signIn.signIn.mockRejectedValue(failure);
  const store = storeFactory({ event: { eventid: 'E1', requestManagers: fakeManagers(signIn) } });
  // Makes `calls[0]` below belong to the sign-in of this row.
  vi.mocked(renderToast).mockClear();
  await store.dispatch(loginActions.showLogin());
  // A cancelled sign-in shows no toast, so there is no first call and the optional chain gives the
  // expected undefined.
  expect(vi.mocked(renderToast).mock.calls[0]?.[0]).toBe(text);
});
