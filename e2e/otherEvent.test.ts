/*
 * Follows one registration across two events on the same device. It is made while the server can't
 * be reached, waits in the device's queue, and has to leave it once the app is started in the
 * other event. The platform's records then tell whose name it was sent in.
 */
import { expect, test } from 'vitest';
import { camille } from '#sandbox/demo/people.ts';
import { sessionCases } from '#sandbox/demo/sessionCases.ts';
import { button, signIn, startJourney, unsentActions } from './browser.ts';

const journey = startJourney({ setUp: { anyEvent: true } });

test('an action made offline is sent in its person’s name from another event, after a restart', async () => {
  const device = await journey.newDevice();
  const first = await journey.open('/rive-neuve/en', { device });
  await signIn(first, 'Camille');
  await first.goto(`${journey.sandbox.url}/rive-neuve/en/session/${sessionCases.withoutQuota}`);
  journey.sandbox.faults.push({ path: '/register', connection: 'cut', times: 0 });
  await button(first.locator('.detail-actions'), 'Add to my agenda').tap();
  await expect.poll(() => unsentActions(first)).toEqual(['registertosession']);
  await first.close();
  // Cleared only after the first page is closed, so that the second page has to do the sending.
  journey.sandbox.faults.length = 0;

  const second = await journey.open('/night-council/en', { device });
  await expect.poll(() => unsentActions(second)).toEqual([]);
  const owners = journey.sandbox.platform
    .event('rive-neuve')!
    .all('sessionperson')
    .filter(({ sessionId }) => sessionId === sessionCases.withoutQuota)
    .map(({ personId }) => personId);
  expect(owners).toContain(camille);
});
