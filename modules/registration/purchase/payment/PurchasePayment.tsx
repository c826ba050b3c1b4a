/*
 * Shows the state of the submission that the step manager holds: being sent, accepted, unfinished
 * or refused. The component keeps no state of its own, so the display changes only with what it is
 * given. An accepted order either leads on to the payment provider or ends in a confirmation, from
 * which the user can start again. A refusal lists the server's errors, or a general text if there
 * are none.
 */
import { OrderErrors } from '../order/OrderErrors.tsx';
import { useMoneyFormat } from '../order/useMoneyFormat.ts';
import type { PurchaseStepManager, PurchaseStepProps } from '../purchaseSteps.ts';
import { PaymentMessage } from './PaymentMessage.tsx';
import { RedirectMessage } from './RedirectMessage.tsx';
import { StartAgainButton } from './StartAgainButton.tsx';
import type { AcceptedOrder } from './submission.ts';
import { UnfinishedPayment } from './UnfinishedPayment.tsx';

/** The last sub-step: what the server made of the order. */
export function PurchasePayment({ properties, stepmgr }: PurchaseStepProps) {
  // Before anything is submitted, no branch matches and the step stays empty.
  const { submission } = stepmgr;
  return (
    <div className="purchasestep purchasepayment">
      {submission?.status === 'sending' && (
        <PaymentMessage tone="busy" textKey="registration.personpurchase.order.payment.processingcommand" />
      )}
      {submission?.status === 'accepted' && (
        <Accepted {...submission} usescripts={properties.usescripts} stepmgr={stepmgr} />
      )}
      {submission?.status === 'unfinished' && (
        <UnfinishedPayment order={submission.order} stepmgr={stepmgr} />
      )}
      {submission?.status === 'refused' && (
        <PaymentMessage
          tone="failure"
          titleTextKey="registration.personpurchase.order.payment.haserrors"
          textKey={
            submission.errors.length === 0 ? 'registration.personpurchase.order.payment.refused' : undefined
          }
        >
          <OrderErrors errors={submission.errors} />
        </PaymentMessage>
      )}
    </div>
  );
}

/** The confirmations of orders that need no payment provider. */
const thanks = {
  onbilling: {
    titleTextKey: 'registration.personpurchase.order.payment.onbilling.title',
    textKey: 'registration.personpurchase.order.payment.onbilling.text',
  },
  free: {
    titleTextKey: 'registration.personpurchase.order.payment.free.title',
    textKey: 'registration.personpurchase.order.payment.free.text',
  },
};

/**
 * Apart from `usescripts` and `stepmgr`, these come from spreading the accepted submission.
 */
interface AcceptedProps {
  order: AcceptedOrder;
  currency: string | undefined;
  usescripts: boolean | undefined;
  stepmgr: PurchaseStepManager;
}

function Accepted({ order, currency, usescripts, stepmgr }: AcceptedProps) {
  // Called ahead of the early return, because hooks must run in the same order on every render.
  const format = useMoneyFormat(currency);
  if (order.kind === 'redirect') return <RedirectMessage order={order} stepmgr={stepmgr} />;
  // With redirects handled above, `order.kind` is a key of `thanks`. The amount of a free order
  // goes into the text as it is, while that of an order on billing is formatted with the currency.
  return (
    <PaymentMessage
      tone="success"
      {...thanks[order.kind]}
      inject={{ order: order.orderId, price: order.kind === 'free' ? order.amount : format(order.amount) }}
      usescripts={usescripts}
    >
      <StartAgainButton onClick={stepmgr.startAgain} />
    </PaymentMessage>
  );
}
