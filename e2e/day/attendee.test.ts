/*
 * Plays the shared attendee scenario in a browser; its steps assert for themselves, and the
 * problems gathered on the way must be none.
 */
import { expect, test } from 'vitest';
import { startJourney } from '../browser.ts';
import { attendeeDay } from './attendeeDay.ts';
import { onTheSecondDay, wholeDay } from './day.ts';

const journey = startJourney({ ...onTheSecondDay, motion: true, prefetch: true });

test('an attendee’s day in a browser', wholeDay, async () => {
  const day = await attendeeDay(journey);
  expect(day.problems).toEqual([]);
});
