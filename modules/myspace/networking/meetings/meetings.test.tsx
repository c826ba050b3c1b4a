// @vitest-environment jsdom
import { cleanup, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { click, press, textsOf } from '#app/testing/interactions.ts';
import { type AppOptions, renderInApp } from '#app/testing/renderInApp.tsx';
import type { PageDataContext } from '#app/types/pages.ts';
import type { Meeting, MeetingStatus } from '#app/types/records.ts';
import { Meetings } from './Meetings.tsx';
import { groupMeetings } from './meetingRules.ts';

// The tests query the whole document, so what one renders must be gone before the next begins.
afterEach(cleanup);

/**
 * Builds a meeting between bo, whose part stays Requested, and the given user. With an owner of
 * null neither entry is marked as owner, which makes the meeting ownerless.
 */
function meeting(userId: string, status: MeetingStatus, own: MeetingStatus, owner: string | null): Meeting {
  const entry = (id: string, status: MeetingStatus) => ({
    id,
    personId: id,
    person: { id },
    status,
    isOwner: id === owner,
  });
  return { id: 'm', status, meetingPersons: [entry('bo', 'Requested'), entry(userId, own)] };
}

// Each row gives the meeting's status, the user's own, the owner and the expected places. In the
// last row the two statuses differ and neither is Requested, so the meeting is listed twice.
test.each<[MeetingStatus, MeetingStatus, string | null, string[]]>([
  ['Requested', 'Requested', 'bo', ['Requested received']],
  ['Requested', 'Requested', 'me', ['Requested sent']],
  ['Requested', 'Requested', null, ['Requested sent']],
  ['Requested', 'Accepted', 'bo', ['Accepted received']],
  ['Accepted', 'Canceled', 'bo', ['Accepted received', 'Canceled received']],
])('a meeting %s, the user’s part %s, owned by %s, is listed under %j', (status, own, owner, expected) => {
  // Groups the one meeting under all four statuses and names each group that holds it, so turning
  // up in an extra list fails the test as well.
  const places = (['Requested', 'Accepted', 'Declined', 'Canceled'] as const).flatMap((shown) =>
    Object.entries(groupMeetings([meeting('me', status, own, owner)], shown, 'me')).flatMap(([group, list]) =>
      list.map(() => `${shown} ${group}`),
    ),
  );
  expect(places).toEqual(expected);
});

const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });
/**
 * Half an hour from the given hour: slot(11) runs from 11:00 to 11:30. The hour needs two digits
 * to form a valid time.
 */
const slot = (hour: number) => ({
  startDate: `2030-05-01T${hour}:00:00`,
  endDate: `2030-05-01T${hour}:30:00`,
});

/**
 * Renders the list for a user with one meeting, by default a pending request from bo that the
 * given fields override. The spy replaces the queue's enqueue, so answers are recorded instead of
 * processed.
 */
async function openRequest(id: string, fields: Partial<Meeting>, options: AppOptions = {}) {
  const enqueue = vi.spyOn(actionQueue, 'enqueue').mockResolvedValue(undefined as never);
  onTestFinished(() => enqueue.mockRestore());
  await renderInApp(<Meetings datacontext={{} as PageDataContext} />, {
    ...options,
    user: { id, ...options.user },
    userData: { meetings: [{ ...meeting(id, 'Requested', 'Requested', 'bo'), ...fields }] },
  });
  // Reads the calls anew each time it is invoked, which lets a test poll it until the answer has
  // been queued.
  return () => enqueue.mock.calls.map(([message]) => message?.payload);
}

