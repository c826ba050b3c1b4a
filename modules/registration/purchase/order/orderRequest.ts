import { computeAfresh } from '#app/forms/templates/computedProperties.ts';
import { trimTexts } from '#app/forms/trimTexts.ts';
import type { FormTemplate } from '#app/types/formTemplates.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { isOn, type PurchaseData, type PurchaseOptions } from '../purchaseSettings.ts';
import { totalQuantity } from './basketLines.ts';
import type { OrderRequest } from './orderTypes.ts';
import { holdersOf } from './ticketHolders.ts';

/** A form that nobody has touched has not reported what it computes. */
const withComputed = (
  values: OpenRecord = {},
  computed: OpenRecord | null | undefined,
  form: FormTemplate | undefined,
) => trimTexts({ ...values, ...(computed ?? computeAfresh(values, form?.computedProperties)) });

/** What is ordered, for whom and with which code: a check holds for as long as this stays the same. */
export function orderContent(data: PurchaseData): Omit<OrderRequest, 'paymentMode' | 'baseReturnUrl'> {
  const lines = totalQuantity(data.basket) > 0 ? (data.basket ?? []) : [];
  return {
    order: withComputed(data.order, data.orderComputed, data.orderformtemplate),
    buyerinfos: withComputed(data.buyer, data.buyerComputed, data.buyerformtemplate),
    discountCodes: data.discountCodes ?? [],
    items: lines.map((line) => ({
      productId: line.product.id,
      quantity: line.qty,
      infos: holdersOf(data, line).map((holder) => holder && trimTexts(holder)),
    })),
  };
}

/** The body of both the check and the creation of an order. */
export function orderRequest(data: PurchaseData, baseReturnUrl: string): OrderRequest {
  return { paymentMode: data.paymentMode, ...orderContent(data), baseReturnUrl };
}

/** The order to place: a free one has no billing details where it may go without their form. */
export const orderToPlace = (request: OrderRequest, options: PurchaseOptions | undefined): OrderRequest =>
  request.paymentMode === 'free' && isOn(options?.skipOrderTemplate) ? { ...request, order: {} } : request;
