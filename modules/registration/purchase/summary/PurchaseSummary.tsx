import './PurchaseSummary.css';
import { useLayoutEffect, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { BasketHeader } from '../basket/BasketHeader.tsx';
import { BasketSummary } from '../basket/BasketSummary.tsx';
import { DiscountCodes } from '../basket/DiscountCodes.tsx';
import { checkedTotals } from '../order/money.ts';
import { OrderErrors } from '../order/OrderErrors.tsx';
import { useOrderCheck } from '../order/useOrderCheck.ts';
import { PurchaseNotice } from '../PurchaseNotice.tsx';
import type { PurchaseStepProps } from '../purchaseSteps.ts';
import { useGate } from '../usePurchaseNavigation.ts';
import { PaymentModeChooser } from './PaymentModeChooser.tsx';
import { PurchaseBasketItemsSummary } from './PurchaseBasketItemsSummary.tsx';
import { obstacleToPayment, offeredModes, settlePaymentMode } from './paymentRules.ts';

/** The fourth sub-step: the order as the server will bill it, and the payment mode. */
export function PurchaseSummary(props: PurchaseStepProps) {
  const { data, updateData, properties, display, stepmgr } = props;
  const check = useOrderCheck(props);
  const checked = check.value;
  // The table stays on screen while a changed code is checked.
  const [shown, setShown] = useState(checked);
  if (checked && checked !== shown) setShown(checked);

  const offered = offeredModes(
    properties.paymentModes ?? props.event.configuration?.registration?.paymentModes,
  );
  const [mustChoose, setMustChoose] = useState(false);
  const paymentMode = checked
    ? settlePaymentMode(checked, offered, data.paymentMode, mustChoose)
    : data.paymentMode;
  useLayoutEffect(() => {
    if (paymentMode !== data.paymentMode) updateData({ paymentMode });
  }, [paymentMode, data.paymentMode, updateData]);

  const obstacle = obstacleToPayment(checked, data, properties.options);
  // Never "checking": an order is placed only at an amount that the user has seen.
  useGate(stepmgr, obstacle ? 'closed' : 'open');

  function chooseModeAgain() {
    setMustChoose(true);
    updateData({ paymentMode: undefined });
  }

  const columns = display.columns.filter((column) => column !== 'quantity');
  const hasChoice = offered.length > 1 && paymentMode !== 'free' && !shown?.errors?.length;
  return (
    <div className="purchasestep purchasesummary">
      {stepmgr.submission?.status === 'lost' && (
        <PurchaseNotice>
          <AppTextLabel component="strong" i18n="registration.personpurchase.order.payment.haserrors" />
          <AppTextLabel component="p" i18n="registration.personpurchase.order.payment.noresponse" />
        </PurchaseNotice>
      )}
      {check.status === 'error' && <ErrorState onRetry={check.retry} />}
      {check.status === 'loading' && !shown && <Loader />}
      {check.status !== 'error' && shown && (
        <>
          <div className="baskettable">
            <BasketHeader columns={columns} />
            <PurchaseBasketItemsSummary basket={data.basket} columns={columns} />
            <BasketSummary
              basket={data.basket}
              display={display}
              totals={checkedTotals(shown)}
              isStale={!checked}
            />
            <DiscountCodes {...props} onCodeChanged={chooseModeAgain} />
          </div>
          <OrderErrors errors={checked?.errors ?? []} />
          {hasChoice && (
            <PaymentModeChooser
              modes={offered}
              value={paymentMode}
              onChange={(mode) => updateData({ paymentMode: mode })}
            />
          )}
        </>
      )}
      {obstacle === 'billingdetails' && (
        <PurchaseNotice>
          <AppTextLabel i18n="registration.personpurchase.payment.ordertemplatemissing" />
        </PurchaseNotice>
      )}
      {obstacle === 'mode' && stepmgr.refusals > 0 && (
        <PurchaseNotice>
          {hasChoice ? (
            <AppTextLabel i18n="registration.personpurchase.payment.selectmode" />
          ) : (
            <AppTextLabel i18n="registration.personpurchase.order.payment.error101" />
          )}
        </PurchaseNotice>
      )}
    </div>
  );
}
