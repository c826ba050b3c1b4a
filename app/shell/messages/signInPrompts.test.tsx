// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { loginActions } from '#app/core/messages/userMessageService.ts';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { renderInFrame } from '#app/testing/fakeFrame.tsx';
import { click, textsOf } from '#app/testing/interactions.ts';
import { RequireLogin, RequireRegistration } from './signInPrompts.tsx';

// The texts expected here are translation keys, except for the message, where the given element
// takes the place of the default text.
it('explains why a sign-in is required, and starts it', async () => {
  // The action has to return a thunk, so the mock returns an async function that does nothing and
  // no real sign-in starts.
  const showLogin = vi.spyOn(loginActions, 'showLogin').mockReturnValue(async () => {});
  await renderInFrame(openEvent([]), ({ event }) => (
    <RequireLogin event={event} message={<b>for votes</b>} />
  ));
  expect(textsOf('h2, b, button')).toEqual([
    'action.requirelogin.title',
    'for votes',
    'action.requirelogin.button',
  ]);
  await click('button');
  expect(showLogin).toHaveBeenCalledOnce();
});

// The first row appends the configured page to the event's path. The second has no configured page
// and lands on the event's own path, '/demo'.
it.each([
  ['registration/visitor', '/demo/registration/visitor'],
  [undefined, '/demo'],
])('leads to the registration page %s', async (defaultRegistrationPage, path) => {
  const store = openEvent([], { configuration: { registration: { defaultRegistrationPage } } });
  const history = await renderInFrame(store, ({ event }) => <RequireRegistration event={event} />);
  await click('button');
  expect(history.location.pathname).toBe(path);
});
