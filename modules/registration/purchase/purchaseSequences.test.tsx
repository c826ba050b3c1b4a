// @vitest-environment jsdom
import { act } from '@testing-library/react';
import { afterAll, expect, it, vi } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { type Order, type OrderBody, quote } from '#sandbox/api/orders/orderDesk.ts';
import { randomFor } from '#sandbox/demo/random.ts';
import type { EventStore } from '#sandbox/store.ts';
import {
  back,
  type Call,
  currentStep,
  enterCode,
  find,
  next,
  openShop,
  press,
  settle,
  shownTotal,
  type,
} from './fakeShop.ts';
import { unitPrice } from './order/money.ts';
import type { Product } from './order/orderTypes.ts';

/**
 * Random shoppers on a network that delays, reorders, loses and refuses the responses about their order, while the
 * organiser changes the prices.
 */

vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => {});

/**
 * The number in a test's title selects its random stream and, by being odd or even, the payment
 * modes on offer.
 */
const seeds = Array.from({ length: 30 }, (_, index) => index + 1);
/**
 * Compares amounts as whole cents: "€1,234.50" becomes 123450. Missing text gives NaN, which
 * equals no amount.
 */
const centsOf = (text: string | null | undefined) => Math.round(Number(text?.replace(/[€,]/g, '')) * 100);

/**
 * Values come in document order, on which the reading of the mail as first and the company as
 * second relies.
 */
const typedIn = (selector: string) =>
  [...document.querySelectorAll<HTMLInputElement>(`.personpurchase ${selector} input`)].map(
    ({ value }) => value,
  );

/** What a shopper has seen last of the order's prices, people and billing details. */
const seen = {
  prices: [] as number[],
  buyer: [] as string[],
  billing: [] as string[],
  holders: [] as string[],
};
/**
 * Each part is overwritten only while it is on screen, so what was typed or shown on an earlier
 * step is still known when the order is sent.
 */
