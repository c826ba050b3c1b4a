// @vitest-environment jsdom
import './module.partnerscan.ts';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { badgeLink } from '#app/data/badgeInfo.ts';
import { actionQueue, getQueuedByType } from '#app/data/queue/actionQueueService.ts';
import { exhibitorScansActions } from '#app/data/queue/actions/exhibitorScansActions.ts';
import type { NfcTag } from '#app/platform/plugins.ts';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { advanceTimers, click, fill, textsOf } from '#app/testing/interactions.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';
import type { ExhibitorAccount } from '#app/types/records.ts';

// Turns renderToast into a mock whose calls can be counted.
vi.mock('#app/components/overlays/renderToast.ts');

const guid = '00000000-0000-4000-8000-000000000001';
const account = (exhibitorId: string): ExhibitorAccount => ({
  id: `account-${exhibitorId}`,
  exhibitorId,
  roles: ['ALLOWSCAN'],
  exhibitor: { id: exhibitorId, name: exhibitorId.toUpperCase() },
});
const configuration = { exhibitors: { allowExhibitorScan: true }, registered: { allowRegisteredScan: true } };
const fields = [
  { key: 'notes', type: 'text', labels: { en: 'Notes' } },
  { key: 'scanDate', type: 'text', isStatic: true, labels: { en: 'Static' } },
];

/**
 * Gives each test a user id of its own, p1, p2 and so on, because the action queue is one
 * module-level object that all tests share and load by user.
 */
let userCount = 0;
let read: (text: string) => void;

/** A Windows point-of-sale device, whose scanner reads continuously. */
beforeEach(() => {
  localStorage.clear();
  userCount += 1;
  const startListening = (onRead: typeof read) => {
    // The scanner reports from outside React, so act is needed to have the resulting state updates
    // applied before the next line of a test.
    read = (text) => act(() => onRead(text));
  };
  fakeShell('windows', {
    device: { platform: 'browser' },
    windowsScanner: { init: async () => ({}), startListening, stopListening: async () => {} },
  });
  // Keeps queued actions where they are, so that tests can inspect them. A test that wants them
  // sent calls processQueue itself.
  vi.spyOn(actionQueue, 'checkQueue').mockReturnValue();
});
afterEach(() => void vi.useRealTimers());

/**
 * The queue is loaded for the user before the bloc renders. Options replace the defaults whole,
 * except user, whose fields are merged: eventData: {} therefore removes the lead form, while a
 * user option keeps the id.
 */
async function open(options: Parameters<typeof renderBloc>[1] = {}) {
  await actionQueue.loadQueue(`p${userCount}`);
  return renderBloc('partnerscan', {
    event: { configuration },
    eventData: { fieldtemplates: [{ entityName: 'ExhibitorScan-x', template: { fields } }] },
    ...options,
    user: { id: `p${userCount}`, exhibitorAccounts: [account('x'), account('y')], ...options.user },
  });
}

/**
 * Takes the last match in the document, since more than one button may carry the same name.
 */
const button = (name: string) =>
  screen.findAllByRole('button', { name }).then((all) => all.at(-1) as Element);
const press = async (name: string) => click(await button(name));
const queued = () =>
  getQueuedByType('exhibitorscan').map(({ payload: p }) => [p.exhibitorId, p.badgeId, p.data]);
const names = () => textsOf('.leaditem .name');

it('queues every badge when its form closes, and ignores reads meanwhile and badges of other events', async () => {
  await open();
  await press('Scan attendee');
  // The same foreign badge is read twice, as a continuous scanner does while it lies there, but
  // must be reported once.
  read(badgeLink(guid, guid));
  read(badgeLink(guid, guid));
  expect(renderToast).toHaveBeenCalledExactlyOnceWith('This badge is from another event.', 'error');
  // An empty read opens no form. 'first' does, and 'ignored' arrives while that form is open, so
  // it must not turn up in the queue.
  read('');
  read('first');
  read('ignored');
  await fill(await screen.findByLabelText('Notes'), ' Call back ');
  // The static field is left out of the form, and nothing is queued while the form is still open.
  expect([screen.queryByLabelText('Static'), queued()]).toEqual([null, []]);
  await press('Validate');
  await waitFor(() => expect(names()).toEqual(['Pending...']));

  // The same badge counts again for another exhibitor. No button is pressed before the read,
  // because the scanner is still listening.
  fireEvent.change(screen.getByLabelText('Exhibitor'), { target: { value: 'y' } });
  read('first');
  await press('Close');
  await waitFor(() =>
    expect(queued()).toEqual([
      ['x', 'first', { notes: 'Call back' }],
      ['y', 'first', undefined],
    ]),
  );
  await waitFor(() => expect(names()).toEqual(['Pending...', 'Pending...']));
});

