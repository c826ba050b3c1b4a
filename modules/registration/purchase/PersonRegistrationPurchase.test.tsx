// @vitest-environment jsdom
import { act, screen } from '@testing-library/react';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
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
  purchaseStep,
  type ShopOptions,
  settle,
  shownTotal,
  type,
} from './fakeShop.ts';
import { forgetPayment } from './payment/unfinishedPayment.ts';

/**
 * textContent joins neighbouring elements without a space, which is why some expected texts run
 * together, as in 'Payment errorBack to the tickets'.
 */
const text = () => document.querySelector('.personpurchase')?.textContent;
const retry = async () => {
  // getByRole throws unless exactly one button matches, so a retry also proves that the page
  // offers one.
  act(() => screen.getByRole('button', { name: /again|retry/i }).click());
  await settle();
};
/**
 * For a check or an order, the tests expect 400 and 409 to be told as refusals, while after 500 or
 * 503 the same request may be repeated. The validation of a payment is repeated after a 400 too.
 */
const failure = (status: number) => new Response(null, { status });

/** A network on which the first request to a route has another fate. */
function once(route: string, fate: (call: Call) => unknown): ShopOptions['network'] {
  // Each call of once() has its own flag, so a network must be built anew for each test.
  let isSpent = false;
  return (call) => {
    // The route is compared by its beginning: 'order/front/check' would also catch
    // 'order/front/checkdiscount', and 'order/front' would catch the checks before the order
    // itself.
    if (isSpent || !call.route.startsWith(route)) return call.serve();
    // Spent before the fate is known, so a second request is served normally even while the first
    // is still held back.
    isSpent = true;
    return fate(call);
  };
}

async function toSummary(product = 'workshop') {
  await press(`.product${product} .incqty`);
  await next();
  await fillDetails();
  await next();
  // The step of the ticket holders needs no entry here: with a single ticket, the buyer is already
  // its holder.
  await next();
  expect(currentStep()).toBe('Summary');
}

/**
 * With billing as the only mode, Next on the summary sends the order and confirms it in the page,
 * without the form that leads to a payment provider.
 */
const billingOnly = { paymentModes: { onBilling: true } };

