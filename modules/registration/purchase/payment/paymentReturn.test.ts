import { expect, it } from 'vitest';
import { parseQuery } from '#app/helpers/queryString.ts';
import { outcomeOf, readPaymentReturn, withoutReturn } from './paymentReturn.ts';

const read = (search: string) => readPaymentReturn(parseQuery(search), 'ab-12');

it.each([
  ['action=accepted&orderid=1&eventid=AB-12', 'PaymentValidated', 'paid'],
  ['action=payerapproved&guidorderid=1&eventid=ab%252D12', 'PaymentValidated', 'paid'],
  ['action=accepted&orderid=1&eventid=ab-12', 'PaymentRefused', 'error'],
  ['action=accepted&orderid=1&eventid=ab-12', 'canceled', 'canceled'],
  ['action=accepted&orderid=1&eventid=ab-12', undefined, 'unknown'],
  ['action=accepted&orderid=1&eventid=other', undefined, 'error'],
  ['action=accepted&orderid=1&eventid=%E0%', undefined, 'error'],
  ['action=accepted&eventid=ab-12', undefined, 'error'],
  ['action=accepted&orderid=1;alert(2)&eventid=ab-12', undefined, 'error'],
  ['action=payerapproved&guidorderid=1&eventid=ab-12&cancel=true', undefined, 'canceled'],
  ['action=declined&orderid=1&eventid=ab-12', undefined, 'unhandled'],
])('%s with the status %s is %s', (search, paymentStatus, outcome) => {
  expect(outcomeOf(read(search), paymentStatus ? { paymentStatus } : undefined)).toBe(outcome);
});

it("prefers orderid, and passes on the provider's parameters", () => {
  const { orderId, orderArguments } = read('purchasestep=3&action=accepted&guidorderid=2&orderid=1&token=t');
  expect(orderId).toBe('1');
  expect(orderArguments).toEqual({ guidorderid: '2', orderid: '1', token: 't' });
});

it('leaves no trace of a return in the URL that the next payment comes back to', () => {
  const search =
    '?discount=HALF&action=accepted&orderid=1&GuidOrderId=2&eventid=e&cancel=true&token=t&utm_source=a%26b';
  expect(withoutReturn(search)).toBe('discount=HALF&utm_source=a%26b');
  expect(withoutReturn('?cancel=true')).toBe('');
});
