import { expect, it } from 'vitest';
import type { OrderCheckResult, PaymentMode } from '../order/orderTypes.ts';
import { obstacleToPayment, settlePaymentMode } from './paymentRules.ts';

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
  ['unchecked', undefined, { order, paymentMode: 'online' }],
  ['errors', costing(10, { errors: [{ code: 403 }] }), { order, paymentMode: 'online' }],
  ['billingdetails', costing(10), { order: {}, paymentMode: 'online' }],
  ['billingdetails', costing(10), { order, isOrderInvalid: true, paymentMode: 'online' }],
  ['mode', costing(10), { order }],
  ['mode', costing(10), { order, paymentMode: 'free' }],
  [undefined, costing(0, { errors: [] }), { paymentMode: 'free' }],
  [undefined, costing(10), { order, paymentMode: 'online' }],
] as const)('finds the obstacle %s', (obstacle, checked, data) => {
  expect(obstacleToPayment(checked, data, { skipOrderTemplate: 1 })).toBe(obstacle);
});