describe('the wizard', () => {
  it('starts at the basket whatever the URL says, and applies the code of a link', async () => {
    const { history } = await openShop({ search: '?purchasestep=3&discount=HALF' });
    expect(history.location.search).toBe('?purchasestep=0&discount=HALF');
    await next();
    expect(text()).toContain('Choose at least one ticket');
    await press('.productworkshop .incqty');
    expect([find('.baseprice')?.textContent, shownTotal()]).toEqual(['€144', '€72']);
  });

  it('follows a press on Next once the running check has passed', async () => {
    const held = withResolvers<void>();
    await openShop({ network: once('order/front/check', (call) => held.promise.then(call.serve)) });
    await press('.productday .incqty');
    // The check is still held back here, so the wizard has to remember this press: nothing presses
    // Next again after held.resolve().
    await next();
    expect(currentStep()).toBe('Your selection');
    held.resolve();
    await settle();
    expect(currentStep()).toBe('Infos');
  });

  it('asks again for templates that failed, and wants every form on screen valid', async () => {
    await openShop({ network: once('entityformtemplate', () => failure(500)) });
    await press('.productworkshop .incqty');
    await next();
    // Only the buyer's form is filled. The order form stays empty, and must hold the wizard at
    // Infos although the form before it is valid.
    await type('.buyerform input', 'ada@example.org');
    await next();
    expect(currentStep()).toBe('Infos');
    expect(find('.orderform .has-error')).not.toBeNull();
  });

  // The columns are a name, the route that is down, the number of presses on Next that lead to the
  // failure, and the step shown once a later press has repeated the request.
  it.each([
    ['the tickets on sale', 'product/front/query', 0, 'Your selection'],
    ['the check of the basket', 'order/front/check', 0, 'Infos'],
    ['the forms', 'entityformtemplate', 1, 'Infos'],
    ['the check of the tickets', 'order/front/check', 2, 'Summary'],
    ['the check of the order', 'order/front/check', 3, 'Summary'],
  ])('repeats %s at a press on Next, once it has failed', async (_what, route, step, reached) => {
    // For steps 0 and 1 the route is down from the start. For 2 and 3 the outage begins just
    // before the last press of the loop, because the same check also guards the basket and would
    // stop the wizard there. With step 3, two presses pass and the third meets the failure.
    let isDown = step < 2;
    await openShop({
      network: (call) => (isDown && call.route.startsWith(route) ? failure(503) : call.serve()),
    });
    await press('.productworkshop .incqty');
    for (let passed = 1; passed <= step; passed++) {
      await fillDetails();
      isDown ||= passed === step;
      await next();
    }
    // This press meets the failure and must show it; the next one, with the network back, must
    // repeat the request and clear the alert.
    await next();
    expect(find('[role=alert]')).not.toBeNull();
    isDown = false;
    await next();
    expect([currentStep(), find('[role=alert]')]).toEqual([reached, null]);
  });

  it('makes the buyer the first holder and refuses an address given twice', async () => {
    await openShop();
    await type('.productday .qtyinput', '2');
    await next();
    await fillDetails();
    await next();
    // Index 0-1 is the second ticket of the first product. Only this one is typed, so the
    // complaint about a duplicate also proves that ticket 0-0 took over the buyer's address.
    await type('.ticket-idx-0-1 input', 'ada@example.org');
    await next();
    expect(text()).toContain('several tickets: ada@example.org');
    await type('.ticket-idx-0-1 input', 'bo@example.org');
    await next();
    expect(currentStep()).toBe('Summary');
  });

  it('asks for the billing details that a free order skipped, once it costs something', async () => {
    const { sent } = await openShop({ properties: billingOnly, search: '?discount=GUEST' });
    await toSummary();
    // Taking the code away raises the total from nothing to €144 while the summary is open, so
    // details that were not needed at Infos are now missing. Two presses on Back return there.
    await press('.discountcode button');
    await next();
    expect(text()).toContain('Some billing details are missing');
    await back();
    await back();
    await fillDetails();
    for (let step = 1; step <= 3; step++) await next();
    // toMatchObject compares the length of an array exactly, so this also proves that one order
    // was sent and that the press stopped by the missing details sent none.
    expect(sent('order/front')).toMatchObject([
      { body: { paymentMode: 'onbilling', order: { city: 'Nantes' } } },
    ]);
    expect(text()).toContain('Your order RN-1001 of an amount of €144');
  });

  it.each([400, 409])(
    'tells a check that was refused (%i) from a lost network, until the order changes',
    async (status) => {
      await openShop({ network: once('order/front/check', () => failure(status)) });
      await press('.productworkshop .incqty');
      expect(find('[role=alert]')?.textContent).toMatch(/^Your order was not accepted.*organiser\.$/);
      // A second ticket makes a different order, which is checked afresh. The refusal was spent on
      // the first check, so this one passes and the alert must go.
      await press('.productworkshop .incqty');
      expect(find('[role=alert]')).toBeNull();
      await next();
      expect(currentStep()).toBe('Infos');
    },
  );

  it('names the tickets that others have bought meanwhile', async () => {
    const { desk } = await openShop();
    await type('.productworkshop .qtyinput', '3');
    await press('.productday .incqty');
    await next();
    // The stock falls after the basket has passed its check, so the wizard can learn of it only by
    // asking again, here on the way back to the basket.
    desk.put('product', { id: 'workshop', stock: 2 });
    desk.put('product', { id: 'day', stock: 0 });
    await back();
    expect(find('[role=alert]')?.textContent).toBe(
      'workshop: only 2 available instead of 3No longer available: day',
    );
    // The notice informs but does not block: Next goes on although the user has not touched the
    // quantities.
    await next();
    expect(currentStep()).toBe('Infos');
  });

  it('checks a code again whose check was lost, instead of going on without it', async () => {
    await openShop({
      search: '?discount=HALF',
      network: once('order/front/checkdiscount', () => failure(503)),
    });
    await press('.productworkshop .incqty');
    expect(text()).toContain('Your code could not be checked.');
    // The press repeats the lost check but does not leave the step, so the buyer sees €72 before
    // going on.
    await next();
    expect([currentStep(), shownTotal()]).toEqual(['Your selection', '€72']);
  });

  it('explains a refused code, and makes the user choose the mode again after a valid one', async () => {
    const { sent } = await openShop();
    await toSummary();
    await enterCode('NOPE');
    expect(text()).toContain('Your discount code is invalid.');
    await enterCode('HALF');
    // Without a new code, this press would have gone straight to the payment, as in the test of
    // the provider's form below. The changed total makes the earlier choice of a mode void.
    await next();
    expect(sent('order/front')).toEqual([]);
    expect(find('[role=alert]')?.textContent).toBe('Please select your payment mode');
  });
});

