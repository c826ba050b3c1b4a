import { sameId } from '#app/helpers/records/ids.ts';
import { pickFields } from '#app/helpers/records/pickFields.ts';
import {
  decodeOnce,
  parseQuery,
  type Query,
  queryValue,
  stringifyQuery,
} from '#app/helpers/urls/queryString.ts';
import type { OrderValidationResult } from '../order/orderTypes.ts';

export const OrderPaymentStatus = {
  Approved: 'PaymentValidated',
  Canceled: 'canceled',
  Error: 'error',
} as const;

export const PaymentReturnAction = {
  OgoneTransactionAccepted: 'accepted',
  PaypalPayerApproved: 'payerapproved',
} as const;

export interface PaymentReturn {
  action: string;
  orderId: string;
  orderArguments: Query;
  /** "validate": only the server can tell whether the order is paid. */
  verdict: 'validate' | 'canceled' | 'error' | 'unhandled';
}

/** The query keys by which a return is recognised and read. */
const returnKeys = new Set(['action', 'orderid', 'guidorderid', 'eventid', 'cancel', 'token']);

/** A query without what a link, or an earlier return, says about a payment. */
export function withoutReturn(search: string): string {
  const kept = Object.entries(parseQuery(search)).filter(([key]) => !returnKeys.has(key.toLowerCase()));
  return stringifyQuery(Object.fromEntries(kept));
}

const linkKeys = /^(discount|partnerinvitation|utm_.+)$/;

/**
 * The part of a return's query that comes from the link to the shop. Any other key may be the provider's, which would
 * add it a second time at the next payment: the server would not accept that return.
 */
export const linkQuery = (search: string): string =>
  stringifyQuery(pickFields(parseQuery(search), (key) => linkKeys.test(key)));

/**
 * An order id of a URL as it may appear in texts whose scripts run, where no escaping is safe for every place in the
 * markup: one with other characters is left out.
 */
export const idInTexts = (orderId: string): string => (/^[\w-]+$/.test(orderId) ? orderId : '');

/** Reads the query with which a payment provider sends the user back. Providers write a blank as "+". */
export function readPaymentReturn(search: string, eventId: string): PaymentReturn {
  const query = parseQuery(search.replaceAll('+', ' '));
  const { purchasestep, action: _action, ...orderArguments } = query;
  const value = (key: string) => queryValue(query, key) ?? '';
  const action = value('action');
  const orderId = value('orderid') || value('guidorderid');

  function verdict(): PaymentReturn['verdict'] {
    if (!Object.values<string>(PaymentReturnAction).includes(action)) return 'unhandled';
    if (action === PaymentReturnAction.PaypalPayerApproved && value('cancel') === 'true') return 'canceled';
    const isThisEvent = sameId(decodeOnce(value('eventid')), eventId);
    return orderId && isThisEvent ? 'validate' : 'error';
  }
  return { action, orderId, orderArguments, verdict: verdict() };
}

export type ReturnOutcome = 'paid' | 'canceled' | 'error' | 'unhandled' | 'unknown';

export function outcomeOf(
  { verdict }: PaymentReturn,
  validation: OrderValidationResult | undefined,
): ReturnOutcome {
  if (verdict !== 'validate') return verdict;
  if (!validation) return 'unknown';
  if (validation.paymentStatus === OrderPaymentStatus.Approved) return 'paid';
  return validation.paymentStatus === OrderPaymentStatus.Canceled ? 'canceled' : 'error';
}
