import './PurchaseSummary.css';
import { useLayoutEffect, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { BasketHeader } from '../basket/BasketHeader.tsx';
import { BasketSummary } from '../basket/BasketSummary.tsx';
import { DiscountCodes } from '../basket/DiscountCodes.tsx';
import { useDiscountRow } from '../basket/useDiscountRow.ts';
import { basketTotals, checkedTotals } from '../order/money.ts';
import { OrderErrors } from '../order/OrderErrors.tsx';
import type { PaymentMode } from '../order/orderTypes.ts';
import { useOrderCheck } from '../order/useOrderCheck.ts';
import { CheckFailedNotice, PurchaseNotice } from '../PurchaseNotice.tsx';
import type { PurchaseStepProps } from '../purchaseSteps.ts';
import { useAllowNext, useInvalidNext } from '../usePurchaseNavigation.ts';
import { PaymentModeChooser } from './PaymentModeChooser.tsx';
import { PurchaseBasketItemsSummary } from './PurchaseBasketItemsSummary.tsx';
import { canPay, isOrderTemplateMissing, offeredModes, settlePaymentMode } from './paymentRules.ts';

/** The fourth sub-step: the order as the server will bill it, and the payment mode. */
export function PurchaseSummary(props: PurchaseStepProps) {
  return (
    <div className="purchasestep purchasesummary">
      {props.stepmgr.submission?.status === 'lost' && (
        <PurchaseNotice>
          <AppTextLabel component="strong" i18n="registration.personpurchase.order.payment.haserrors" />
          <AppTextLabel component="p" i18n="registration.personpurchase.order.payment.noresponse" />
        </PurchaseNotice>
      )}
      <PurchaseOrderSummary {...props} />
    </div>
  );
}

function PurchaseOrderSummary(props: PurchaseStepProps) {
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

  const { codeStatus, rowProps, checkTypedCode } = useDiscountRow();
  // Never "pending": an order is placed only at an amount that the user has seen.
  useAllowNext(stepmgr, codeStatus === 'settled' && canPay(checked, data, properties.options));
  const [wasRefused, setRefused] = useState(false);
  useInvalidNext(stepmgr, () => {
    setRefused(true);
    checkTypedCode();
  });

  const setPaymentMode = (mode: PaymentMode | undefined) => updateData({ paymentMode: mode });
  function chooseModeAgain() {
    setMustChoose(true);
    setPaymentMode(undefined);
  }

  const isAcceptable = checked !== undefined && !checked.errors?.length;
  const orderTemplateMissing = isAcceptable && isOrderTemplateMissing(checked, data, properties.options);
  const columns = display.columns.filter((column) => column !== 'quantity');
  const hasChoice = offered.length > 1 && paymentMode !== 'free' && !shown?.errors?.length;
  return (
    <>
      <CheckFailedNotice check={check} />
      {check.status === 'loading' && !shown && <Loader />}
      {check.status !== 'error' && shown && (
        <>
          <div className="baskettable">
            <BasketHeader columns={columns} />
            <PurchaseBasketItemsSummary data={data} columns={columns} />
            <BasketSummary
              basket={data.basket}
              display={display}
              totals={checkedTotals(shown) ?? basketTotals(data.basket ?? [])}
              isStale={!checked || codeStatus === 'checking'}
            />
            <DiscountCodes
              {...props}
              {...rowProps}
              onAddNewValidDiscountCode={chooseModeAgain}
              onClearDiscountCode={chooseModeAgain}
            />
          </div>
          <OrderErrors errors={checked?.errors ?? []} />
          {hasChoice && <PaymentModeChooser modes={offered} value={paymentMode} onChange={setPaymentMode} />}
        </>
      )}
      {orderTemplateMissing && (
        <PurchaseNotice>
          <AppTextLabel i18n="registration.personpurchase.payment.ordertemplatemissing" />
        </PurchaseNotice>
      )}
      {wasRefused && isAcceptable && !orderTemplateMissing && !paymentMode && (
        <PurchaseNotice>
          {hasChoice ? (
            <AppTextLabel i18n="registration.personpurchase.payment.selectmode" />
          ) : (
            <AppTextLabel i18n="registration.personpurchase.order.payment.error101" />
          )}
        </PurchaseNotice>
      )}
    </>
  );
}
