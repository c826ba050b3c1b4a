/*
 * Buys tickets in an app page inside a fake phone shell, where the payment opens in a second
 * window. The app's page must survive a failure of that window and find the unfinished order again
 * after a restart. A second test covers the page that turns an address into a payment form.
 */
import { expect, test } from 'vitest';
import { button, startJourney, waitForApp } from '../browser.ts';
import { openFromMenu } from '../day/day.ts';
import { bundleApp, installFakeShell, shellArgs } from '../phoneShell.ts';
import { addDayPass, checkOut } from './ticketShop.ts';

const journey = startJourney({}, shellArgs);

test('a phone pays in a window of the app, which keeps its own page whatever becomes of the payment', async () => {
  const device = await journey.newDevice();
  await installFakeShell(device, 'iOS');
  const app = await bundleApp(journey.sandbox);
  async function startApp() {
    const page = await device.newPage();
    await page.goto(app);
    await waitForApp(page);
    await openFromMenu(page, 'Tickets');
    return page;
  }
  let page = await startApp();
  await addDayPass(page);
  await checkOut(page, 'ines@example.org');

  const paymentPages = `${journey.sandbox.url}/payment/**`;
  await device.route(paymentPages, (route) => route.abort());
  // The wait starts before the click; a window that opened before anyone listened would be missed.
  const [errorPage] = await Promise.all([
    page.waitForEvent('popup'),
    button(page, 'Proceed to payment').click(),
  ]);
  await expect.poll(() => errorPage.url()).toMatch(/^chrome-error:/);
  await errorPage.close();
  await page.getByText(/Your order RN-\d+ is waiting for its payment/).waitFor();
  await device.unroute(paymentPages);

  // The phone ends the app, as it may while the buyer is in their bank's.
  await page.close();
  page = await startApp();

  const [provider] = await Promise.all([
    page.waitForEvent('popup'),
    button(page, 'Continue to payment').click(),
  ]);
  await button(provider, 'Pay').click();
  await page.getByText(/Your order RN-\d+ for €9.50 has been processed/).waitFor();
  // One page left means that the payment window has closed, and the app's page is still at its
  // first address.
  await expect.poll(() => [page.url(), device.pages().length]).toEqual([app, 1]);

  await openFromMenu(page, 'Tickets');
  await addDayPass(page);
});

test('a link to the page that sends the payment form sends nothing from an ordinary browser by itself', async () => {
  const page = await (await journey.newDevice()).newPage();
  // In the DOM, a field named submit hides the form's method of that name, yet the form must be
  // sent. In the encoded body the angle brackets become %3C and %3E.
  const form = { url: 'https://shop.example/pay', verb: 'post', parameters: { submit: '<b>' } };
  // Sends the form's body back as the page, so the text awaited below is what was posted.
  await page.route(form.url, (route) => route.fulfill({ body: route.request().postData() ?? '' }));
  await page.goto(`${journey.sandbox.url}/payment.html#${encodeURIComponent(JSON.stringify(form))}`);
  await button(page, 'Continue to shop.example').click();
  await page.getByText('submit=%3Cb%3E').waitFor();
});
