import { expect, test } from 'vitest';
import { button, startJourney, waitForApp } from '../browser.ts';
import { openFromMenu } from '../day/day.ts';
import { bundleApp, installFakeShell, shellArgs } from '../phoneShell.ts';
import { addDayPass, checkOut } from './ticketShop.ts';

const journey = startJourney({}, shellArgs);

test('a phone pays in a window of the app, which keeps its own page whatever becomes of the payment', async () => {
  const device = await journey.newDevice();
  await installFakeShell(device, 'iOS');
  const page = await device.newPage();
  const app = await bundleApp(journey.sandbox);
  await page.goto(app);
  await waitForApp(page);
  await openFromMenu(page, 'Tickets');
  await addDayPass(page);
  await checkOut(page, 'ines@example.org');

  const paymentPages = `${journey.sandbox.url}/payment/**`;
  await device.route(paymentPages, (route) => route.abort());
  const [errorPage] = await Promise.all([
    page.waitForEvent('popup'),
    button(page, 'Proceed to payment').click(),
  ]);
  await expect.poll(() => errorPage.url()).toMatch(/^chrome-error:/);
  await errorPage.close();
  await page.getByText(/Your order RN-\d+ is waiting for its payment/).waitFor();
  await device.unroute(paymentPages);

  const [provider] = await Promise.all([
    page.waitForEvent('popup'),
    button(page, 'Continue to payment').click(),
  ]);
  await button(provider, 'Pay').click();
  await page.getByText(/Your order RN-\d+ for €9.50 has been processed/).waitFor();
  expect([page.url(), device.pages().length]).toEqual([app, 1]);

  await openFromMenu(page, 'Tickets');
  await addDayPass(page);
});
