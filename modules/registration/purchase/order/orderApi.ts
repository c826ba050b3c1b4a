/*
 * Sends the requests that an order needs on its way to payment. Checking, creating and validating
 * it each post a record and pass the response through one shared shape. The two lookups, of a
 * discount code and of an e-mail address, hand back their response without that step.
 */
import { get, path, postRecord } from '#app/data/endpoints/endpoints.ts';
import { listOf, number, recordOf, withShape } from '#app/data/requests/declaredShapes.ts';
import type { Query } from '#app/helpers/urls/queryString.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { OrderCheckResult, OrderRequest, OrderResult, OrderValidationResult } from './orderTypes.ts';

/**
 * One shape serves three responses: the price and VAT amounts of a check, `ttcHt` and `price` of a
 * created order, and `order.price` of a validation.
 */
const result = withShape(
  recordOf(
    [number, 'basePriceTtc basePriceHt discountPriceTtc discountPriceHt vatAmount ttcHt price'],
    [listOf(recordOf([number, 'code'])), 'errors'],
    [recordOf([number, 'price']), 'order'],
  ),
);

export const orderApi = {
  checkOrder: (rm: RequestManagers, request: OrderRequest) =>
    postRecord<OrderCheckResult | null>(rm, 'order/front/check', request).then(result),

  createOrder: (rm: RequestManagers, request: OrderRequest) =>
    postRecord<OrderResult | null>(rm, 'order/front', request).then(result),

  validateOrder: (rm: RequestManagers, action: string, orderID: string, orderArguments: Query) =>
    postRecord<OrderValidationResult | null>(rm, 'order/front/validate', {
      orderID,
      action,
      orderArguments,
    }).then(result),

  checkDiscount: (rm: RequestManagers, code: string) =>
    get<{ isValid?: boolean }>(rm, path`order/front/checkdiscount/${code}`),

  checkEmailUnicity: (rm: RequestManagers, email: string) =>
    postRecord<{ isNotUsed?: boolean }>(rm, 'order/front/check/email', { email }),
};
