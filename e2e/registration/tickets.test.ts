/*
 * Takes buyers through the ticket shop against the sandbox, from filling a basket to a paid,
 * canceled, failed or unfinished order. The tests act through the page, while the sandbox's list
 * of faults breaks chosen responses and its request log tells how many orders or validations were
 * really sent. The ordering helpers stop at the summary, so a test presses the payment button
 * itself and decides what becomes of the payment.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousA11yViolations } from '../accessibility.ts';
import { button, desktop, startJourney } from '../browser.ts';
import { addDayPass, checkOut } from './ticketShop.ts';

const journey = startJourney();

const shop = (language: string) => `/rive-neuve/${language}/registration/tickets`;
/**
 * The ending leaves out requests to order/front/check and order/front/validate. The mail address
 * is searched in the whole body, so a test that counts orders needs an address of its own.
 */
const ordersOf = (mail: string) =>
  journey.sandbox.requests.filter(
    ({ url, body }) => url.endsWith('/order/front') && JSON.stringify(body).includes(mail),
  );

/** Presses Tab until the focus is on the element, then types; each text after the first goes to the next field. */
async function tabTo(page: Page, selector: string, ...texts: string[]) {
  const target = page.locator(selector).first();
  await target.waitFor();
  // The focus is checked before a key is pressed, so an element that already has it gets no Tab.
  // After 41 presses without success the loop gives up instead of circling the page forever.
  for (
    let presses = 0;
    !(await target.evaluate((element) => element === document.activeElement));
    presses++
  ) {
    if (presses > 40) throw new Error(`Tab does not reach ${selector}`);
    await page.keyboard.press('Tab');
  }
  for (const [index, text] of texts.entries()) {
    // The first text goes where the focus is, so three texts take two Tabs between them.
    if (index > 0) await page.keyboard.press('Tab');
    await page.keyboard.type(text);
  }
}

async function orderDayPass(page: Page, mail: string, provider?: string) {
  await addDayPass(page);
  await checkOut(page, mail, provider);
}

it('sells a bundle and a workshop by keyboard alone, and bills the amount on screen', async () => {
  const page = await journey.open(shop('en'), { viewport: desktop });
  const violations: string[] = [];
  async function goOn() {
    violations.push(...(await seriousA11yViolations(page)));
    // Playwright types a newline as the Enter key, and in the steps below a space as the Space
    // key.
    await tabTo(page, '.allownext', '\n');
  }
  await tabTo(page, '[aria-label="Add one: Team pack"]', ' ');
  await tabTo(page, '[aria-label="Quantity: Carpentry workshop"]', '1');
  await tabTo(page, '.discountcodes input', 'half\n');
  await button(page, 'Remove the code half').waitFor();
  // Going on before the summary is idle again could catch a total without the discount.
  await page.locator('.basketsummary[aria-busy=false] .baseprice').first().waitFor();
  await goOn();

  await tabTo(page, '.buyerform input', 'Maud', 'Lefèvre', 'maud@example.org');
  await tabTo(page, '.orderform input', '4 quai des Tanneurs', '44000', 'Nantes');
  await goOn();

  // Markup in a name must come out as plain text: the summary is searched for the tags themselves.
  await tabTo(page, '.ticket-idx-0-1 input', '<b>Ana</b>', 'Costa', 'ana@example.org');
  await tabTo(page, '.ticket-idx-0-2 input', 'Sam', 'Okoro', 'sam@example.org');
  await tabTo(page, '.ticket-idx-1-0 input', 'Lou', 'Perrin', 'lou@example.org');
  await goOn();

  await page.getByText('<b>Ana</b> Costa').waitFor();
  expect(await page.locator('.basketsummary .column-price .allprice').textContent()).toBe('€141');
  await goOn();

  await page.getByText('€141.00').waitFor();
  await tabTo(page, 'button', '\n');
  await page.getByText(/Your order RN-\d+ for €141 has been processed/).waitFor();
  // goOn gathered the violations of four pages; checking them last lets the purchase run to its
  // end first.
  expect(violations).toEqual([]);
  expect(ordersOf('maud@example.org')).toHaveLength(1);
});

it('reports a payment that was given up, and validates one again whose response was lost', async () => {
  const page = await journey.open(shop('fr'), { locale: 'fr-FR' });
  await orderDayPass(page, 'leo@example.org', 'PayPal');
  await button(page, 'Passer au paiement').click();
  await button(page, 'Annuler le paiement').click();
  await page.getByText('La transaction a été interrompue').waitFor();

  // What a link says of another payment must not reach this one.
  await page.goto(`${journey.sandbox.url}${shop('fr')}?cancel=true&orderid=old`);
  await orderDayPass(page, 'leo@example.org', 'PayPal');
  await button(page, 'Passer au paiement').click();
  // With the response to the validation cut off, the page cannot know the outcome. The button of
  // its unknown state asks again, and that second answer brings the success.
  journey.sandbox.faults.push({ path: 'order/front/validate', connection: 'cutBody' });
  await button(page, 'Payer').click();
  await page.locator('.tone-unknown button').click();
  await page.locator('.tone-success', { hasText: '9,50' }).waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);
});

