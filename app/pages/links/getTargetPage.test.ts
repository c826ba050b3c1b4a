/*
 * Resolves links against the store of a fake event. The table compares the returned paths; the
 * other tests run the returned function and look at a spy or at the store's state.
 */
import { expect, it, vi } from 'vitest';
import { loginActions } from '#app/core/messages/userMessageService.ts';
import { openEvent, signIn } from '#app/testing/fakeEvent.ts';
import type { EventDetail } from '#app/types/records.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import { getTargetPage } from './getTargetPage.ts';

// The query "day=2" is passed in each row, but the registration page comes back exactly as
// configured, without it.
it.each<[TemplateLink, Partial<EventDetail>, string | undefined]>([
  [{ target: 'allsessions' }, {}, 'sessions?day=2'],
  [{ action: 'register' }, {}, undefined],
  [
    { action: 'register' },
    { configuration: { registration: { defaultRegistrationPage: 'registration/visitors' } } },
    'registration/visitors',
  ],
])('%j leads to %j %j', (link, event, path) => {
  expect(getTargetPage(link, { store: openEvent([], event), args: 'day=2' })).toBe(path);
});

const follow = (link: TemplateLink, options: Parameters<typeof getTargetPage>[1]) => {
  const action = getTargetPage(link, options);
  if (typeof action !== 'function') throw new Error('The link does nothing');
  action();
};

it('starts the sign-in, with the link’s item for loginFromContext', () => {
  // The mock has to return a thunk that gives a promise, because the link's function calls catch
  // on the result of dispatch.
  const showLogin = vi.spyOn(loginActions, 'showLogin').mockReturnValue(async () => {});
  const data = { mail: 'ada@example.org' };
  follow({ target: 'login' }, { store: openEvent([]), data });
  follow({ action: 'loginFromContext' }, { store: openEvent([]), data });
  expect(showLogin.mock.calls).toEqual([[], [null, data]]);
});

it('opens the notification centre only for a signed-in user', () => {
  const store = openEvent([]);
  // This yields a function even when signed out: the user is looked up when it runs, not when the
  // link is resolved.
  follow({ action: 'notifcenter' }, { store });
  expect(store.getState().appMetaData.showNotificationCenter).toBe(false);
  signIn(store);
  follow({ action: 'notifcenter' }, { store });
  expect(store.getState().appMetaData.showNotificationCenter).toBe(true);
});
