/** Léo buys a day pass at half price, on a train that keeps entering tunnels. */

import { expect, test } from 'vitest';
import { button, startJourney } from '../browser.ts';
import { addDayPass, checkOut } from '../registration/ticketShop.ts';
import { acceptedWrites, type Day, openFromMenu, startDay, wholeDay } from './day.ts';

const journey = startJourney({ prefetch: true });

const mail = 'leo@example.org';

test('a ticket buyer’s day', wholeDay, async () => {
  const day = await startDay(journey);
  // This outage leaves the shop on its error page, and fillsHisBasket relies on that: its first
  // step presses the "Retry" button found here.
  await day.offline(async () => {
    await day.restart();
    await findsTheShopOutOfReach(day);
  });
  await fillsHisBasket(day);
  await checkOut(day.page, mail, 'PayPal');
  await goesToThePayment(day);
  // The answer to the payment is out of reach, so the app must show an unknown outcome. Showing it
  // again after a restart proves that the pending payment is remembered across a reload.
  await day.offline(async () => {
    await button(day.page, 'Pay').click();
    await hearsNothingOfHisPayment(day);
    await day.restart();
    await hearsNothingOfHisPayment(day);
  });
  await learnsThatHeHasPaid(day);
  thePlatformHoldsHisOrder(day);
  expect(day.problems).toEqual([]);
});

async function findsTheShopOutOfReach({ page }: Day) {
  await openFromMenu(page, 'Tickets');
  await button(page, 'Retry').waitFor();
}

async function fillsHisBasket({ page }: Day) {
  await button(page, 'Retry').click();
  await addDayPass(page);
  await page.locator('.discountcodes input').fill('HALF');
  await page.keyboard.press('Enter');
  await button(page, 'Remove the code HALF').waitFor();
}

async function goesToThePayment({ page, offline }: Day) {
  // The first attempt must fail visibly and leave no order behind, so that the second attempt
  // places the only one.
  await offline(async () => {
    await button(page, 'Proceed to payment').click();
    await page.getByText('Your order has not been placed').waitFor();
    await button(page, 'Retry').waitFor();
  });
  await button(page, 'Retry').click();
  // The basket is busy while it reloads. Waiting for it to settle keeps the next press from
  // hitting a summary that is still changing.
  await page.locator('.basketsummary[aria-busy=false]').waitFor();
  await button(page, 'Proceed to payment').click();
  await page.getByText('€4.75').waitFor();
  await button(page, 'Pay').waitFor();
}

async function hearsNothingOfHisPayment({ page }: Day) {
  await page.locator('.tone-unknown').waitFor();
}

async function learnsThatHeHasPaid({ page }: Day) {
  // Asks again about the same payment. The success message must carry the amount, €4.75, which the
  // order stores as 475 cents.
  await button(page, 'Retry').click();
  await page.locator('.tone-success', { hasText: '€4.75' }).waitFor();
}

function thePlatformHoldsHisOrder({ event, sandbox }: Day) {
  expect(event.all('order').filter((order) => JSON.stringify(order.buyerinfos).includes(mail))).toMatchObject(
    [{ status: 'paid', cents: 475, discountCodes: ['HALF'], items: [{ quantity: 1 }] }],
  );
  // "Proceed to payment" was pressed twice and the outcome was asked for again, yet one order and
  // one validation may have been accepted. A duplicate of either would lengthen this list.
  expect(acceptedWrites(sandbox)).toEqual(['order/front', 'order/front/validate']);
}
