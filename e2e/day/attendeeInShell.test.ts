/*
 * Runs the attendee's day with the Android shell option, then expects no recorded problems. It
 * also joins the paths of the loaded build files and looks for four fragments in them, each of
 * which must have loaded during the day.
 */
import { expect, test } from 'vitest';
import { startJourney } from '../browser.ts';
import { shellArgs } from '../phoneShell.ts';
import { attendeeDay } from './attendeeDay.ts';
import { onTheSecondDay, wholeDay } from './day.ts';

const journey = startJourney(onTheSecondDay, shellArgs);

test('an attendee’s day in a phone shell, from local files', wholeDay, async () => {
  const day = await attendeeDay(journey, { shell: 'Android' });
  expect(day.problems).toEqual([]);
  const files = [...day.loadedFiles].join(' ');
  for (const part of ['workers/globalsearch', 'icsgeneration/ics.js', 'excelWriter', '.woff2']) {
    expect(files).toContain(part);
  }
});
