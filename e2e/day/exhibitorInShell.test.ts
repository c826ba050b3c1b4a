import { afterAll, expect, test } from 'vitest';
import { startJourney } from '../browser.ts';
import { fakeCamera } from '../partnerworkspace/fakeCamera.ts';
import { shellArgs } from '../phoneShell.ts';
import { wholeDay } from './day.ts';
import { exhibitorDay } from './exhibitorDay.ts';

const camera = fakeCamera();
afterAll(camera.remove);
const journey = startJourney({}, [...camera.args, ...shellArgs]);

test('an exhibitor’s day in a phone shell, from local files', wholeDay, async () => {
  const day = await exhibitorDay(journey, camera, { shell: 'Windows' });
  expect(day.problems).toEqual([]);
  expect([...day.loadedFiles].join(' ')).toContain('.wasm');
});
