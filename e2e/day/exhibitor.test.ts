/*
 * Runs the exhibitor's day without a shell, starting the browser with the arguments of a fake
 * camera, and expects that no problems were recorded.
 */
import { afterAll, expect, test } from 'vitest';
import { startJourney } from '../browser.ts';
import { fakeCamera } from '../partnerworkspace/fakeCamera.ts';
import { wholeDay } from './day.ts';
import { exhibitorDay } from './exhibitorDay.ts';

const camera = fakeCamera();
afterAll(camera.remove);
const journey = startJourney({ prefetch: true }, camera.args);

test('an exhibitor’s day in a browser', wholeDay, async () => {
  const day = await exhibitorDay(journey, camera);
  expect(day.problems).toEqual([]);
});
