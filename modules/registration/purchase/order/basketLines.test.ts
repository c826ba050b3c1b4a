/*
 * Checks the rules of a basket through the functions that change it, then through what is derived
 * from it, such as the order request and the tickets. Baskets are built by chaining `withQuantity`
 * and `withHolder`, so the cases start from lines that the code itself produces.
 */
import { expect, it } from 'vitest';
import { inDisplayOrder } from '../basket/productList.ts';
import { currencyOf, renewLines, withHolder, withQuantity } from './basketLines.ts';
import { orderRequest } from './orderRequest.ts';
import type { Product } from './orderTypes.ts';
import { ticketsOf } from './tickets.ts';

const offer = (id: string, more: Partial<Product> = {}, itemsAvailable?: number) => ({
  item: { id, ...more },
  itemsAvailable,
});
const [a, b] = [offer('a', { currency: 'USD' }), offer('b', { currency: 'EUR' })];
const bundleItems = [
  { quantity: 2, childProduct: a.item },
  { quantity: 1, childProduct: b.item },
];

// A stock or maximum of 0 sets no limit. The first row gives min(3, 2, 999) = 2, and the fourth is
// held only by the cap of 999.
it.each([
  { stock: 3, quantityMax: 2, asked: 5, qty: 2 },
  { stock: 1, quantityMax: 0, asked: 2, qty: 1 },
  { stock: 0, quantityMax: undefined, asked: 50, qty: 50 },
  { stock: 0, quantityMax: undefined, asked: 1e9, qty: 999 },
  { stock: 3, quantityMax: 2, asked: -1, qty: 0 },
])(
  'limits $asked to $qty with $stock in stock and a maximum of $quantityMax',
  ({ stock, quantityMax, asked, qty }) => {
    expect(withQuantity([], offer('a', { quantityMax }, stock), asked)).toMatchObject([{ qty }]);
  },
);

it('keeps a line at 0 until another one changes, but neither orders it nor takes its currency', () => {
  const emptied = withQuantity(withQuantity([], a, 1), a, 0);
  expect(orderRequest({ basket: emptied }, '').items).toEqual([]);
  // Lines at 0 are filtered out before the changed one is added, so only b remains.
  expect(withQuantity(emptied, b, 1)).toMatchObject([{ product: b.item }]);
  expect(currencyOf([...emptied, ...withQuantity([], b, 1)])).toBe('EUR');
});

// The new stock cuts three of a to 2, and b goes because the new list lacks it.
it('renews prices and stock, keeping the holders and dropping what is no longer sold', () => {
  const basket = withHolder(withQuantity(withQuantity([], a, 3), b, 1), 'a', 0, { mail: 'x' });
  expect(renewLines(basket, [offer('a', { price: 12 }, 2)])).toMatchObject([
    { product: { price: 12 }, qty: 2, data: [{ mail: 'x' }] },
  ]);
});

// Positions run on across units for each child product, so the second unit holds a3, a4 and b2. A
// bundle without items, or another category, yields tickets of the product itself.
it.each([
  ['Bundle', bundleItems, 'a1 a2 b1 a3 a4 b2'],
  ['bundle', bundleItems, 'a1 a2 b1 a3 a4 b2'],
  ['Bundle', [], 'p1 p2'],
  ['ticket', bundleItems, 'p1 p2'],
])('lists the tickets of two units of the category %s', (category, bundleItems, expected) => {
  const tickets = withQuantity([], offer('p', { category, bundleItems }), 2).flatMap(ticketsOf);
  expect(tickets.map(({ product, position }) => `${product?.id}${position}`).join(' ')).toBe(expected);
});

it('sends the holders of the ordered tickets only, with their computed values', () => {
  let basket = withQuantity([], a, 3);
  basket = withHolder(basket, 'a', 1, { mail: 'x', kind: 'typed' }, { kind: 'computed' });
  basket = withHolder(basket, 'a', 2, { mail: 'y' });
  // Back at a quantity of 2, the holder at index 2 is no longer sent. Index 0 has no holder and
  // takes the buyer's mail, but not the computed `vip`.
  const data = { basket: withQuantity(basket, a, 2), buyer: { mail: 'z' }, buyerComputed: { vip: true } };
  expect(JSON.parse(JSON.stringify(orderRequest(data, 'url')))).toEqual({
    order: {},
    buyerinfos: { mail: 'z', vip: true },
    discountCodes: [],
    items: [{ productId: 'a', quantity: 2, infos: [{ mail: 'z' }, { mail: 'x', kind: 'computed' }] }],
    baseReturnUrl: 'url',
  });
});

// y and z end together, so the name decides; x ends a day later. Without an end date, a and b come
// last.
it('lists the offers that end soonest first, then by name', () => {
  const ending = (id: string, availabilityEndDate: string) => offer(id, { availabilityEndDate });
  const offers = [
    b,
    ending('z', '2030-05-02T10:00:00'),
    a,
    ending('y', '2030-05-02T10:00:00'),
    ending('x', '2030-05-03T10:00:00'),
  ];
  expect(inDisplayOrder(offers, ({ id }) => id, 'Europe/Paris').map(({ item }) => item.id)).toEqual([
    ...'yzxab',
  ]);
});
