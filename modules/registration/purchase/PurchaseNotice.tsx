import type { ReactNode } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';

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

export function CheckFailedNotice({ onRetry }: Pick<Props, 'onRetry'>) {
  return (
    <PurchaseNotice onRetry={onRetry}>
      <AppTextLabel i18n="error.dataload" />
    </PurchaseNotice>
  );
}
