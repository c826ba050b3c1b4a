import { expect, it } from 'vitest';
import type { OrderCheckResult, PaymentMode } from '../order/orderTypes.ts';
import { canPay, settlePaymentMode } from './paymentRules.ts';

const costing = (discountPriceTtc: number, more = {}) => ({ discountPriceTtc, ...more }) as OrderCheckResult;
const both: PaymentMode[] = ['onbilling', 'online'];

it.each<[number, PaymentMode[], PaymentMode | undefined, boolean, PaymentMode | undefined]>([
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

const order = { city: 'Nantes' };
it.each([
  [false, undefined, { order, paymentMode: 'online' }],
  [false, costing(10, { errors: [{ code: 403 }] }), { order, paymentMode: 'online' }],
  [false, costing(10), { order: {}, paymentMode: 'online' }],
  [false, costing(10), { order, isOrderInvalid: true, paymentMode: 'online' }],
  [false, costing(10), { order }],
  [false, costing(10), { order, paymentMode: 'free' }],
  [true, costing(0, { errors: [] }), { paymentMode: 'free' }],
  [true, costing(10), { order, paymentMode: 'online' }],
] as const)('allows the payment: %s, for %j and %j', (isAllowed, checked, data) => {
  expect(canPay(checked, data, { skipOrderTemplate: 1 })).toBe(isAllowed);
});
