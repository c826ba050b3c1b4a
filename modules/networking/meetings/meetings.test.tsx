// @vitest-environment jsdom
import { cleanup, screen, waitFor } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import type { Meeting } from '#app/types/records.ts';
import { MeetingDetail } from './MeetingDetail.tsx';
import { MeetingFeedback } from './MeetingFeedback.tsx';
import { MeetingRequest } from './request/MeetingRequest.tsx';

// A tree left over from one test would give the next one two "Validate" buttons, and `getByRole`
// throws when it finds more than one match.
afterEach(cleanup);

/**
 * Throws when no button or several match, so each use is also an assertion. A string must equal
 * the whole accessible name; a pattern such as /^10:00/ allows for the text that follows the time.
 */
const button = (name: string | RegExp) => screen.getByRole('button', { name });

test('room slots keep their server fields, and are dropped when a larger room is not free then', async () => {
  // A slot ends 59 seconds after it starts, so no two of them overlap. `roomId` stands for a
  // server field that the form does not use but must hand back.
  const at = (time: string, availablePersonIds: string[]) => ({
    startDate: `2030-05-01T${time}:00`,
    endDate: `2030-05-01T${time}:59`,
    availablePersonIds,
    roomId: 'r',
  });
  // Each slot has another availability: both people, only the user (p1), only the contact (bo),
  // nobody. The last three account for the three remarks expected below, in this order.
  const slots = [at('09:00', ['p1', 'bo']), at('09:30', ['p1']), at('10:00', ['bo']), at('10:30', [])];
  const onCompleted = vi.fn();
  await renderInApp(
    <MeetingRequest discussionThread={{ id: 't' }} useMeetingRoom onCompleted={onCompleted} />,
    {
      event: { startDate: '2030-05-01T09:00:00', endDate: '2030-05-03T08:00:00' },
      // Two participants get all four slots, any other number loses the first one, 09:00. The
      // match covers the end of the query, so the order of its parameters matters too.
      api: ({ path }) => (path.endsWith('threadId=t&capacity=2&gatheringType=2') ? slots : slots.slice(1)),
    },
  );
  // Blanks alone are no message, because the form trims the text before it tests it. Both problems
  // are therefore listed, the time slots first.
  await fill('textarea', '  ');
  await click(button('Validate'));
  expect(textsOf('.validations div')).toEqual([
    'You must select one or more time slots',
    'Please add a message to your resquest',
  ]);

  await click(button('Book a meeting room'));
  await click('.meetingroomtimeslots');
  await click(await screen.findByRole('button', { name: /^10:00/ }));
  // One option for each day of the event, May 1 to May 3.
  expect(textsOf('.timeslotpicker option')).toHaveLength(3);
  expect(textsOf('.hour')).toEqual(['9h', '', '10h', '']);
  expect(textsOf('.remark')).toEqual([
    'Contacted person is not available',
    'You are not available',
    'Not available in your agenda.',
  ]);
  // Leaves the picker with 10:00 chosen. Cancelling must drop that choice, which the count of two
  // further down proves: only 9:30 and 9:00 are left.
  await click(button('Cancel'));
  await click('.meetingroomtimeslots');
  await click(button(/^9:30/));
  await click(button(/^9:00/));
  await click(button('Validate'));
  expect(textsOf('.meetingroomtimeslots span span')).toHaveLength(2);

  // Five participants trigger a new request, whose answer lacks 09:00. The form then removes that
  // slot from the draft by itself; the poll is needed because the answer arrives later.
  await click(screen.getByRole('radio', { name: '5 / 6' }));
  await expect.poll(() => textsOf('.meetingroomtimeslots span span')).toHaveLength(1);
  await fill('textarea', 'Hello');
  await click(button('Validate'));
  // The remaining slot is 09:30 with all its server fields, plus the key that the client adds. The
  // key is matched by its shape only.
  expect(onCompleted.mock.lastCall).toEqual([
    {
      exhibitorAccountId: null,
      message: 'Hello',
      capacity: 5,
      location: '',
      meetingKind: 'Timeslot',
      timeslots: [{ ...slots[1], key: expect.stringMatching(/Z.*Z$/) }],
    },
  ]);
});

