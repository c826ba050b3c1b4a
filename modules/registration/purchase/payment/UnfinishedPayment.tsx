import { useEffect, useEffectEvent, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useMoneyFormat } from '../order/useMoneyFormat.ts';
import type { PurchaseStepProps } from '../purchaseSteps.ts';
import { PaymentMessage } from './PaymentMessage.tsx';
import { outcomeOf, questionAbout } from './paymentReturn.ts';
import { RedirectMessage } from './RedirectMessage.tsx';
import { StartAgainButton } from './StartAgainButton.tsx';
import type { OnlineOrder } from './submission.ts';
import { forgetPayment } from './unfinishedPayment.ts';
import { useOrderValidation } from './useOrderValidation.ts';

interface Props extends PurchaseStepProps {
  order: OnlineOrder;
}

/**
 * Shown to a buyer who has come back from the provider's page on their own. They may have paid there, or in another
 * tab, so the server is asked now, and once more before they leave to pay.
 */
export function UnfinishedPayment({ order, datasource, event, properties, stepmgr }: Props) {
  const question = questionAbout(order.orderId, event.id);
  const validation = useOrderValidation(question, datasource);
  const outcome = outcomeOf(question, validation.value);
  const [isResuming, setResuming] = useState(false);
  const paid = validation.value?.order;
  const format = useMoneyFormat(paid?.currency);
  // A reload shows the confirmation once more, so the order is forgotten only on leaving it.
  useEffect(() => (outcome === 'paid' ? () => forgetPayment(event.id) : undefined), [outcome, event.id]);

  const settle = useEffectEvent(() => {
    if (outcome === 'paid') stepmgr.confirmPayment();
    if (outcome === 'canceled') stepmgr.startAgain();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each outcome is settled once
  useEffect(() => settle(), [outcome]);

  const startAgain = <StartAgainButton onClick={stepmgr.startAgain} />;
  if (outcome === 'paid') {
    const inject = { order: paid?.orderId ?? order.orderId, price: format(paid?.price) };
    return (
      <PaymentMessage
        tone="success"
        title="accepted.title"
        text="accepted.finaltext"
        inject={inject}
        usescripts={properties.usescripts}
      >
        {startAgain}
      </PaymentMessage>
    );
  }
  if (outcome === 'unknown' || outcome === 'canceled') {
    const hasFailed = validation.status === 'error';
    return (
      <PaymentMessage tone={hasFailed ? 'unknown' : 'busy'} text="unfinished.wait">
        {hasFailed && (
          <button type="button" onClick={validation.retry}>
            <AppTextLabel i18n="actions.retry" />
          </button>
        )}
      </PaymentMessage>
    );
  }
  if (isResuming) return <RedirectMessage order={order} stepmgr={stepmgr} />;

  function resume() {
    setResuming(true);
    validation.retry();
  }
  return (
    <PaymentMessage
      tone="unknown"
      title="unfinished.title"
      text="unfinished.text"
      inject={{ order: order.orderId }}
    >
      <button type="button" onClick={resume}>
        <AppTextLabel i18n="registration.personpurchase.order.payment.resume" />
      </button>
      {startAgain}
    </PaymentMessage>
  );
}
