// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { Route } from '#app/components/router.tsx';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { AppShellEvent } from './AppShellEvent.tsx';
import type { AppShellEventProps } from './shellTypes.ts';

it.each([
  ['a visitor', null, false],
  ['a person without registration or role', { isRegistered: false }, false],
  ['an attendee', {}, true],
  ['a speaker who is not registered', { isRegistered: false, kinds: ['speaker'] }, true],
])('a protected event meets %s, %j, with its pages: %s', async (_who, user, isOpen) => {
  await renderInApp(
    (inputs) => (
      <Route
        path="/:eventtinyurl"
        render={(route) => <AppShellEvent {...({ ...inputs, ...route } as AppShellEventProps)} />}
      />
    ),
    {
      path: '/demo',
      user,
      event: { configuration: { companion: { requireAuthenticationForContent: true } } },
    },
  );
  const shown = ['.nouserloggedpage', '#main-content'].map((part) => document.querySelector(part) !== null);
  expect(shown).toEqual([!isOpen, isOpen]);
});