// With rooms on May 2 and 3 the picker opens on the earlier of them. Without any room it falls
// back to the first day of the event.
test.each([
  { slotDays: ['02', '03'], opened: 'May 2, 2030', firstSlot: /^9:00/ },
  { slotDays: [], opened: 'May 1, 2030', firstSlot: undefined },
])('opens on the first day that has a room: $slotDays', async ({ slotDays, opened, firstSlot }) => {
  const slots = slotDays.map((day) => ({
    startDate: `2030-05-${day}T09:00:00`,
    endDate: `2030-05-${day}T09:30:00`,
  }));
  await renderInApp(<MeetingRequest discussionThread={{ id: 't' }} useMeetingRoom onCompleted={vi.fn()} />, {
    event: { startDate: '2030-05-01T09:00:00', endDate: '2030-05-03T18:00:00' },
    api: () => slots,
  });
  await click(button('Book a meeting room'));
  await click('.meetingroomtimeslots');
  // The opening day depends on the loaded slots, so the selected option may be read only after the
  // answer has been rendered.
  if (firstSlot) await screen.findByRole('button', { name: firstSlot });
  else await screen.findByText('No time slot is available.');
  expect(textsOf('.timeslotpicker option:checked')).toEqual([opened]);

  // A day without rooms can still be selected. In the second case it is selected already, and the
  // message simply has to stay.
  await userEvent.selectOptions(screen.getByRole('combobox'), 'May 1, 2030');
  await screen.findByText('No time slot is available.');
});

// Without rooms the form shows the free place and time fields at once. The unfinished "10:" cannot
// be read as a time, so "Add" must not add the earlier time that the component still holds.
test('proposes no other time than the one in the field', async () => {
  await renderInApp(<MeetingRequest discussionThread={null} useMeetingRoom={false} onCompleted={vi.fn()} />, {
    event: { startDate: '2030-05-01T09:00:00', endDate: '2030-05-03T08:00:00' },
  });
  const start = screen.getByRole('textbox', { name: /^Time slots/ });
  await fill(start, 'May 2, 2030 10:');
  await click(button('Add'));
  expect(textsOf('.selectedtimeslots li')).toEqual([]);
  await fill(start, 'May 2, 2030 10:15 AM');
  await click(button('Add'));
  expect(textsOf('.selectedtimeslots li')).toEqual([expect.stringContaining('10:15')]);
});

/**
 * The user is p1 and still takes part; bo has cancelled already. Hence the single "Meeting
 * canceled" before any click, which belongs to bo.
 */
const meetingOf = (exhibitorAccountId?: string): Meeting => ({
  id: 'm',
  meetingPersons: [
    { id: 'mine', personId: 'p1', person: { id: 'p1' }, status: 'Accepted', exhibitorAccountId },
    { id: 'other', personId: 'bo', person: { id: 'bo' }, status: 'Canceled' },
  ],
});

test.each([true, false])('cancelling needs the server; the meeting is stored: %s', async (isStored) => {
  // Reassigned between the clicks to play three answers in turn: no connection, a refusal with
  // status 409, then success. The rejection is a TypeError because that is what `fetch` gives on a
  // network failure.
  let respond: () => object = () => Promise.reject(new TypeError('Failed to fetch'));
  const onCompleted = vi.fn();
  const { userData } = await renderInApp(<MeetingDetail meeting={meetingOf()} onCompleted={onCompleted} />, {
    userData: { meetings: isStored ? [meetingOf()] : [] },
    api: ({ method }) => (method === 'DELETE' ? respond() : undefined),
  });
  // Reads the stored meeting, not the one passed to the modal, and gives undefined when none is
  // stored.
  const myStatus = () => userData.meetings.data[0]?.meetingPersons?.[0]?.status;
  expect(screen.getAllByText('Meeting canceled')).toHaveLength(1);
  await click(button('Cancel meeting'));
  await screen.findByText('You must have internet connection to cancel the meeting.');
  respond = () => new Response(null, { status: 409 });
  await click(button('Cancel meeting'));
  await screen.findByText('This meeting could not be canceled.');
  // Neither failure may change the local status, since `cancelParticipation` writes to the store
  // only after the server call has succeeded.
  expect(myStatus()).not.toBe('Canceled');
  respond = () => ({});
  await click(button('Cancel meeting'));
  await expect.poll(() => onCompleted).toHaveBeenCalled();
  // A meeting that was not stored must not be added by the cancellation: the update runs only when
  // `findOne` finds a record.
  expect(myStatus()).toBe(isStored ? 'Canceled' : undefined);
});

