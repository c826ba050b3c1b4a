// @vitest-environment jsdom
import { act, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { Route } from '#app/components/router.tsx';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { AppShellEvent } from './AppShellEvent.tsx';
import type { AppShellEventProps } from './shellTypes.ts';

const requireAuthenticationForContent = true;

const openProtected = (user: object | null, path = '/demo', base = '/:eventtinyurl') =>
  renderInApp(
    (inputs) => (
      <Route
        path={base}
        render={(route) => <AppShellEvent {...({ ...inputs, ...route } as AppShellEventProps)} />}
      />
    ),
    {
      path,
      user,
      event: { configuration: { companion: { requireAuthenticationForContent } } },
    },
  );

it.each([
  ['a visitor', null, false],
  ['a person without registration or role', { isRegistered: false }, false],
  ['an attendee', {}, true],
  ['a speaker who is not registered', { isRegistered: false, kinds: ['speaker'] }, true],
])('a protected event meets %s, %j, with its pages: %s', async (_who, user, isOpen) => {
  await openProtected(user);
  const shown = ['.nouserloggedpage', '#main-content'].map((part) => document.querySelector(part) !== null);
  expect(shown).toEqual([!isOpen, isOpen]);
});

it.each([
  ['/demo/unregister?badgeid=b1', '/:eventtinyurl', 'Unregister from event'],
  ['/demo/unsuscribenotifications?badgeid=b1', '/:eventtinyurl', 'Disable notifications'],
  ['/Demo/unregister?badgeid=b1', '/', 'Unregister from event'],
])('a protected event opens %s, a link of its e-mails, without a sign-in', async (path, base, title) => {
  await openProtected(null, path, base);
  await screen.findByRole('heading', { name: title });
  expect(document.querySelector('.nouserloggedpage')).toBeNull();
});

it('a protected event is synced for a user who registers while it is open', async () => {
  const { requests, store, userData } = await openProtected({ id: 'p1', isRegistered: false });
  const isSynced = () => requests.some(({ path }) => path.endsWith('/e1/detail'));
  expect(isSynced()).toBe(false);
  const payload = { detail: { id: 'p1', isRegistered: true }, data: userData };
  await act(async () => store.dispatch({ type: 'USER_SETCURRENT', payload }));
  await expect.poll(isSynced).toBe(true);
});
