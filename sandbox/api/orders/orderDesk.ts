/** The rules of the ticket shop. Amounts are in cents until they go into a response. */
import type { Entity } from '../../model.ts';
import type { EventStore } from '../../store.ts';

type Fields = Record<string, unknown>;

export interface OrderBody {
  paymentMode?: string;
  order?: Fields;
  buyerinfos?: Fields;
  discountCodes?: string[];
  items?: { productId: string; quantity: number; infos?: (Fields | null)[] }[];
  baseReturnUrl?: string;
}

/** An online order is "pending" until its payment is validated. Only the others hold tickets. */
export interface Order extends Entity, OrderBody {
  status: 'billed' | 'paid' | 'pending';
  cents: number;
  currency: string;
  /** The secret that the payment page's form carries. */
  token: string;
  /** What the payment provider will report. */
  paymentStatus?: string;
  /** What the provider has added to the return URL, and signed. */
  references?: Record<string, string>;
}

interface OrderError {
  code: number;
  message?: string;
}

export const findOrder = (event: EventStore | undefined, id: string | null | undefined) =>
  event?.get('order', id) as Order | undefined;

const soldItems = (event: EventStore) =>
  (event.all('order') as Order[]).flatMap(({ status, items = [] }) => (status === 'pending' ? [] : items));

const mailsOf = (items: OrderBody['items'] = []) =>
  items.flatMap(({ infos = [] }) =>
    infos.flatMap((info) => (info?.mail ? String(info.mail).toLowerCase() : [])),
  );

export const hasTicket = (event: EventStore, mail: string) =>
  mailsOf(soldItems(event)).includes(mail.toLowerCase());

/** Undefined for a product without a stock. */
export function stockOf(event: EventStore, product: Entity): number | undefined {
  if (typeof product.stock !== 'number') return undefined;
  return soldItems(event).reduce(
    (left, { productId, quantity }) => (productId === product.id ? left - quantity : left),
    product.stock,
  );
}

export const findDiscount = (event: EventStore, code: string | undefined) =>
  event.all('discountcode').find((discount) => discount.code === code?.toUpperCase());

/** The discount and the VAT are rounded per ticket, as in the prices that the shop lists. */
function priceOf(event: EventStore, { items = [] }: OrderBody, percentOff: number) {
  const total = { net: 0, vat: 0 };
  for (const { productId, quantity } of items) {
    const product = event.get('product', productId);
    const net = Math.round((Math.round(Number(product?.price ?? 0) * 100) * (100 - percentOff)) / 100);
    total.net += net * quantity;
    total.vat += Math.round((net * Math.round(Number(product?.vat ?? 0) * 100)) / 10_000) * quantity;
  }
  return { ...total, gross: total.net + total.vat };
}

function errorsOf(event: EventStore, { items = [], discountCodes = [] }: OrderBody): OrderError[] {
  const errors: OrderError[] = [];
  for (const code of discountCodes) {
    const discount = findDiscount(event, code);
    if (!discount || discount.isExpired) errors.push({ code: discount ? 202 : 201 });
  }
  for (const { productId, quantity } of items) {
    const product = event.get('product', productId);
    if (!product) errors.push({ code: 401 });
    else if (quantity > (stockOf(event, product) ?? quantity)) errors.push({ code: 403 });
  }
  const mails = mailsOf(items);
  for (const mail of new Set(mails)) {
    if (mails.indexOf(mail) !== mails.lastIndexOf(mail)) errors.push({ code: 703, message: mail });
    if (hasTicket(event, mail)) errors.push({ code: 701, message: mail });
  }
  return errors;
}

export function quote(event: EventStore, body: OrderBody) {
  const discount = findDiscount(event, body.discountCodes?.[0]);
  const percentOff = discount && !discount.isExpired ? Number(discount.percent) : 0;
  return {
    base: priceOf(event, body, 0),
    due: priceOf(event, body, percentOff),
    errors: errorsOf(event, body),
  };
}

/** What a check leaves open, since the user has yet to provide it. */
export function creationErrors(event: EventStore, body: OrderBody, cents: number): OrderError[] {
  const { registration } = (event.detail.configuration ?? {}) as { registration?: { paymentModes?: Fields } };
  const isAllowed: Fields = {
    free: cents === 0,
    onbilling: registration?.paymentModes?.onBilling,
    online: registration?.paymentModes?.online,
  };
  return [
    ...(body.items?.length ? [] : [{ code: 107 }]),
    ...(body.buyerinfos?.mail ? [] : [{ code: 301 }]),
    ...(isAllowed[body.paymentMode ?? ''] === true ? [] : [{ code: 101 }]),
  ];
}
