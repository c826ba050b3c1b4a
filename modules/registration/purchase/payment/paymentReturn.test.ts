/*
 * Pins down how a provider's query is read into a verdict, an order id and arguments for the
 * server, and how the server's status then settles the outcome. Each return is read for the event
 * ab-12. The last test covers the opposite need: a URL cleared of an earlier return.
 */
import { expect, it } from 'vitest';
import { idInTexts, outcomeOf, readPaymentReturn, withoutReturn } from './paymentReturn.ts';

const read = (search: string) => readPaymentReturn(search, 'ab-12');

// The event id may differ in case or be encoded twice: ab%252D12 is first decoded to ab%2D12, then
// to ab-12. A broken escape such as %E0% has to end as an error outcome, not as an exception.
it.each([
  ['action=accepted&orderid=1&eventid=AB-12', 'PaymentValidated', 'paid'],
  ['action=payerapproved&guidorderid=1&eventid=ab%252D12', 'PaymentValidated', 'paid'],
  ['action=accepted&orderid=1&eventid=ab-12', 'PaymentRefused', 'error'],
  ['action=accepted&orderid=1&eventid=ab-12', 'canceled', 'canceled'],
  ['action=accepted&orderid=1&eventid=ab-12', undefined, 'unknown'],
  ['action=accepted&orderid=1&eventid=other', undefined, 'error'],
  ['action=accepted&orderid=1&eventid=%E0%', undefined, 'error'],
  ['action=accepted&eventid=ab-12', undefined, 'error'],
  ['action=payerapproved&guidorderid=1&eventid=ab-12&cancel=true', undefined, 'canceled'],
  ['action=declined&orderid=1&eventid=ab-12', undefined, 'unhandled'],
])('%s with the status %s is %s', (search, paymentStatus, outcome) => {
  // Without a status there is no validation at all, which leaves a return that needs one unknown.
  expect(outcomeOf(read(search), paymentStatus ? { paymentStatus } : undefined)).toBe(outcome);
});

it.each([
  ['RN-1001', 'RN-1001', 'RN-1001'],
  ['A.42', 'A.42', ''],
  ['2026/0042', '2026/0042', ''],
  ['2026%2F0042', '2026/0042', ''],
  ['N%C2%B0+42', 'N° 42', ''],
  ['%7B1%2B1%7D', '{1+1}', ''],
  ['1%27%3Balert(2)%2F%2F', "1';alert(2)//", ''],
])('validates the order id %s as %s, and writes "%s" into texts', (written, orderId, shown) => {
  const returned = read(`action=accepted&orderid=${written}&eventid=ab-12`);
  expect(returned).toMatchObject({ orderId, verdict: 'validate', orderArguments: { orderid: orderId } });
  // The server gets the id in full, while texts get it only if it consists of word characters and
  // hyphens.
  expect(idInTexts(returned.orderId)).toBe(shown);
});

it("prefers orderid, and passes on the provider's parameters as the provider wrote them", () => {
  // Blanks are restored before decoding, so "+" becomes a blank but %2B stays a plus. The stray %
  // of "off" must survive too.
  const { orderId, orderArguments } = read(
    '?purchasestep=3&action=accepted&guidorderid=2&orderid=1&CN=Zo%C3%AB+Li&PM=a%2Bb&sign=x%3D%3D&empty=&off=100%',
  );
  expect(orderId).toBe('1');
  expect(orderArguments).toEqual({
    guidorderid: '2',
    orderid: '1',
    CN: 'Zoë Li',
    PM: 'a+b',
    sign: 'x==',
    empty: '',
    off: '100%',
  });
});

it('leaves no trace of a return in the URL that the next payment comes back to', () => {
  // GuidOrderId is dropped despite its capitals, and the kept %26 must be encoded again or it
  // would split the value.
  const search =
    '?discount=HALF&action=accepted&orderid=1&GuidOrderId=2&eventid=e&cancel=true&token=t&utm_source=a%26b';
  expect(withoutReturn(search)).toBe('discount=HALF&utm_source=a%26b');
  expect(withoutReturn('?cancel=true')).toBe('');
});