// The request may be held as JSON text or as an object, and both must lead to the same answer. The
// name of the form doubles as the user's id.
test.each([
  ['text', JSON.stringify],
  ['record', (request: object) => ({ ...request })],
])('a request stored as a %s is accepted at the chosen slot, for the first account', async (form, store) => {
  const payload = { timeslots: [slot(10), slot(11)], location: 'Hall', meetingKind: 'Free' };
  const exhibitorAccounts = ['a1', 'a2'].map((id) => ({ id, exhibitorId: id }));
  const queued = await openRequest(
    form,
    { request: store({ type: 'meetingrequest', payload }) },
    { user: { exhibitorAccounts } },
  );
  // Several slots are offered, so there is nothing to accept until one is chosen.
  expect(button('Accept').disabled).toBe(true);
  await click(button(/11:00/));
  await click(button('Accept'));
  await screen.findByText('You have no pending meeting request.');
  expect(queued()).toMatchObject([
    { ...slot(11), location: 'Hall', meetingKind: 'Free', exhibitorAccountId: 'a1' },
  ]);
});

// The third row differs from the second in its kind alone: the user's own acceptance allows an
// update of an ordinary meeting, but not of a business one.
test.each<[MeetingStatus, MeetingStatus, string | undefined, list: string, number]>([
  ['Accepted', 'Accepted', undefined, 'Accepted', 1],
  ['Requested', 'Accepted', undefined, 'Accepted', 1],
  // The exhibitor has yet to confirm it.
  ['Requested', 'Accepted', 'BusinessMeeting', 'Accepted', 0],
  ['Declined', 'Declined', undefined, 'Declined', 0],
  ['Canceled', 'Requested', undefined, 'Canceled', 0],
])('a meeting %s, the user’s part %s, of kind %s, under %s, has %i "Update"', async (...given) => {
  const [status, own, meetingKind, list, count] = given;
  const id = `${status}${own}${meetingKind}`;
  await openRequest(id, { ...meeting(id, status, own, 'bo'), meetingKind });
  await click(button('Pending request(s)'));
  await click(button(list));
  // Without this check, an empty list would also pass the rows that expect no button.
  expect(document.querySelectorAll('.cards > *')).toHaveLength(1);
  expect(textsOf('.actions button')).toEqual(Array(count).fill('Update'));
});

test('the user who has asked for a meeting gets no buttons to answer it', async () => {
  await openRequest('asks', meeting('asks', 'Requested', 'Requested', 'asks'));
  expect(document.querySelectorAll('.cards > *')).toHaveLength(1);
  expect(textsOf('.actions button')).toEqual([]);
});

test('a business meeting is accepted at a free slot of the server’s', async () => {
  // The request itself proposes no times here, so they come from the api. The used slot is shown
  // but disabled, and the capacity of the other must reach the queued answer.
  const timeslots = [
    { ...slot(10), used: true },
    { ...slot(11), capacity: 4 },
  ];
  const queued = await openRequest(
    'picks',
    { meetingKind: 'BusinessMeeting' },
    { api: () => ({ timeslots }) },
  );
  await click(button('Accept'));
  expect((await screen.findByRole<HTMLButtonElement>('button', { name: /^10:00/ })).disabled).toBe(true);
  await click(button(/^11:00/));
  await click(button('Validate'));
  await waitFor(() =>
    expect(queued()).toMatchObject([{ ...slot(11), capacity: 4, meetingKind: 'BusinessMeeting' }]),
  );
});

test('a business meeting is declined with an empty reason, but not when the form is closed', async () => {
  // Twenty-one words, of which the card shows nineteen before the link to the rest.
  const description = `${'word '.repeat(20)}end`;
  const queued = await openRequest('declines', { meetingKind: 'businessmeeting', description });
  expect(textsOf('.readmorecontrol')).toEqual([`${'word '.repeat(19).trim()}... show more`]);
  await click(button('Deny'));
  await screen.findByRole('textbox');
  await press('Escape');
  // Waits until both the form and the busy state are gone. Checked sooner, the queue could be
  // empty merely because the answer was still under way.
  await waitFor(() => expect(document.querySelector('.declinemeetingreason, .busy')).toBeNull());
  expect(queued()).toEqual([]);

  await click(button('Deny'));
  await screen.findByRole('textbox');
  await click('.declinemeetingreason .validate');
  // An empty reason is still a reason. Only the undefined that comes from closing the form stops
  // the decline.
  await waitFor(() => expect(queued()).toMatchObject([{ requestedMeetingId: 'm', reason: '' }]));
});
