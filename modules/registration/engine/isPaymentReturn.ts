import { parseQuery } from '#app/helpers/queryString.ts';
import type { RegistrationStep } from '../registrationTypes.ts';

export const isPurchase = ({ type }: RegistrationStep) => type === 'personpurchase';

/** Whether a payment provider has sent the user back to a registration that sells tickets. */
export function isPaymentReturn(
  steps: readonly RegistrationStep[] | undefined,
  location: { search: string },
): boolean {
  return Boolean(parseQuery(location.search).action && steps?.some(isPurchase));
}
