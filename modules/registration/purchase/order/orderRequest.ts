import { trimTexts } from '#app/forms/trimTexts.ts';
import type { PurchaseData } from '../purchaseSettings.ts';
import { totalQuantity } from './basketLines.ts';
import type { BasketItem, OrderRequest } from './orderTypes.ts';
import { ticketsOf } from './tickets.ts';

/** A line keeps the holders beyond a lowered quantity, in case it is raised again; they are not sent. */
const holdersOf = (line: BasketItem) =>
  ticketsOf(line)
    .slice(0, line.data.length)
    .map(({ index }) =>
      line.data[index] ? trimTexts({ ...line.data[index], ...line.computed[index] }) : null,
    );

/** What is ordered, for whom and with which code: a check holds for as long as this stays the same. */
export function orderContent(data: PurchaseData): Omit<OrderRequest, 'paymentMode' | 'baseReturnUrl'> {
  const lines = totalQuantity(data.basket) > 0 ? (data.basket ?? []) : [];
  return {
    order: trimTexts({ ...data.order, ...data.orderComputed }),
    buyerinfos: trimTexts({ ...data.buyer, ...data.buyerComputed }),
    discountCodes: data.discountCodes ?? [],
    items: lines.map((line) => ({ productId: line.product.id, quantity: line.qty, infos: holdersOf(line) })),
  };
}

/** The body of both the check and the creation of an order. */
export function orderRequest(data: PurchaseData, baseReturnUrl: string): OrderRequest {
  return { paymentMode: data.paymentMode, ...orderContent(data), baseReturnUrl };
}