it('queues a scan once, although its form still reports an upload that the closing has stopped', async () => {
  const withFile = [...fields, { key: 'photo', type: 'file', labels: { en: 'Photo' } }];
  await open({
    eventData: { fieldtemplates: [{ entityName: 'ExhibitorScan-x', template: { fields: withFile } }] },
    // This promise never settles, so the upload is still running when the form is closed.
    api: ({ path }) => (path.endsWith('/file') ? new Promise(() => {}) : undefined),
  });
  await press('Scan attendee');
  read('first');
  fireEvent.change(await screen.findByLabelText('Photo'), { target: { files: [new File(['x'], 'x.png')] } });
  await press('Close');
  await press('Yes');
  await waitFor(() => expect(screen.queryByLabelText('Photo')).toBeNull());
  // A second scan gives a repeated report of the first one time to show up; the queue must then
  // hold exactly the two badges.
  read('second');
  await press('Close');
  await waitFor(() => expect(queued().map(([, badge]) => badge)).toContain('second'));
  expect(queued().map(([, badge]) => badge)).toEqual(['first', 'second']);
});

it('scans in the user’s own name at an event without a lead form', async () => {
  // With no exhibitor accounts, allowRegisteredScan is what still permits scanning, and the queued
  // scan carries null as its exhibitor.
  await open({ user: { exhibitorAccounts: [] }, eventData: {} });
  await press('Scan attendee');
  read(`/vqr/${guid}`);
  await press('Validate');
  await waitFor(() => expect(queued()).toEqual([[null, guid, {}]]));
});

it('keeps the answers of a user whose session ends during the form, until that user is back', async () => {
  const { store } = await open();
  // Kept from before the session ends, so that the very same user can be put back below.
  const { currentUser } = store.getState().user;
  await press('Scan attendee');
  read('badge');
  await fill(await screen.findByLabelText('Notes'), 'Kept');
  // Without a user the bloc shows the login request instead of the scan screen, while the form can
  // still be validated.
  act(() => void store.dispatch({ type: 'USER_CLEARCURRENT' }));
  await press('Validate');
  expect(queued()).toEqual([]);
  // The user's return mounts the scan screen anew, and its effect dispatches
  // queueInterruptedScans, which must bring the answers back.
  act(() => void store.dispatch({ type: 'USER_SETCURRENT', payload: currentUser! }));
  await waitFor(() => expect(queued()).toEqual([['x', 'badge', { notes: 'Kept' }]]));
});

it('keeps a refused scan with its notes, to be sent again, and shows an accepted one until its lead arrives', async () => {
  const { store, userData } = await open({
    api: ({ path, body }) => {
      if (!path.endsWith('/x/front')) return undefined;
      // The badge id or notes decide the outcome: a body containing 'refused' gets status 400, any
      // other an empty success.
      return String(body).includes('refused') ? new Response(null, { status: 400 }) : {};
    },
  });
  await press('Scan attendee');
  for (const [index, badge] of ['refused', 'accepted'].entries()) {
    read(badge);
    if (badge === 'refused') await fill(await screen.findByLabelText('Notes'), 'Wants forty doors');
    await press('Validate');
    await waitFor(() => expect(names()).toHaveLength(index + 1));
  }
  await act(() => actionQueue.processQueue(store.dispatch, store.getState));
  // Both scans have left the queue but stay in the list, newest first: the accepted one still
  // pending, the refused one below it with its reason.
  expect([queued(), names()]).toEqual([[], ['Pending...', 'Badge not accepted']]);
  await click(screen.getByText('Wants forty doors'));
  await fill(await screen.findByLabelText('Notes'), 'Wants fifty doors');
  await press('Validate');
  await waitFor(() => expect(queued()).toEqual([['x', 'refused', { notes: 'Wants fifty doors' }]]));
  expect(names()).toEqual(['Pending...', 'Pending...']);
  // Takes the resent scan away, so that the accepted one is the only row left before its lead
  // arrives.
  await actionQueue.discard(actionQueue.queue[0]!);

  // The lead replaces the pending row instead of adding a second one, hence a single name. Its
  // person is null, so a substitute text is shown.
  userData.userleads.insert({ id: 's1', exhibitorId: 'x', person: null });
  userData.updates.userleads = 'now';
  act(() => void store.dispatch({ type: 'USER_DATACHANGED' }));
  expect(names()).toEqual(['Unkwown']);
});

it('offers refused notes again together with what a colleague has noted since', async () => {
  const { store } = await open({
    userData: { userleads: [{ id: 's1', exhibitorId: 'x', notes: 'Stairs' }] },
  });
  const { updateExhibitorLeadMetadata } = exhibitorScansActions;
  // The notes read 'Doors' when the user changed them to 'Forty doors'. The lead now holds
  // 'Stairs', so the form joins both texts rather than dropping one.
  const change = updateExhibitorLeadMetadata('x', 's1', { notes: 'Forty doors' }, { notes: 'Doors' });
  await act(() => store.dispatch(change));
  await act(() => actionQueue.dismiss(actionQueue.queue[0]!));
  await click(document.querySelector('.leaditem button')!);
  expect(await screen.findByLabelText('Notes')).toHaveProperty('value', 'Forty doors / Stairs');
});

