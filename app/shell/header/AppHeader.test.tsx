// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { actions as queueActions } from '#app/data/queue/actionQueueService.ts';
import { getNotifications } from '#app/data/storage/notificationsDb.ts';
import { networkingModule } from '#app/pages/loading/moduleLoader.ts';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { renderInFrame } from '#app/testing/fakeFrame.tsx';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { click, textsOf } from '#app/testing/interactions.ts';
import type { AppStore } from '#app/types/state.ts';
import { AppHeader } from './AppHeader.tsx';
import { getBarStyle } from './barStyle.ts';

const renderHeader = (store: AppStore) => renderInFrame(store, (inputs) => <AppHeader {...inputs} />);

/**
 * The user id is the one under which the notifications test stores its records. The cast allows
 * user data with just the two fields needed here.
 */
function signInWithUnread(store: AppStore, unreadNotifications = 0) {
  const data = { unreadNotifications, userId: 'p1' } as never;
  store.dispatch({ type: 'USER_SETCURRENT', payload: { detail: { id: 'p1' }, data } });
}

// The rows sit on the edges of the badge: 0 shows none, 9 is the last exact count, and 10 turns
// into "9+". The bell itself is there in each case.
it.each([
  [0, []],
  [9, ['9']],
  [10, ['9+']],
])('%i unread notifications show as %j', async (unread, badges) => {
  // The bell needs a configuration on the event, and an empty object is enough.
  const store = openEvent([], { configuration: {} });
  signInWithUnread(store, unread);
  await renderHeader(store);
  expect(textsOf('.badge')).toEqual(badges);
  expect(textsOf('.messages')).toHaveLength(1);
});

// The event has a configuration, so it is the missing user that hides the bell.
it('shows no bell to a visitor', async () => {
  await renderHeader(openEvent([], { configuration: {} }));
  expect(textsOf('.messages')).toEqual([]);
});

it('shows a back button from the second page on, in the phone shell', async () => {
  // Must come before the render, because useGoBack asks for the shell while rendering. The history
  // then starts at index 0 without a button, and the push moves it to 1.
  fakeShell('ios');
  const history = await renderHeader(openEvent([]));
  expect(textsOf('.app-backbutton')).toEqual([]);
  await act(async () => history.push('/demo/sessions'));
  await click('.app-backbutton');
  expect(history.location.pathname).toBe('/demo');
});

it('searches for what was typed', async () => {
  const history = await renderHeader(
    openEvent([], { configuration: { companion: { globalSearch: { enabled: true } } } }),
  );
  await click('.searchbtn');
  // Opening the search moves the focus to its field, which is how the test finds it.
  const input = document.activeElement as HTMLInputElement;
  input.value = 'eau & co';
  await click('.triggersearchbtn');
  // An unescaped ampersand would end the parameter, and the search would lose the second word.
  expect(history.location.search).toBe('?searchterm=eau%20%26%20co');
  expect(document.querySelector('.appheader-search.active')).toBeNull();
});

it('lists undismissed notifications, newest first, and dismisses them all', async () => {
  const store = openEvent([], { configuration: {} });
  const { notifications } = await getNotifications('e1', 'p1');
  // Stored out of order on purpose. The dismissed one has the latest date, so it would come first
  // if the list ignored the flag. What remains is 11:00 before 10:00.
  for (const [id, messageDate, dismissed] of [
    ['old', '2026-06-12T10:00:00', false],
    ['gone', '2026-06-12T12:00:00', true],
    ['new', '2026-06-12T11:00:00', false],
  ] as const) {
    notifications.upsert({ id, message: id, messageDate, dismissed });
  }
  signInWithUnread(store, 2);
  const dismissNotification = vi.spyOn(queueActions, 'dismissNotification');
  // Stands in for the queued action with a function that does nothing, so the test checks the call
  // alone.
  dismissNotification.mockReturnValue(async () => []);
  await networkingModule();
  await renderHeader(store);
  await click('.messages');
  await expect.poll(() => textsOf('.msgtext')).toEqual(['new', 'old']);
  await click('.dismissall');
  expect(store.getState().appMetaData.showNotificationCenter).toBe(false);
  // One call carries all the listed ids, without the one that was dismissed before.
  expect(dismissNotification).toHaveBeenCalledExactlyOnceWith(['new', 'old']);
});

// The dark main colour gets white text. In the second row the header's own light background
// replaces the main colour, and the text turns black. In the third an explicit text colour is
// kept.
it.each([
  [{ global: { mainColor: '#102030' } }, { backgroundColor: '#102030', color: '#FFFFFF' }],
  [
    { global: { mainColor: '#102030' }, appHeader: { style: { 'background-color': '#ffd23f' } } },
    { backgroundColor: '#ffd23f', color: '#000000' },
  ],
  [{ appHeader: { style: { color: 'red' } } }, { color: 'red' }],
])('the theme %j gives the header a readable text colour', (visualConfiguration, style) => {
  expect(getBarStyle(visualConfiguration, 'appHeader')).toMatchObject(style);
});