function look() {
  if (find('.buyerform'))
    Object.assign(seen, { buyer: typedIn('.buyerform'), billing: typedIn('.orderform') });
  if (!find('.purchasesummary .basketitems')) return;
  const textsOf = (selector: string) =>
    [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
  // A holder's mail stands in parentheses. A line without them gives an empty string, which the
  // comparison filters out.
  seen.holders = textsOf('.holder').map((line) => /\((.*)\)/.exec(line)?.[1] ?? '');
  seen.prices = textsOf('.basketitem .allprice').map(centsOf);
}

function expectWhatWasSeen(desk: EventStore, { buyerinfos, order, items = [], paymentMode }: OrderBody) {
  // One entry per ticket: a quantity of 2 at 15.00 gives 1500 and 1500, to be matched with the
  // summary's rows in the same order.
  const prices = items.flatMap(({ productId, quantity }) =>
    Array(quantity).fill(Math.round(unitPrice(desk.get('product', productId) as Product).ttc * 100)),
  );
  // Any price is free with a code for all of it.
  if (paymentMode !== 'free') expect(seen.prices).toEqual(prices);
  const [mail, company = ''] = seen.buyer;
  expect([buyerinfos?.mail, buyerinfos?.company ?? '']).toEqual([mail, company]);
  // A free order must carry no billing details, even if some had been typed before it became free.
  expect(order).toEqual(paymentMode === 'free' ? {} : { city: seen.billing[0] });
  const people = items.flatMap(({ infos = [] }) => infos.filter(Boolean));
  expect(people.map((holder) => holder?.mail)).toEqual(seen.holders.filter(Boolean));
  // A ticket's form doesn't ask for the company, so only the buyer's own ticket has one.
  for (const holder of people) expect(holder?.company ?? '').toBe(holder?.mail === mail ? company : '');
}

/**
 * Guards against shoppers who wander about without ordering, which would let the checks of an
 * order pass unused. With all 30 runs complete, at least 15 must have ordered.
 */
let runsWithOrder = 0;
let runs = 0;
afterAll(() => expect(runsWithOrder, 'shoppers who ordered').toBeGreaterThanOrEqual(Math.floor(runs / 2)));

it.each(seeds)(
  'bills the amount on screen, once per press, and confirms only what the server did (%i)',
  async (seed) => {
    const random = randomFor(`shopper ${seed}`);
    // Responses that wait for a later turn to deliver them.
    const held: (() => void)[] = [];
    let isConfirmed = false;

    function network(call: Call) {
      if (!call.route.startsWith('order/')) return call.serve();
      // Repeats are weights: of nine entries three are prompt, four late, one lost and one
      // refused.
      const fate = random.pick([
        'prompt',
        'prompt',
        'prompt',
        'late',
        'late',
        'late',
        'late',
        'lost',
        'refused',
      ]);
      // A refused call never reaches the desk. A lost one does, so its order exists although the
      // shopper only gets an error.
      const result = fate === 'refused' ? new Response(null, { status: 500 }) : call.serve();
      const { promise, resolve, reject } = withResolvers<unknown>();
      function deliver() {
        if (fate === 'lost') return reject(new TypeError('offline'));
        // Set on delivery and not on serving, because until then the page cannot know of the
        // order. Object() lets "in" work on a result that is null or a primitive.
        isConfirmed ||= call.route === 'order/front' && 'orderId' in Object(result);
        resolve(result);
      }
      // Lost and refused calls wait as well, so failures can also arrive late and out of order.
      if (fate === 'prompt') deliver();
      else held.push(deliver);
      return promise;
    }

    const paymentModes = { onBilling: true, online: seed % 2 === 0 };
    const { desk, history, sent } = await openShop({ properties: { paymentModes }, network });
    const product = () => `.product${random.pick(['day', 'day', 'visitor', 'workshop', 'pack'])}`;
    // Fills only what is empty, so that the values typed by other actions survive until the order.
    const fillIn = async (selector: string, value: string) => {
      if (!find<HTMLInputElement>(selector)?.value) await type(selector, value);
    };
    async function goOn() {
      await fillIn('.buyerform input', 'ada@example.org');
      await fillIn('.orderform input', 'Nantes');
      // Has to come after the filling and before the step changes, or the values just typed would
      // be missed.
      look();
      await next();
    }
    // The last check of the price and the order follow each other at once.
    const changePrice = () =>
      find('.purchasepayment') ??
      desk.put('product', {
        id: random.pick(['day', 'visitor', 'workshop']),
        price: random.pick([0, 11, 15]),
      });
    // Picks any waiting response, so a later one may overtake an earlier one. Removing it ensures
    // that it is delivered once.
    const deliverAny = () => held.splice(held.indexOf(random.pick(held)), 1)[0]?.();
    const clearOrEnterCode = () =>
      find('.discountcode')
        ? press('.discountcode button')
        : enterCode(random.pick(['HALF', 'GUEST', 'GUEST', 'OLD', 'X']));
    // Going on and delivering are repeated to make progress likely: they fill four and three of
    // the 19 entries.
    const actions = [
      () => press(`${product()} .incqty`),
      () => type(`${product()} .qtyinput`, random.pick(['0', '1', '3', '7'])),
      clearOrEnterCode,
      clearOrEnterCode,
      () => press(`.paymentmode:nth-of-type(${random.pick([1, 2])}) input`),
      () => press('[role=alert] button'),
      changePrice,
      () => type('.buyerform input', random.pick(['ada@example.org', 'ada@example.com'])),
      () => type('.buyerform .entityfield:nth-of-type(2) input', random.pick(['Acme', 'Bolt', ''])),
      () => type('.orderform input', random.pick(['Nantes', 'Brest'])),
      () => type('.ticket-idx-0-0 input', random.pick(['bo@example.org', 'cy@example.org'])),
      () => random.pick([back, () => act(history.back), () => act(history.forward)])(),
      ...Array(4).fill(goOn),
      ...Array(3).fill(() => held.length > 0 && deliverAny()),
    ];

    /** The total on screen at a press on "Proceed to payment", until it has placed an order or led back. */
    let pressedAt: number | undefined;
    // Ends at the first confirmation, or after 120 turns for a shopper who never gets that far.
    for (let turn = 0; turn < 120 && !isConfirmed; turn++) {
      const action = random.pick(actions);
      const before = sent('order/front').length;
      // Read before the action, as the press may change the page. Any other action on the summary
      // withdraws the press, while on later steps it stays valid, since a late check can place the
      // order some turns afterwards.
      if (currentStep() === 'Summary') pressedAt = action === goOn ? centsOf(shownTotal()) : undefined;
      look();
      await action();
      await settle();

      const created = sent('order/front').slice(before);
      // Without an open press no order may go out, and with one at most a single order.
      expect(created.length).toBeLessThanOrEqual(pressedAt === undefined ? 0 : 1);
      for (const { body } of created) {
        // Quoted at the desk's present prices, so a price changed since the press must have
        // stopped the order.
        expect(quote(desk, body).due.gross).toBe(pressedAt);
        expect(body.paymentMode === 'free').toBe(pressedAt === 0);
        expectWhatWasSeen(desk, body);
        // Uses up the press: an order in a later turn needs a new one.
        pressedAt = undefined;
      }
      // Checked each turn in both directions: a late, lost or refused response must not show
      // success or the payment form, and a delivered order must show one of them.
      expect(Boolean(find('.tone-success') ?? find('#payment'))).toBe(isConfirmed);
    }

    const placed = sent('order/front').length;
    // Moving through the history mounts steps again, which must not place another order.
    for (const move of [history.back, history.forward]) {
      act(move);
      await settle();
    }
    expect(sent('order/front')).toHaveLength(placed);
    // Only an online order that nobody paid may be placed again, or one whose ticket is for somebody else now.
    const holders = (desk.all('order') as Order[])
      .filter(({ status }) => status !== 'pending')
      .map(({ items }) => items?.[0]?.infos?.[0]?.mail);
    // The set drops repeated mails, so the lists are equal only if no first ticket's holder occurs
    // in two of these orders.
    expect(holders).toEqual([...new Set(holders)]);
    // Reached only if every check has passed, so a failed run counts in neither total.
    runs++;
    if (placed > 0) runsWithOrder++;
  },
);
