import type { ReactNode } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import type { OrderCheckResult } from './order/orderTypes.ts';

interface Props {
  children: ReactNode;
  onRetry?(): void;
}

/** Says what keeps the purchase from going on. */
export function PurchaseNotice({ children, onRetry }: Props) {
  return (
    <div className="purchasenotice" role="alert">
      <i className="velmar-warning" aria-hidden="true" />
      <div className="message">{children}</div>
      {onRetry && (
        <button type="button" className="lightbtn" onClick={onRetry}>
          <AppTextLabel i18n="actions.retry" />
        </button>
      )}
    </div>
  );
}

/** A refused order can only be changed; any other check that failed can be tried again. */
export function CheckFailedNotice({ check }: { check: AsyncState<OrderCheckResult> }) {
  if (check.status !== 'error') return null;
  return isRefusal(check.error) ? (
    <PurchaseNotice>
      <AppTextLabel i18n="registration.personpurchase.order.payment.refused" />
    </PurchaseNotice>
  ) : (
    <PurchaseNotice onRetry={check.retry}>
      <AppTextLabel i18n="error.dataload" />
    </PurchaseNotice>
  );
}