describe('placing the order', () => {
  it('creates none once the buyer has left the shop while the price was checked', async () => {
    const held = withResolvers<void>();
    let isLast = false;
    const { sent, history } = await openShop({
      properties: billingOnly,
      network: (call) => (isLast ? held.promise.then(call.serve) : call.serve()),
    });
    await toSummary();
    // From here on every request waits, so the press on Next gets no further than the check of the
    // price that comes before the order.
    isLast = true;
    await next();
    act(() => history.push('/demo/sessions'));
    // Leaving an unfinished purchase asks for confirmation, and the address changes only after it.
    act(() => screen.getByRole('button', { name: 'Yes' }).click());
    await settle();
    expect(history.location.pathname).toBe('/demo/sessions');
    // The check now succeeds for a buyer who has gone. Its continuation must notice this, or it
    // would place an order that nobody sees confirmed.
    held.resolve();
    await settle();
    expect(sent('order/front')).toEqual([]);
  });

  it('needs no billing details that are all optional', async () => {
    const { sent } = await openShop({ properties: billingOnly, needsBilling: false });
    await press('.productworkshop .incqty');
    await next();
    await type('.buyerform input', 'ada@example.org');
    // Infos is already on screen, so three presses remain: to the tickets, to the summary, and the
    // one that orders.
    for (let step = 2; step <= 4; step++) await next();
    expect(sent('order/front')).toMatchObject([{ body: { paymentMode: 'onbilling', order: {} } }]);
  });

  it('waits for a code that is being checked, instead of billing the full price', async () => {
    const held = withResolvers<void>();
    const network = once('order/front/checkdiscount', (call) => held.promise.then(call.serve));
    const { sent } = await openShop({ properties: billingOnly, network });
    await toSummary();
    await enterCode('HALF');
    await next();
    held.resolve();
    await settle();
    // Unlike a press during the check of the basket, this one is not carried out later: the total
    // has changed from €144 to €72, and the buyer must agree to it with a new press.
    expect([sent('order/front'), shownTotal()]).toEqual([[], '€72']);
    await next();
    expect(text()).toContain('of an amount of €72');
  });

  it('checks a code that was typed without a press on its button, instead of billing the full price', async () => {
    const { sent } = await openShop({ properties: billingOnly });
    await toSummary();
    await type('.discountcodes input', 'NOPE');
    // Next has to notice the text left in the field and check it first. A refused code stops the
    // order, and so does a valid one until the new total has been seen.
    await next();
    expect(text()).toContain('Your discount code is invalid.');
    await type('.discountcodes input', 'HALF');
    await next();
    expect([sent('order/front'), shownTotal()]).toEqual([[], '€72']);
    await next();
    expect(text()).toContain('of an amount of €72');
  });

  it('confirms an order although the registration has closed since the summary appeared', async () => {
    const { history } = await openShop({
      properties: { ...billingOnly, limitDate: { date: '2999-01-01T18:00:00' } },
    });
    await toSummary();
    // The clock jumps past the limit only now, because the shop has to be open while the basket is
    // filled. Only Date.now is replaced; timers keep running as usual.
    const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.parse('2999-01-03'));
    onTestFinished(() => clock.mockRestore());
    await next();
    expect(text()).toContain('Your order RN-1001');
    // Back and Next would lead to a second order.
    expect(find('.purchasefooter')).toBeNull();
    act(() => history.back());
    await settle();
    // The steps have added entries to the history, yet a single Back must land on the entry with
    // which the shop was opened, not on a step of the finished order.
    expect(history.index, 'one press of Back skips every step').toBe(0);
  });

  it.each([
    [
      'the menu',
      (history: { push(path: string): void }) => act(() => history.push('/demo/registration/tickets')),
    ],
    ['its button', () => press('.tone-success button')],
  ])('sells more after an order, through %s', async (_way, leave) => {
    const { sent, history } = await openShop({ properties: billingOnly });
    // The second round reaches RN-1002 only if the wizard lets go of the first order and its
    // confirmation. Each round uses another address for its buyer.
    for (const count of [1, 2]) {
      await press('.productworkshop .incqty');
      await next();
      await type('.buyerform input', `ada${count}@example.org`);
      await type('.orderform input', 'Nantes');
      for (let step = 2; step <= 4; step++) await next();
      expect(text()).toContain(`Your order RN-100${count}`);
      await leave(history);
      await settle();
      expect(currentStep()).toBe('Your selection');
    }
    expect(sent('order/front')).toHaveLength(2);
  });

  it.each([
    ['billed', 'workshop', billingOnly, '€144', '€180'],
    ['paid online', 'workshop', {}, '€144', '€180'],
    ['free', 'visitor', billingOnly, '€0', '€180'],
  ])('places no %s order at a price that was not on screen', async (_kind, product, properties, old, now) => {
    // jsdom does not implement the submission of forms, and a real browser would leave the page
    // here.
    vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => {});
    const { desk, sent } = await openShop({ properties });
    const prices = () => [find('.basketitem .allprice')?.textContent, shownTotal()];
    await toSummary(product);
    expect(prices()).toEqual([old, old]);
    // The price changes while the summary is open. It appears as €180 because the screen shows 1.2
    // times the desk's 150, and both the basket's line and the total must follow.
    desk.put('product', { id: product, price: 150 });
    await next();
    expect(text()).toContain('The price has changed');
    expect([currentStep(), ...prices()]).toEqual(['Summary', now, now]);
    expect(sent('order/front')).toHaveLength(0);
    // The second press accepts the new price. The visitor's order was free until now and has
    // skipped the billing details, so the test expects no order from it.
    if (product === 'workshop') await next();
    expect(sent('order/front')).toHaveLength(product === 'workshop' ? 1 : 0);
  });

  it('places no order for what has sold out since the summary appeared', async () => {
    const { desk, sent } = await openShop({ properties: billingOnly });
    await toSummary();
    desk.put('product', { id: 'workshop', stock: 0 });
    await next();
    expect([find('.ordererrormessage') !== null, sent('order/front')]).toEqual([true, []]);
  });

  it('says that nothing was ordered when the last check of the price is lost', async () => {
    let isOffline = false;
    const { sent } = await openShop({
      properties: billingOnly,
      network(call) {
        if (!isOffline) return call.serve();
        // Only one request is lost, the check made just before ordering. The order itself was
        // never sent, so the message may say so plainly; when the response to an order is lost, it
        // cannot.
        isOffline = false;
        return Promise.reject(new TypeError('offline'));
      },
    });
    await toSummary();
    isOffline = true;
    await next();
    expect(text()).toContain('Your order has not been placed. Please try again.');
    expect(sent('order/front')).toHaveLength(0);
    await next();
    expect(text()).toContain('Your order RN-1001');
  });

  it('does not show an order as free when its check has errors and no price', async () => {
    const errors = [{ code: 403 }];
    // The answer carries errors and no price at all. Reading the missing price as 0 would show the
    // order as free, so the total has to stay at the price of the tickets.
    await openShop({ network: (call) => (call.route === 'order/front/check' ? { errors } : call.serve()) });
    await toSummary();
    expect(shownTotal()).toBe('€144');
  });

  it('returns to the summary when the response is lost, where the check shows that the order exists', async () => {
    const network = (call: Call) => {
      // The desk serves the request before the response is thrown away, so the order exists
      // although the wizard only sees a lost network. Rejecting first would test the opposite
      // case.
      const response = call.serve();
      return call.route === 'order/front' ? Promise.reject(new TypeError('offline')) : response;
    };
    const { sent, history } = await openShop({ properties: billingOnly, network });
    await toSummary();
    await next();
    expect(text()).toMatch(/something went wrong.*already ordered.*ada@example.org/);
    await next();
    // An address that names the step after the summary must not get past it either, or it could
    // lead to a second order.
    act(() => history.push('?purchasestep=4'));
    await settle();
    expect(currentStep()).toBe('Summary');
    expect(sent('order/front')).toHaveLength(1);
  });

  it('keeps everything when the order is refused', async () => {
    const errors = [{ code: 201 }, { code: 201 }, { code: 403 }];
    await openShop({ network: (call) => (call.route === 'order/front' ? { errors } : call.serve()) });
    await toSummary();
    await next();
    // Three errors with two different codes give two messages.
    expect(document.querySelectorAll('.ordererrormessage')).toHaveLength(2);
    // Without Next, the refused order cannot be sent again as it is; Back is the way to change it.
    expect(find('.purchasefooter')?.textContent).toBe('Back');
    await back();
    expect(text()).toMatch(/ada@example.org.*€144/);
  });

  it.each([400, 409])(
    'says that an order was refused (%i), not that it may have been recorded',
    async (status) => {
      // The route is compared in full, so the checks below 'order/front/' still pass and only the
      // order itself is refused.
      await openShop({ network: (call) => (call.route === 'order/front' ? failure(status) : call.serve()) });
      await toSummary();
      await next();
      expect(text()).toContain('Your order was not accepted as it is.');
      await back();
      expect(text()).toMatch(/ada@example.org.*€144/);
      expect(text()).not.toContain('recorded');
    },
  );

  it("posts the provider's form once, with exactly its fields", async () => {
    const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => {});
    await openShop();
    await toSummary();
    await next();
    // The submission may come after the press has settled, so it is polled for instead of being
    // expected at once.
    await expect.poll(() => submit.mock.calls).toHaveLength(1);
    // A mock's contexts hold the `this` of each call, which is here the form that was submitted.
    const form = submit.mock.contexts[0] as HTMLFormElement;
    expect([...new FormData(form).keys()]).toEqual(['eventid', 'orderid', 'token', 'submit']);
    // The button lets the buyer post the same form by hand if the page has not moved on, hence the
    // second call.
    await press('#payment button');
    expect(submit).toHaveBeenCalledTimes(2);
    submit.mockRestore();
  });
});