it('adds a ticket at each press, although the first total appears under the finger', async () => {
  const page = await journey.open(shop('en'));
  const add = button(page, 'Add one: Day pass');
  // Just above the footer, where the total appears.
  await add.evaluate((element) => {
    element.style.scrollMarginBottom = '80px';
    element.scrollIntoView({ block: 'end' });
  });
  // The position is measured once and the taps go to that point. Calling tap() on the button would
  // find it anew and hide a shift of the layout.
  const { x, y } = (await add.boundingBox())!;
  for (let press = 0; press < 3; press++) await page.touchscreen.tap(x + 20, y + 20);
  expect(await page.getByLabel('Quantity: Day pass').inputValue()).toBe('3');
});

it('asks before a basket is lost, and does not thank for a payment that the server did not validate', async () => {
  const page = await journey.open(shop('en'));
  await addDayPass(page);
  await page.getByRole('link', { name: 'Exhibitors' }).last().click();
  await button(page, 'No').click();
  await checkOut(page, 'zoe@example.org');
  await button(page, 'Proceed to payment').click();
  await button(page, 'Pay, but fail the validation').click();
  await page.getByText('has not been processed because the payment was not accepted').waitFor();
  await button(page, 'Back to the tickets').click();
  await page.locator('.basketitem').first().waitFor();
});

it('makes no second bill after an order whose response was lost', async () => {
  const page = await journey.open(shop('en'));
  await orderDayPass(page, 'max@example.org');
  await page.getByText('Payment by invoice').click();
  // The press checks the price first.
  journey.sandbox.faults.push(
    { path: 'order/front/check', delay: 0 },
    { path: 'order/front', connection: 'cutBody' },
  );
  await button(page, 'Proceed to payment').dblclick();
  await page.getByText(/already ordered.*max@example.org/).waitFor();
  await page.goBack();
  await page.goForward();
  await page.getByText(/already ordered.*max@example.org/).waitFor();
  // The count() below does not wait, so it sees the page as the press has left it.
  await button(page, 'Proceed to payment').click();
  // A press that sends an order leaves the summary at once, before the server has seen the request.
  expect(await page.locator('.purchasesummary').count()).toBe(1);
  expect(ordersOf('max@example.org')).toHaveLength(1);
});

it('lets a buyer who comes back from the payment page on their own go on paying, or start again', async () => {
  const validations = () => journey.sandbox.requests.filter(({ url }) => url.endsWith('/validate')).length;
  // Validations of earlier tests may be in the log, so the test compares with this count rather
  // than with zero.
  const before = validations();
  // Gives the browser a page before the shop, for the last Back to return to.
  const page = await journey.open('/rive-neuve/en');
  await page.goto(journey.sandbox.url + shop('en'));
  await orderDayPass(page, 'bea@example.org');
  await button(page, 'Proceed to payment').click();
  await button(page, 'Pay').waitFor();
  const order = await page.locator('main > p').first().innerText();
  const unfinished = page.getByText(`Your order ${order} is waiting for its payment.`);

  await page.goBack();
  await unfinished.waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);
  await page.reload();
  await button(page, 'Continue to payment').click();
  await button(page, 'Pay').waitFor();
  await page.goBack();
  await unfinished.waitFor();
  // One press of Back leaves the shop.
  await page.goBack();
  await page.getByText('Good to know').waitFor();
  await page.goto(journey.sandbox.url + shop('en'));
  // Starting again drops the waiting order: after the reload the tickets must show, not the order.
  await button(page, 'Back to the tickets').click();
  await page.reload();
  await page.locator('.basketitem').first().waitFor();
  expect(validations()).toBe(before);
});

it('keeps the number of tickets when the page is scrolled over it', async () => {
  const page = await journey.open(shop('en'), { viewport: desktop });
  const quantity = page.getByLabel('Quantity: Carpentry workshop');
  await quantity.fill('2');
  // The field has the focus from fill() and now the pointer, the state in which a browser may turn
  // the wheel into a change of a number.
  await quantity.hover();
  await page.mouse.wheel(0, 100);
  // Once the page has scrolled, the wheel has been handled and the value can be read.
  await page.waitForFunction(() => document.querySelector('.app-page')!.scrollTop > 0);
  expect(await quantity.inputValue()).toBe('2');
});
