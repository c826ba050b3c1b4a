// @vitest-environment jsdom
import { act, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { click, textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { BusinessMeetingsTimeslotsPicker } from './BusinessMeetingsTimeslotsPicker.tsx';

/**
 * The end is 59 seconds after the start, so both fall in the same minute and a label reads like
 * "9:00 AM - 9:00 AM".
 */
const slot = (start: string, more = {}) => ({
  startDate: `2030-05-${start}:00`,
  endDate: `2030-05-${start}:59`,
  ...more,
});

it("books an exhibitor's slots up to its quota, and keeps those that are in use", async () => {
  // The list is out of order to test the sorting of days, and its last slot has no start, so it
  // must appear neither as a day nor as an hour.
  const slots = [
    slot('02T09:00'),
    slot('01T09:00', { booked: true, used: true }),
    slot('01T09:30', { booked: true }),
    slot('01T10:00', { capacity: 4 }),
    slot('01T11:00', { startDate: null }),
  ];
  const onCompleted = vi.fn();
  const { history } = await renderInApp(
    <BusinessMeetingsTimeslotsPicker
      exhibitor={{ id: 'x1' }}
      maxSelectionNb={2}
      save={async () => {}}
      onCompleted={onCompleted}
    />,
    { api: ({ path }) => (path.endsWith('/partner/x1/businessmeeting/timeslots') ? slots : undefined) },
  );
  const toggle = async (time: string) =>
    click(await screen.findByRole('button', { name: new RegExp(`^${time}`) }));

  // Neither click may change the selection: the 9:00 slot is in use and thus disabled, and 10:00
  // would be a third slot where the quota is 2.
  await toggle('9:00');
  await toggle('10:00');
  expect(textsOf('option')).toEqual(['May 1, 2030', 'May 2, 2030']);
  expect(textsOf('.hour')).toEqual(['9h', '', '10h']);
  expect(textsOf('[aria-pressed=true] .bubble')).toEqual(['9:00 AM - 9:00 AM', '9:30 AM - 9:30 AM']);

  // Giving back 9:30 leaves one slot of two, so 10:00 now fits. The pending choice then makes the
  // attempt to leave ask first, and "No" keeps the picker open.
  await toggle('9:30');
  await toggle('10:00');
  act(() => history.push('/demo/elsewhere'));
  await click(await screen.findByRole('button', { name: 'No' }));
  await click(screen.getByRole('button', { name: 'Validate' }));
  expect(onCompleted).toHaveBeenCalledWith(
    [slots[1], slots[3]].map((kept) => ({ ...kept, key: expect.any(String) })),
  );
});

// Three slots are booked under a quota of 1. Releasing 9:00 leaves two, still above the quota, but
// neither is new, so the save must go through with 10:00 and 11:00.
it('gives slots back while more are booked than the quota allows', async () => {
  const booked = ['09:00', '10:00', '11:00'].map((time) => slot(`01T${time}`, { booked: true }));
  const save = vi.fn(async () => {});
  await renderInApp(
    <BusinessMeetingsTimeslotsPicker
      exhibitor={{ id: 'x2' }}
      maxSelectionNb={1}
      save={save}
      onCompleted={() => {}}
    />,
    { api: ({ path }) => (path.endsWith('/partner/x2/businessmeeting/timeslots') ? booked : undefined) },
  );
  await click(await screen.findByRole('button', { name: /^9:00/ }));
  await click(screen.getByRole('button', { name: 'Validate' }));
  await waitFor(() =>
    expect(save).toHaveBeenCalledWith(booked.slice(1).map((kept) => expect.objectContaining(kept))),
  );
});