describe('Back from the provider', () => {
  /** Browsers restore a page as it was, and raise only this event. */
  const restorePage = async () => {
    // A browser sets `persisted` only when it brings a page back from its cache. The Event
    // constructor ignores such a property, so it is assigned afterwards.
    act(() => void window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true })));
    await settle();
  };

  it('offers to go on paying the same order, and tells the server nothing of it', async () => {
    const leave = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => {});
    const { sent } = await openShop();
    await toSummary();
    await next();
    // Each round comes back from the provider and pays again: the first press leads to submission
    // 2, the second to submission 3. All of them concern RN-1001, so one order is sent in total.
    for (const count of [1, 2]) {
      await expect.poll(() => leave.mock.calls).toHaveLength(count);
      await restorePage();
      expect(text()).toContain('Your order RN-1001 is waiting for its payment.');
      await press('.paymentmessage button');
    }
    await restorePage();
    await press('.paymentmessage .lightbtn');
    expect(currentStep()).toBe('Your selection');
    expect([sent('order/front').length, sent('order/front/validate').length]).toEqual([1, 0]);
  });

  it('sells more, instead of an order that has been paid since', async () => {
    vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => {});
    await openShop();
    await toSummary();
    await next();
    // The page of the return has had the order validated.
    forgetPayment('e1');
    // The restored page still has its old state, so it must look again whether a payment is open.
    // Without the call above, it would offer RN-1001 once more, as in the previous test.
    await restorePage();
    expect(currentStep()).toBe('Your selection');
  });
});

