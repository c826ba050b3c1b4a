/*
 * Signs a user out of the bundled app on a simulated iOS phone that is offline. The app must
 * restart without the user at once, and report the sign-out when the network returns.
 */
import { expect, test } from 'vitest';
import { button, signIn, startJourney, waitForApp } from './browser.ts';
import { bundleApp, installFakeShell, shellArgs } from './phoneShell.ts';

const journey = startJourney({}, shellArgs);

test('a phone that signs out offline restarts without the user, and tells the server once it is online', async () => {
  const { sandbox } = journey;
  const device = await journey.newDevice();
  await installFakeShell(device, 'iOS');
  const page = await device.newPage();
  await page.goto(await bundleApp(sandbox));
  await waitForApp(page);
  await signIn(page, 'Camille');

  await device.setOffline(true);
  // Emptied first, so that a request to end the session can only stem from this sign-out.
  sandbox.requests.length = 0;
  await button(page, 'Open the menu').click();
  await Promise.all([page.waitForEvent('load'), button(page, 'Log out').click()]);
  await waitForApp(page);
  await page.getByText('Your logout is not complete yet').waitFor();
  expect(await page.evaluate(() => window.velmar?.loggedIn?.())).toBe(false);

  await device.setOffline(false);
  await expect.poll(() => sandbox.requests.some(({ url }) => url.includes('/session/end'))).toBe(true);
  await signIn(page, 'Gwenaëlle');
});