it('renders few of 5,000 leads, newest first, and updates one', async () => {
  // One lead a minute, so a higher index is newer. The last one belongs to exhibitor y, which
  // makes 4998 the newest for x. The tags in the names must appear as plain text.
  const userleads = Array.from({ length: 5000 }, (_none, index) => ({
    id: `s${index}`,
    exhibitorId: index === 4999 ? 'y' : 'x',
    scanDate: new Date(index * 60_000).toISOString(),
    person: { id: `v${index}`, firstname: `<b>${index}</b>` },
  }));
  const { userData } = await open({ userData: { userleads } });
  expect([names()[0], names().length < 40]).toEqual(['<b>4998</b>', true]);
  // At 75 pixels a row this scrolls 1000 rows down, to lead 4998 - 1000 = 3998. It is found at
  // index 10 because ten rows above the visible part are rendered too.
  fireEvent.scroll(screen.getByRole('region'), { target: { scrollTop: 75 * 1000 } });
  expect(names()[10]).toBe('<b>3998</b>');

  await click(screen.getByText('<b>3998</b>'));
  await fill(await screen.findByLabelText('Notes'), 'Later');
  await press('Validate');
  await waitFor(() =>
    expect(getQueuedByType('updatescanmetadata')[0]?.payload).toMatchObject({
      exhibitorId: 'x',
      scanId: 's3998',
    }),
  );
  // A colleague may have changed the other answers.
  expect(getQueuedByType('updatescanmetadata')[0]?.payload.data).toEqual({ notes: 'Later' });
  // The local lead changes at once, while the update is still waiting in the queue.
  expect(userData.userleads.data.find(({ id }) => id === 's3998')?.notes).toBe('Later');
});

it('lists a new scan above earlier leads, which the platform dates by the clocks of the event', async () => {
  // Only Date is faked; real timers keep the waiting helpers working.
  vi.useFakeTimers({ now: Date.parse('2026-06-12T08:05:00Z'), toFake: ['Date'] });
  const lead = (id: string, scanDate: string) => ({
    ...{ id, scanDate, exhibitorId: 'x' },
    person: { id, firstname: id },
  });
  // Paris is two hours ahead of UTC in June, so 'ten', which has no zone, means 08:00 UTC. The
  // order is then 08:05 for the new scan, 08:02 and 08:00. Read as UTC, 'ten' would wrongly come
  // first.
  const userleads = [lead('ten', '2026-06-12T10:00:00'), lead('utc', '2026-06-12T08:02:00Z')];
  const { store } = await open({
    event: { configuration, timeZone: 'Europe/Paris' },
    userData: { userleads },
  });
  await act(() => store.dispatch(exhibitorScansActions.sendExhibitorScan('x', 'AB12CD34', {})));
  expect(names()).toEqual(['Pending...', 'utc', 'ten']);
});

it('reads an NFC tag, and stops listening', async () => {
  // Mirrors what is registered with the plugin, so its size shows whether the bloc is listening.
  const listeners = new Set<(tag: NfcTag) => void>();
  fakeShell('android', {
    device: { platform: 'browser' },
    nfc: {
      isEnabled: async () => true,
      addNdefListener: async (listener) => void listeners.add(listener),
      removeNdefListener: async (listener) => void listeners.delete(listener),
    },
  });
  await open({ event: { configuration: { ...configuration, userPresence: { badgeType: 'nfc' } } } });
  await press('Scan attendee');
  await waitFor(() => expect(listeners.size).toBe(1));
  // An NDEF text payload starts with the length of its language code, here 2 for 'en'. The text is
  // then 'label:AB12CD34', of which the part after the colon is queued as the badge.
  const payload = [2, ...new TextEncoder().encode('enlabel:AB12CD34')];
  act(() => [...listeners][0]?.({ ndefMessage: [{ payload }] }));
  await press('Validate');
  await waitFor(() => expect(queued()).toEqual([['x', 'AB12CD34', {}]]));
  expect(listeners.size).toBe(0);
});

it('reads a recent rank again half a minute after new leads', async () => {
  // Also counts the requests, since each answer lowers it by one: after the first, 3 is on screen
  // and the variable is 2.
  let rank = 3;
  const { store, userData } = await open({
    properties: { leaderboard: true },
    api: ({ path }) => (path.endsWith('/myrank') ? { rank: rank--, exAequo: true } : undefined),
  });
  await waitFor(() => expect(textsOf('.rankfigure')).toEqual(['3 ex-aequo']));
  // Faked only now, so that the first rank could load in real time.
  vi.useFakeTimers();
  userData.updates.userleads = 'now';
  act(() => void store.dispatch({ type: 'USER_DATACHANGED' }));
  await advanceTimers(29_000);
  // Still 2 after 29 seconds, so no second request has gone out; the next second completes the
  // thirty.
  expect(rank).toBe(2);
  await advanceTimers(1000);
  await waitFor(() => expect(textsOf('.rankfigure')).toEqual(['2 ex-aequo']));
});
