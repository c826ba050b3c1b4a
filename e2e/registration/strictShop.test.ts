/*
 * Orders one ticket twice in a browser, canceling the first payment and completing the second,
 * then compares the sandbox's request log with the address that the buyer came back to.
 */
import { expect, it } from 'vitest';
import { button, startJourney } from '../browser.ts';
import { addDayPass, checkOut } from './ticketShop.ts';

const journey = startJourney({ strict: true });

/** On the least convenient platform that the app must work with, as in `strictPlatform.test.ts`. */
it('sells a ticket with the discount of a link, although the first payment is canceled', async () => {
  const { requests, url } = journey.sandbox;
  const page = await journey.open('/rive-neuve/en/registration/tickets?discount=HALF');
  // The wait shows that the link's code still applies to the second order: half of 9.50 is the
  // 4.75 below.
  async function order() {
    await addDayPass(page);
    await button(page, 'Remove the code HALF').waitFor();
    await checkOut(page, 'ana@example.org');
    await button(page, 'Proceed to payment').click();
  }
  await order();
  await button(page, 'Cancel the payment').click();
  await button(page, 'Back to the tickets').click();
  await order();
  await button(page, 'Pay').click();
  await page.getByText(/Your order RN-\d+ for €4.75 has been processed/).waitFor();

  const validations = requests.filter((request) => request.url.endsWith('/order/front/validate'));
  const { searchParams } = new URL(page.url());
  const returned = Object.fromEntries(searchParams);
  expect(new URL(page.url()).origin).toBe(url);
  delete returned.action;
  delete returned.purchasestep;
  // toMatchObject also compares an array's length, so a validation sent for the canceled payment
  // would fail the test.
  expect(validations).toMatchObject([
    { status: 200, body: { action: 'accepted', orderArguments: returned } },
  ]);
});
