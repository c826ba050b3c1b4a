import { parseQuery } from '#app/helpers/urls/queryString.ts';
import { findUnfinishedPayment } from '../purchase/payment/unfinishedPayment.ts';
import type { RegistrationStep } from '../registrationTypes.ts';

export const isPurchase = ({ type }: RegistrationStep) => type === 'personpurchase';

/** Whether the user comes back from a payment provider, sent by it or on their own, to a registration with tickets. */
export function isPaymentReturn(
  steps: readonly RegistrationStep[] | undefined,
  location: { search: string },
  eventId: string | null | undefined,
): boolean {
  if (!steps?.some(isPurchase)) return false;
  return Boolean(parseQuery(location.search).action || (eventId && findUnfinishedPayment(eventId)));
}
