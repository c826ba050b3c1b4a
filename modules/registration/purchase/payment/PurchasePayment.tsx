import { OrderErrors } from '../order/OrderErrors.tsx';
import { useMoneyFormat } from '../order/useMoneyFormat.ts';
import type { PurchaseStepManager, PurchaseStepProps } from '../purchaseSteps.ts';
import { PaymentMessage } from './PaymentMessage.tsx';
import { RedirectMessage } from './RedirectMessage.tsx';
import { StartAgainButton } from './StartAgainButton.tsx';
import type { AcceptedOrder } from './submission.ts';
import { UnfinishedPayment } from './UnfinishedPayment.tsx';

/** The last sub-step: what the server made of the order. */
export function PurchasePayment(props: PurchaseStepProps) {
  const { properties } = props;
  const { submission } = props.stepmgr;
  return (
    <div className="purchasestep purchasepayment">
      {submission?.status === 'sending' && <PaymentMessage tone="busy" text="processingcommand" />}
      {submission?.status === 'accepted' && (
        <Accepted {...submission} usescripts={properties.usescripts} stepmgr={props.stepmgr} />
      )}
      {submission?.status === 'unfinished' && (
        <UnfinishedPayment key={submission.visit} {...props} order={submission.order} />
      )}
      {submission?.status === 'refused' && (
        <PaymentMessage
          tone="failure"
          title="haserrors"
          text={submission.errors.length === 0 ? 'refused' : undefined}
        >
          <OrderErrors errors={submission.errors} />
        </PaymentMessage>
      )}
    </div>
  );
}

interface AcceptedProps {
  order: AcceptedOrder;
  currency: string | undefined;
  usescripts: boolean | undefined;
  stepmgr: PurchaseStepManager;
}

function Accepted({ order, currency, usescripts, stepmgr }: AcceptedProps) {
  const format = useMoneyFormat(currency);
  if (order.kind === 'redirect') return <RedirectMessage order={order} stepmgr={stepmgr} />;
  return (
    <PaymentMessage
      tone="success"
      title={`${order.kind}.title`}
      text={`${order.kind}.text`}
      inject={{ order: order.orderId, price: order.kind === 'free' ? order.amount : format(order.amount) }}
      usescripts={usescripts}
    >
      <StartAgainButton onClick={stepmgr.startAgain} />
    </PaymentMessage>
  );
}
