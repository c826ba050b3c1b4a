import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { PurchaseStepManager } from '../purchaseSteps.ts';
import { PaymentMessage } from './PaymentMessage.tsx';
import { StartAgainButton } from './StartAgainButton.tsx';
import type { OnlineOrder } from './submission.ts';

interface Props {
  order: OnlineOrder;
  stepmgr: PurchaseStepManager;
}

/**
 * Shown to a buyer who has come back from the provider's page on their own. They may have paid there: the provider
 * refuses an order that is paid already.
 */
export const UnfinishedPayment = ({ order, stepmgr }: Props) => (
  <PaymentMessage
    tone="unknown"
    titleTextKey="registration.personpurchase.order.payment.unfinished.title"
    textKey="registration.personpurchase.order.payment.unfinished.text"
    inject={{ order: order.orderId }}
  >
    <button type="button" onClick={() => stepmgr.resume(order)}>
      <AppTextLabel i18n="registration.personpurchase.order.payment.resume" />
    </button>
    <StartAgainButton onClick={stepmgr.startAgain} />
  </PaymentMessage>
);
