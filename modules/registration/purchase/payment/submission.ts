import { safeExternalUrl } from '#app/helpers/urls/urls.ts';
import type { OrderError, OrderResult, PaymentRedirect } from '../order/orderTypes.ts';

/** An order that is paid on the page of a payment provider. */
export interface OnlineOrder {
  kind: 'redirect';
  orderId: string | undefined;
  redirect: PaymentRedirect;
  /** Where the provider sends the buyer back to. */
  returnUrl: string;
  /** The query with which the provider has done so, until the server has answered whether the order is paid. */
  unansweredReturn?: string | undefined;
}

export type AcceptedOrder =
  { kind: 'onbilling' | 'free'; orderId: string | undefined; amount: number | undefined } | OnlineOrder;

/**
 * What became of a press on "Proceed to payment". A "lost" order may or may not have been recorded. One that is "unsent"
 * or "repriced" has not been placed: its last check has failed, or has found another total than the one on screen. An
 * "unfinished" one has left for its payment provider, and its buyer has come back on their own: only the provider's
 * redirect tells whether it is paid.
 */
export type Submission =
  | { status: 'sending' | 'lost' | 'unsent' | 'repriced' }
  | { status: 'refused'; errors: OrderError[] }
  | { status: 'unfinished'; order: OnlineOrder }
  | { status: 'accepted'; order: AcceptedOrder; currency: string | undefined };

function acceptedOrder(
  { paymentMethod, orderId, ttcHt, price, data }: OrderResult,
  returnUrl: string,
): AcceptedOrder | undefined {
  if (paymentMethod === 'Onbilling') return { kind: 'onbilling', orderId, amount: ttcHt };
  if (data?.action === 'redirect' && safeExternalUrl(data.url))
    return { kind: 'redirect', orderId, redirect: data, returnUrl };
  return paymentMethod === 'Free' ? { kind: 'free', orderId, amount: price } : undefined;
}

export function submissionOf(
  result: OrderResult | null,
  currency: string | undefined,
  returnUrl: string,
): Submission {
  if (result?.errors?.length) return { status: 'refused', errors: result.errors };
  const order = result && acceptedOrder(result, returnUrl);
  return order ? { status: 'accepted', order, currency } : { status: 'lost' };
}

/** Whether the buyer has been thanked, so that nothing is left to do about the order. */
export const isConfirmed = (submission: Submission | undefined): boolean =>
  submission?.status === 'accepted' && submission.order.kind !== 'redirect';
