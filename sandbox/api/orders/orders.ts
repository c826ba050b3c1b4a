/** Products, orders and their validation after a payment. */
import { randomUUID } from 'node:crypto';
import { type FrontQuery, runFrontQuery } from '../../query.ts';
import { type ApiCall, ApiError, type FeatureRoutes } from '../../routes.ts';
import {
  creationErrors,
  findDiscount,
  findOrder,
  hasTicket,
  type OrderBody,
  quote,
  stockOf,
} from './orderDesk.ts';

/** A sold-out product is left out, because a stock of 0 means "no limit" to the app. */
function listProducts({ event, body }: ApiCall): unknown {
  // A product for which stockOf gives null or undefined counts as 1 in this test, so it stays
  // listed. A stock of 0 or below drops it.
  const onSale = event.all('product').filter((product) => (stockOf(event, product) ?? 1) > 0);
  // The platform compares categories without regard to case.
  const rows = onSale.map((product) => ({
    ...product,
    category: String(product.category).toLowerCase(),
    product,
  }));
  // The query runs on the lower-cased category, while the answer is built from the untouched
  // product, so the app receives the category in its own case. The raw stock is taken out, and
  // itemsAvailable carries the figure from stockOf instead.
  return runFrontQuery(rows, body as FrontQuery | null, ({ product }) => {
    const { stock, ...item } = product;
    return { item, itemsAvailable: stockOf(event, product) };
  });
}

/**
 * Prices the order with the same quote that createOrder uses, and itself stores nothing. Amounts
 * are held in cents, so 1250 leaves here as 12.5. With no errors the key is undefined, which JSON
 * drops.
 */
function checkOrder({ event, fields }: ApiCall): unknown {
  const { base, due, errors } = quote(event, fields);
  return {
    basePriceTtc: base.gross / 100,
    basePriceHt: base.net / 100,
    discountPriceTtc: due.gross / 100,
    discountPriceHt: due.net / 100,
    vatAmount: due.vat / 100,
    errors: errors.length > 0 ? errors : undefined,
  };
}

/**
 * Quotes the order again instead of taking a price from the request. The errors of quote and
 * creationErrors are gathered in one list, and a single one ends the call before anything is put
 * in the store.
 */
function createOrder({ event, fields, origin }: ApiCall): unknown {
  const body: OrderBody = fields;
  const { due, errors } = quote(event, body);
  errors.push(...creationErrors(event, body, due.gross));
  if (errors.length > 0) return { errors };

  // The number follows the count of stored orders: with two of them, the next is RN-1003.
  const orderId = `RN-${1001 + event.all('order').length}`;
  const token = randomUUID();
  // A total of 0 wins over the payment mode, so a free order is paid at once, even if the body
  // says "online". The payment pages record an outcome for "pending" orders alone.
  const status = due.gross === 0 ? 'paid' : body.paymentMode === 'online' ? 'pending' : 'billed';
  const currency = event.get('product', body.items?.[0]?.productId)?.currency;
  // The body is spread first, so an id, status, cents or token sent by the client is overwritten.
  event.put('order', { ...body, id: orderId, status, cents: due.gross, currency, token });

  if (status === 'paid') return { orderId, paymentMethod: 'Free', price: 0 };
  if (status === 'billed') return { orderId, paymentMethod: 'Onbilling', ttcHt: due.gross / 100 };
  // The platform picks the provider by the event's settings. The demo has both, so its order form asks.
  const provider = body.order?.paymentProvider === 'paypal' ? 'paypal' : 'ogone';
  // The app posts these fields to the provider's page, where servePayment finds the order by
  // eventid and orderid and compares the token.
  const parameters = { eventid: event.detail.id, orderid: orderId, token, submit: 'pay' };
  return {
    orderId,
    data: { action: 'redirect', url: `${origin}/payment/${provider}`, verb: 'POST', parameters },
  };
}

/** The outcome comes from the provider, not from the return URL, and is the same however often it is asked for. */
function validateOrder({ event, fields, strict }: ApiCall): unknown {
  const order = findOrder(event, String(fields.orderID));
  if (!order) throw new ApiError(404, `There is no order "${fields.orderID}".`);
  // An order for which no outcome has been recorded yet reports PaymentPending.
  const { id, cents, currency, paymentStatus = 'PaymentPending', references } = order;
  if (strict && !references) throw new ApiError(409, 'The provider has not sent the buyer back yet.');
  // Object() turns a missing value into an empty object, so the "in" test below cannot throw.
  const given = Object(fields.orderArguments) as Record<string, unknown>;
  // Strict mode wants each stored reference sent back unchanged. Otherwise a reference is compared
  // if the caller sent it: with orderid and CN stored, a request that holds just the right orderid
  // passes.
  for (const [key, value] of Object.entries(references ?? {}))
    if (given[key] !== value && (strict || key in given))
      throw new ApiError(400, `The provider wrote another "${key}".`);
  if (paymentStatus === 'PaymentValidated') event.put('order', { id, status: 'paid' });
  return { paymentStatus, order: { orderId: id, price: cents / 100, currency } };
}

export const routes: FeatureRoutes = {
  event: {
    'POST product/front/query': listProducts,
    'POST order/front/check': checkOrder,
    'POST order/front': createOrder,
    'POST order/front/validate': validateOrder,
    'GET order/front/checkdiscount/:code': ({ event, params }) => ({
      isValid: Boolean(findDiscount(event, params.code)),
    }),
    'POST order/front/check/email': ({ event, fields }) => ({
      isNotUsed: !hasTicket(event, String(fields.email)),
    }),
  },
};