// The user holds the account "held" of exhibitor x, so that exhibitor's template and both ids
// apply. "lost" is not among the user's accounts, which leads to the general template and a record
// without exhibitor ids.
test.each([
  ['held', 'stand', { exhibitorId: 'x', exhibitorAccountId: 'held' }],
  ['lost', 'general', {}],
])('feedback for the account "%s" requires the field "%s"', async (accountId, key, extra) => {
  // Keeps the action out of the real queue and records its payload. The restore is registered at
  // once, so it also runs when an assertion fails.
  const enqueue = vi.spyOn(actionQueue, 'enqueue').mockResolvedValue();
  onTestFinished(() => enqueue.mockRestore());
  // Both fields are mandatory but one is static. It is never filled, yet the form must report a
  // single missing field and submit once the other has a value.
  const template = (name: string) => ({
    fields: [name, 'static'].map((field) => ({
      key: field,
      type: 'text',
      isMandatory: true,
      isStatic: field === 'static',
    })),
  });
  const onCompleted = vi.fn();
  // The stored name "meetingfeedback-X" differs in case from the "MeetingFeedback-x" that
  // `feedbackOf` builds, so the lookup has to ignore case.
  await renderInApp(<MeetingFeedback meeting={meetingOf(accountId)} onCompleted={onCompleted} />, {
    user: { exhibitorAccounts: [{ id: 'held', exhibitorId: 'x' }] },
    eventData: {
      fieldtemplates: [
        { entityName: 'MeetingFeedback', template: template('general') },
        { entityName: 'meetingfeedback-X', template: template('stand') },
      ],
    },
  });
  await click(button('Validate'));
  await screen.findByText('This field is required');
  await fill(`[name=${key}]`, 'fine');
  await click(button('Validate'));
  await expect.poll(() => onCompleted).toHaveBeenCalled();
  const ids = { id: expect.any(String), tempId: expect.any(String), meetingPersonId: 'mine', personId: 'p1' };
  expect(enqueue.mock.calls.map(([queued]) => queued?.payload)).toEqual([
    expect.objectContaining({ feedback: { ...ids, ...extra, [key]: 'fine' } }),
  ]);
});

test('feedback waits for the end of its upload', async () => {
  const enqueue = vi.spyOn(actionQueue, 'enqueue').mockResolvedValue();
  onTestFinished(() => enqueue.mockRestore());
  // Never settled, which keeps the upload running until the test ends.
  const slot = withResolvers<object>();
  await renderInApp(<MeetingFeedback meeting={meetingOf()} onCompleted={vi.fn()} />, {
    eventData: {
      fieldtemplates: [
        { entityName: 'MeetingFeedback', template: { fields: [{ key: 'notes', type: 'file' }] } },
      ],
    },
    api: ({ path }) => (path.endsWith('/file') ? slot.promise : undefined),
  });
  await waitFor(() => expect(document.querySelector('input[type=file]')).not.toBeNull());
  await userEvent.upload(
    document.querySelector<HTMLInputElement>('input[type=file]')!,
    new File(['notes'], 'notes.txt'),
  );
  // The disabled state is checked first, then its effect: a click during the upload queues
  // nothing.
  expect(button('Validate')).toHaveProperty('disabled', true);
  await click(button('Validate'));
  expect(enqueue).not.toHaveBeenCalled();
});

// The order of precedence for the place: the slot's own room name, then the name of its room
// record, then the location of the meeting.
test.each([
  [{ roomName: 'Blue', room: { name: 'Red' } }, 'Blue'],
  [{ room: { name: 'Red' } }, 'Red'],
  [{}, 'The bar'],
])('a meeting in the slot %j takes place in "%s"', async (slot, place) => {
  const meeting = { ...meetingOf(), location: 'The bar', timeslots: [slot] } as Meeting;
  await renderInApp(<MeetingDetail meeting={meeting} onCompleted={() => {}} />);
  expect(textsOf('.place')).toEqual([place]);
});
