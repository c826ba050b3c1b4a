/*
 * Pins down two rules with tables of cases: which payment mode a checked order ends up with, and
 * when the order may be placed.
 */
import { expect, it } from 'vitest';
import type { OfferedMode, OrderCheckResult, PaymentMode } from '../order/orderTypes.ts';
import { canPay, settlePaymentMode } from './paymentRules.ts';

/**
 * The cast lets a case name just the fields that the rules read.
 */
const costing = (discountPriceTtc: number, more = {}) => ({ discountPriceTtc, ...more }) as OrderCheckResult;
const both: OfferedMode[] = ['onbilling', 'online'];

// Columns: price, modes offered, mode stored, `mustChoose`, expected mode. In the fifth row "free"
// is stored but 120 is due, so it is not among the offered modes and "online" takes its place.
it.each<[number, OfferedMode[], PaymentMode | undefined, boolean, PaymentMode | undefined]>([
  [0, both, 'online', false, 'free'],
  [0, [], undefined, true, 'free'],
  [120, ['onbilling'], 'free', false, 'onbilling'],
  [120, ['onbilling'], 'online', true, 'onbilling'],
  [120, both, 'free', false, 'online'],
  [120, both, 'onbilling', false, 'onbilling'],
  [120, both, undefined, true, undefined],
  [120, [], 'free', false, undefined],
])(
  'settles %s with %j offered, %s stored, must choose: %s, as %s',
  (price, offered, current, mustChoose, mode) => {
    expect(settlePaymentMode(costing(price), offered, current, mustChoose)).toBe(mode);
  },
);

const details = { isOrderComplete: true };
// The free order passes without billing details, whereas the same gap blocks an order of 10.
it.each([
  [false, undefined, { ...details, paymentMode: 'online' }],
  [false, costing(10, { errors: [{ code: 403 }] }), { ...details, paymentMode: 'online' }],
  [false, costing(10), { paymentMode: 'online' }],
  [false, costing(10), { isOrderComplete: false, order: { city: '' }, paymentMode: 'online' }],
  [false, costing(10), details],
  [false, costing(10), { ...details, paymentMode: 'free' }],
  [true, costing(0, { errors: [] }), { paymentMode: 'free' }],
  [true, costing(10), { ...details, paymentMode: 'online' }],
] as const)('allows the payment: %s, for %j and %j', (isAllowed, checked, data) => {
  // The option is on, as otherwise missing details would not block the payment.
  expect(canPay(checked, data, { skipOrderTemplate: 1 })).toBe(isAllowed);
});
