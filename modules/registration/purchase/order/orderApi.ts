import { get, path, postRecord } from '#app/data/endpoints/endpoints.ts';
import type { Query } from '#app/helpers/urls/queryString.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { OrderCheckResult, OrderRequest, OrderResult, OrderValidationResult } from './orderTypes.ts';

export const orderApi = {
  checkOrder: (rm: RequestManagers, request: OrderRequest) =>
    postRecord<OrderCheckResult | null>(rm, 'order/front/check', request),

  createOrder: (rm: RequestManagers, request: OrderRequest) =>
    postRecord<OrderResult | null>(rm, 'order/front', request),

  validateOrder: (rm: RequestManagers, action: string, orderID: string, orderArguments: Query) =>
    postRecord<OrderValidationResult | null>(rm, 'order/front/validate', { orderID, action, orderArguments }),

  checkDiscount: (rm: RequestManagers, code: string) =>
    get<{ isValid?: boolean }>(rm, path`order/front/checkdiscount/${code}`),

  checkEmailUnicity: (rm: RequestManagers, email: string) =>
    postRecord<{ isNotUsed?: boolean }>(rm, 'order/front/check/email', { email }),
};
