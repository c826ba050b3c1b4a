/*
 * Checks that a quote rounds VAT per ticket before it multiplies by the quantity.
 */
import { expect, it } from 'vitest';
import type { EventStore } from '../../store.ts';
import { quote } from './orderDesk.ts';

it('bills each ticket at its listed price', () => {
  const event = {
    get: () => ({ id: 'day', price: 9, vat: 5.5 }),
    all: () => [],
  } as Partial<EventStore> as EventStore;
  // VAT on 900 cents is 49.5, rounded to 50, so two tickets cost 2 × 950. Rounding the total
  // instead would give 1899.
  expect(quote(event, { items: [{ productId: 'day', quantity: 2 }] }).due.gross).toBe(1900);
});
