// @vitest-environment jsdom
import { act } from '@testing-library/react';
import { afterAll, expect, it, vi } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { type Order, quote } from '#sandbox/api/orders/orderDesk.ts';
import { randomFor } from '#sandbox/demo/random.ts';
import {
  back,
  type Call,
  currentStep,
  enterCode,
  fillDetails,
  find,
  next,
  openShop,
  press,
  settle,
  shownTotal,
  type,
} from './fakeShop.ts';

/** Random shoppers on a network that delays, reorders, loses and refuses the responses about their order. */

vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => {});

const seeds = Array.from({ length: 30 }, (_, index) => index + 1);
const centsOf = (text: string | null | undefined) => Math.round(Number(text?.replace(/[€,]/g, '')) * 100);

let runsWithOrder = 0;
let runs = 0;
afterAll(() => expect(runsWithOrder, 'shoppers who ordered').toBeGreaterThanOrEqual(Math.floor(runs / 2)));

it.each(seeds)(
  'bills the amount on screen, once per press, and confirms only what the server did (%i)',
  async (seed) => {
    const random = randomFor(`shopper ${seed}`);
    const held: (() => void)[] = [];
    let isConfirmed = false;

    function network(call: Call) {
      if (!call.route.startsWith('order/')) return call.serve();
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
      const result = fate === 'refused' ? new Response(null, { status: 500 }) : call.serve();
      const { promise, resolve, reject } = withResolvers<unknown>();
      function deliver() {
        if (fate === 'lost') return reject(new TypeError('offline'));
        isConfirmed ||= call.route === 'order/front' && 'orderId' in Object(result);
        resolve(result);
      }
      if (fate === 'prompt') deliver();
      else held.push(deliver);
      return promise;
    }

    const paymentModes = { onBilling: true, online: seed % 2 === 0 };
    const { desk, history, sent } = await openShop({ properties: { paymentModes }, network });
    const product = () => `.product${random.pick(['day', 'day', 'visitor', 'workshop', 'pack'])}`;
    const goOn = () => fillDetails().then(next);
    const deliverAny = () => held.splice(held.indexOf(random.pick(held)), 1)[0]?.();
    const clearOrEnterCode = () =>
      find('.discountcode')
        ? press('.discountcode button')
        : enterCode(random.pick(['HALF', 'GUEST', 'GUEST', 'OLD', 'X']));
    const actions = [
      () => press(`${product()} .incqty`),
      () => type(`${product()} .qtyinput`, random.pick(['0', '1', '3', '7'])),
      clearOrEnterCode,
      clearOrEnterCode,
      () => press(`.paymentmode:nth-of-type(${random.pick([1, 2])}) input`),
      () => press('[role=alert] button'),
      () => random.pick([back, () => act(history.back), () => act(history.forward)])(),
      ...Array(4).fill(goOn),
      ...Array(3).fill(() => held.length > 0 && deliverAny()),
    ];

    for (let turn = 0; turn < 120 && !isConfirmed; turn++) {
      const action = random.pick(actions);
      const before = {
        step: currentStep(),
        cents: centsOf(shownTotal()),
        orders: sent('order/front').length,
      };
      await action();
      await settle();

      const created = sent('order/front').slice(before.orders);
      expect(created.length).toBeLessThanOrEqual(action === goOn && before.step === 'Summary' ? 1 : 0);
      for (const { body } of created) {
        expect(quote(desk, body).due.gross).toBe(before.cents);
        expect(body.paymentMode === 'free').toBe(before.cents === 0);
      }
      expect(Boolean(find('.tone-success') ?? find('#payment'))).toBe(isConfirmed);
    }

    const placed = sent('order/front').length;
    for (const move of [history.back, history.forward]) {
      act(move);
      await settle();
    }
    expect(sent('order/front')).toHaveLength(placed);
    // Only an online order that nobody paid may be placed again.
    expect((desk.all('order') as Order[]).filter(({ status }) => status !== 'pending').length).toBeLessThan(
      2,
    );
    runs++;
    if (placed > 0) runsWithOrder++;
  },
);