describe('the return from the provider', () => {
  const search = '?action=accepted&orderid=7&eventid=E1';
  const paid = { paymentStatus: 'PaymentValidated', order: { orderId: '7', price: 12.5, currency: 'dol' } };

  it('is validated behind other steps and after the closing, and again when there was no response', async () => {
    // The second response has status 200 but is a web page, as a public network may send before a
    // login. It must not pass for an answer about the payment.
    const responses = [failure(503), new Response('<h1>Log in to the wifi</h1>'), failure(400), paid];
    const { sent } = await openShop({
      search,
      properties: {
        steps: [{ type: 'freecontent' }, purchaseStep],
        limitDate: { date: '2020-01-01T18:00:00' },
      },
      network: () => responses.shift(),
    });
    // Opening the page takes the first response and each retry one more, so three retries make
    // four requests. Every response is taken whatever the route, so another request would upset
    // the count.
    while (responses.length > 0) {
      expect(text()).toContain('The payment is being validated');
      await retry();
    }
    expect(text()).toContain('Your order 7 of an amount of $12.50 has been processed');
    expect(sent('order/front/validate').map(({ body }) => body.orderID)).toEqual(Array(4).fill('7'));
  });

  it('leads the shop back to the question until the server has answered, and asks once for each visit', async () => {
    vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => {});
    const responses = [failure(503), failure(503), paid];
    const { sent, history } = await openShop({
      network: (call) => (call.route === 'order/front/validate' ? responses.shift() : call.serve()),
    });
    await toSummary();
    await next();
    // Replacing the address stands for the provider sending the buyer back while the shop still
    // has RN-1001 waiting for its payment.
    act(() => history.replace(search));
    await settle();
    expect(find('.lightbtn')).toBeNull();
    act(() => history.push('/demo/registration/tickets'));
    await settle();
    expect(history.location.search).toBe(search);
    expect(find('.lightbtn')?.textContent, 'it may never answer').toBe('Back to the tickets');
    act(() => history.back());
    await settle();
    expect(text()).toContain('The payment is being validated');
    // The address has changed three times, through the return, the menu and Back, but the server
    // was asked only twice.
    expect(sent('order/front/validate')).toHaveLength(2);
    await retry();
    expect(text()).toContain('Your order 7 of an amount of $12.50 has been processed');
  });

  it.each(['accepted', 'canceled'])(
    'does not take the return of an earlier order (%s), which Back passes, for that of an unfinished one',
    async (action) => {
      vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => {});
      const responses = [paid, failure(503)];
      const { history } = await openShop({
        search: search.replace('accepted', action),
        network: (call) => (call.route === 'order/front/validate' ? responses.shift() : call.serve()),
      });
      await press('.paymentmessage .lightbtn');
      await toSummary();
      await next();
      // Back passes the address that still names order 7. If that counted as the return of
      // RN-1001, the menu would lead to the question about order 7 instead of the offer to pay.
      act(() => history.back());
      await settle();
      act(() => history.push('/demo/registration/tickets'));
      await settle();
      expect(text()).toContain('Your order RN-1001 is waiting for its payment.');
    },
  );

  it.each([
    ['accepted', 'Thanks, order 7!'],
    ['payerapproved', 'Your order 7 of an amount of $12.50 has been processed'],
  ])('confirms a payment that was %s with "%s"', async (action, message) => {
    // The label belongs to 'accepted' alone, so 'payerapproved' shows the standard text although
    // it gets the same labels. {order} is replaced by the order's number.
    const labels = {
      en: { 'registration.personpurchase.order.payment.accepted.text': 'Thanks, order {order}!' },
    };
    await openShop({
      search: search.replace('accepted', action),
      properties: { steps: [{ ...purchaseStep, labels }] },
      network: () => paid,
    });
    expect(text()).toContain(message);
  });

  it('leads back to the tickets with all that the link to the shop has brought', async () => {
    const { history } = await openShop({
      search: '?discount=HALF&partnerinvitation=i1&action=canceled&orderid=7&CN=Zoe&SHASIGN=1f',
    });
    await press('.paymentmessage .lightbtn');
    // What the provider has added, from `action` to `SHASIGN`, must go, or the shop would take the
    // address for a return again. The code stays and still applies, hence €72.
    expect(history.location.search).toBe('?discount=HALF&partnerinvitation=i1&purchasestep=0');
    await press('.productworkshop .incqty');
    expect(shownTotal()).toBe('€72');
  });

  // The first row names another event, so a 400 is final here, whereas for E1 the validation goes
  // on. In the second, the number contains markup and is left out, which leaves two spaces in the
  // message. The third has an action that is not accepted as a return.
  it.each([
    [search.replace('E1', 'E2'), 'Payment errorYour order 7 has not been processed'],
    ['?action=declined&orderid=<b>7</b>', 'Your order  has not been processed because payment was refused'],
    ['?action=onbilling&orderid=7', 'Payment errorBack to the tickets'],
  ])('reports %s as a failure', async (search, message) => {
    await openShop({ search, network: () => failure(400) });
    expect(text()).toContain(message);
  });
});
