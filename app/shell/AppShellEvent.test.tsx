// @vitest-environment jsdom
import { act, screen } from '@testing-library/react';
import { expect, it, onTestFinished, vi } from 'vitest';
import { Route } from '#app/components/router.tsx';
import { bloc, content, template } from '#app/testing/fakeEvent.ts';
import { type AppOptions, renderInApp } from '#app/testing/renderInApp.tsx';
import { AppShellEvent } from './AppShellEvent.tsx';
import type { AppShellEventProps } from './shellTypes.ts';

const requireAuthenticationForContent = true;

/**
 * Mounts the shell inside a route, because it needs the match and location that the router hands
 * to render. The options come after the default path, so a test can open another address.
 */
const open = (options: AppOptions, base = '/:eventtinyurl') =>
  renderInApp(
    (inputs) => (
      <Route
        path={base}
        render={(route) => <AppShellEvent {...({ ...inputs, ...route } as AppShellEventProps)} />}
      />
    ),
    { path: '/demo', ...options },
  );

/**
 * Opens an event whose configuration demands a sign-in. A base left undefined falls back to the
 * default pattern of open.
 */
const openProtected = (user: object | null, path = '/demo', base?: string) =>
  open({ path, user, event: { configuration: { companion: { requireAuthenticationForContent } } } }, base);

// The rows cover both ways in: a registration, or a role such as speaker without one. The empty
// object changes nothing about the helper's user, who therefore has to count as registered.
it.each([
  ['a visitor', null, false],
  ['a person without registration or role', { isRegistered: false }, false],
  ['an attendee', {}, true],
  ['a speaker who is not registered', { isRegistered: false, kinds: ['speaker'] }, true],
])('a protected event meets %s, %j, with its pages: %s', async (_who, user, isOpen) => {
  await openProtected(user);
  // Looks for both pages, so that a shell showing neither or both of them fails as well.
  const shown = ['.nouserloggedpage', '#main-content'].map((part) => document.querySelector(part) !== null);
  expect(shown).toEqual([!isOpen, isOpen]);
});

// The last row mounts the shell at the root, so match.path does not contain the event's segment,
// and it writes that segment with a capital. The public routes have to match there too.
it.each([
  ['/demo/unregister?badgeid=b1', '/:eventtinyurl', 'Unregister from event'],
  ['/demo/unsuscribenotifications?badgeid=b1', '/:eventtinyurl', 'Disable notifications'],
  ['/Demo/unregister?badgeid=b1', '/', 'Unregister from event'],
])('a protected event opens %s, a link of its e-mails, without a sign-in', async (path, base, title) => {
  await openProtected(null, path, base);
  await screen.findByRole('heading', { name: title });
  expect(document.querySelector('.nouserloggedpage')).toBeNull();
});

// Covers useSyncOnAdmission, which acts on the change from restricted to admitted. The user must
// therefore start without access, and no sync may have run before the dispatch.
it('a protected event is synced for a user who registers while it is open', async () => {
  const { requests, store, userData } = await openProtected({ id: 'p1', isRegistered: false });
  const isSynced = () => requests.some(({ path }) => path.endsWith('/e1/detail'));
  expect(isSynced()).toBe(false);
  const payload = { detail: { id: 'p1', isRegistered: true }, data: userData };
  await act(async () => store.dispatch({ type: 'USER_SETCURRENT', payload }));
  await expect.poll(isSynced).toBe(true);
});

it('shows what is due by now when the page returns after more than a minute, and syncs stale data', async () => {
  // Fakes the date alone. Real timers keep running, which the polling below depends on.
  vi.useFakeTimers({ now: new Date('2026-06-12T20:00:00Z'), toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  const news = content('c1', 'htmlcontent', { properties: { html: { en: 'Day two' } } });
  const nextDay = { showblocbydate: '4', customStartDate: '2026-06-13T00:00:00' };
  const home = template('home', { blocs: [bloc('b1', [news], nextDay)] });
  const { requests } = await open({ eventData: { templates: [home] } });
  // Sets the clock before it fires the event, since the listener reads Date.now() at that moment.
  // The visibility is mocked through its getter because the property is read-only.
  const become = (state: DocumentVisibilityState, time: string) => {
    vi.setSystemTime(new Date(time));
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state);
    return act(async () => document.dispatchEvent(new Event('visibilitychange')));
  };
  // Hidden for exactly 60,000 ms, which is not more than minAbsence, so the page stays as it was.
  await become('hidden', '2026-06-12T23:59:30Z');
  await become('visible', '2026-06-13T00:00:30Z');
  expect(screen.queryByText('Day two')).toBeNull();

  // Starts a new absence, this time of almost seven hours, which leads to both the redraw and the
  // sync.
  await become('hidden', '2026-06-13T00:01:00Z');
  await become('visible', '2026-06-13T07:00:00Z');
  await screen.findByText('Day two');
  await expect.poll(() => requests.some(({ path }) => path.endsWith('/e1/detail'))).toBe(true);
});
