/*
 * Turns the errors of an order into one notice: mail errors are grouped by code with their
 * addresses, and other errors follow once per code. An empty list renders nothing, so callers can
 * pass their errors without testing them first.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { PurchaseNotice } from '../PurchaseNotice.tsx';
import { addressesOf, isMailError, mailAlreadyUsed, mailDuplicated } from './orderErrors.ts';
import type { OrderError } from './orderTypes.ts';

/**
 * The lines appear in this order, whatever the order of the errors.
 */
const mailTexts = [
  {
    code: mailAlreadyUsed,
    one: 'registration.personpurchase.payment.email',
    several: 'registration.personpurchase.payment.emails',
  },
  {
    code: mailDuplicated,
    one: 'registration.personpurchase.payment.email.duplicated',
    several: 'registration.personpurchase.payment.emails.duplicated',
  },
];

/** The errors that the server found in an order, one line per error code. */
export function OrderErrors({ errors }: { errors: readonly OrderError[] }) {
  const { translate } = useI18nResource();
  if (errors.length === 0) return null;
  // Mail errors are left out because `mailTexts` covers them. The set merges repeated codes, which
  // would otherwise give several paragraphs the same React key.
  const codes = new Set(errors.filter((error) => !isMailError(error)).map(({ code }) => code));
  const unknown = translate('registration.personpurchase.order.payment.errorunknown');
  return (
    <PurchaseNotice>
      {mailTexts.map(({ code, one, several }) => {
        const addresses = addressesOf(errors, code);
        return (
          addresses.length > 0 && (
            <p key={code} className="ordererrormessage">
              {translate(addresses.length > 1 ? several : one)}
              <strong>{addresses.join(', ')}</strong>
            </p>
          )
        );
      })}
      {[...codes].map((code) => (
        <p key={code} className="ordererrormessage">
          {translate(`registration.personpurchase.order.payment.error${code}`, { code }, unknown)}
        </p>
      ))}
    </PurchaseNotice>
  );
}
