import { decodeOnce, type Query, queryValue } from '#app/helpers/queryString.ts';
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

/** Reads the query with which a payment provider sends the user back. */
export function readPaymentReturn(query: Query, eventId: string): PaymentReturn {
  const { purchasestep, action: _action, ...orderArguments } = query;
  const value = (key: string) => queryValue(query, key) ?? '';
  const action = value('action');
  const orderId = value('orderid') || value('guidorderid');

  function verdict(): PaymentReturn['verdict'] {
    if (!Object.values<string>(PaymentReturnAction).includes(action)) return 'unhandled';
    if (action === PaymentReturnAction.PaypalPayerApproved && value('cancel') === 'true') return 'canceled';
    const isThisEvent = decodeOnce(value('eventid')).toLowerCase() === eventId.toLowerCase();
    return orderId && isThisEvent ? 'validate' : 'error';
  }
  return { action, orderId, orderArguments, verdict: verdict() };
}

/** A 4xx response refuses the order. Any other failure says nothing about it: the money may have been taken. */
export function isRefusal(failure: unknown): boolean {
  const status = (failure as { status?: number } | null)?.status ?? 0;
  return status >= 400 && status < 500 && ![401, 408, 429].includes(status);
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
