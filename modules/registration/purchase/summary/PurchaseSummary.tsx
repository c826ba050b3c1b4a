/*
 * Shows the order with the prices and total from a fresh check, lets the user enter discount codes
 * and pick a payment mode, and reports whether the payment may start. Each check result is used
 * twice: the current one decides what is allowed, while the last one received keeps the table
 * filled during a new check. The payment mode is settled from the result and written back to the
 * shared purchase data, from which the permission to pay is then computed. A refused press on Next
 * comes back here to retry a failed check and to reveal what is still to be done.
 */
import './PurchaseSummary.css';
import { useLayoutEffect, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { BasketHeader } from '../basket/BasketHeader.tsx';
import { BasketSummary } from '../basket/BasketSummary.tsx';
import { DiscountCodes } from '../basket/DiscountCodes.tsx';
import { productExpands, productQuery } from '../basket/productList.ts';
import { useDiscountRow } from '../basket/useDiscountRow.ts';
import { withPrices } from '../order/basketLines.ts';
import { basketTotals, checkedTotals } from '../order/money.ts';
import { OrderErrors } from '../order/OrderErrors.tsx';
import type { CheckedOrder, PaymentMode } from '../order/orderTypes.ts';
import { useOrderCheck } from '../order/useOrderCheck.ts';
import { CheckFailedNotice, PurchaseNotice } from '../PurchaseNotice.tsx';
import type { Submission } from '../payment/submission.ts';
import type { PurchaseStepProps } from '../purchaseSteps.ts';
import { useAllowNext, useInvalidNext } from '../usePurchaseNavigation.ts';
import { PaymentModeChooser } from './PaymentModeChooser.tsx';
import { PurchaseBasketItemsSummary } from './PurchaseBasketItemsSummary.tsx';
import { canPay, isOrderTemplateMissing, offeredModes, settlePaymentMode } from './paymentRules.ts';

/** Why a press on "Proceed to payment" has led back here. */
const notices: Partial<Record<Submission['status'], { titleTextKey: string; textKey: string }>> = {
  lost: {
    titleTextKey: 'registration.personpurchase.order.payment.haserrors',
    textKey: 'registration.personpurchase.order.payment.noresponse',
  },
  unsent: {
    titleTextKey: 'registration.personpurchase.order.payment.haserrors',
    textKey: 'registration.personpurchase.order.payment.unsent',
  },
  repriced: {
    titleTextKey: 'registration.personpurchase.order.payment.repriced.title',
    textKey: 'registration.personpurchase.order.payment.repriced.text',
  },
};

/** The fourth sub-step: the order as the server will bill it, and the payment mode. */
export function PurchaseSummary(props: PurchaseStepProps) {
  const { submission } = props.stepmgr;
  // Statuses without an entry in `notices`, such as "sending" or "accepted", show nothing here.
  const notice = submission && notices[submission.status];
  return (
    <div className="purchasestep purchasesummary">
      {notice && (
        <PurchaseNotice>
          <AppTextLabel component="strong" i18n={notice.titleTextKey} />
          <AppTextLabel component="p" i18n={notice.textKey} />
        </PurchaseNotice>
      )}
      <PurchaseOrderSummary {...props} />
    </div>
  );
}

function PurchaseOrderSummary(props: PurchaseStepProps) {
  const { data, updateData, datasource, properties, display, stepmgr } = props;
  // The response to a check has no unit prices.
  async function checkWithOffers(): Promise<CheckedOrder> {
    // Both requests run at once, and a failure of either one fails the whole check, so a total
    // never appears without the offers that price its rows.
    const [result, offers] = await Promise.all([
      stepmgr.checkOrder(),
      datasource.getTickets(productQuery(properties), productExpands),
    ]);
    return { ...result, offers };
  }
  const check = useOrderCheck(props, true, checkWithOffers);
  const checked = check.value;
  // The table stays on screen while a changed code is checked.
  const [shown, setShown] = useState(checked);
  // Setting state while rendering makes React render again at once, and the comparison ends that
  // after one round. While `checked` is undefined, the earlier result stays.
  if (checked && checked !== shown) setShown(checked);

  // The step's own modes win over those of the event as soon as they are set at all. A
  // configuration with both modes off still counts, and then offers none.
  const offered = offeredModes(
    properties.paymentModes ?? props.event.configuration?.registration?.paymentModes,
  );
  // Set once a discount code is added or cleared, and kept while this component is mounted. With
  // 120 to pay and both modes offered, "online" is no longer filled in by default, and the mode
  // stays undefined until the user picks one.
  const [mustChoose, setMustChoose] = useState(false);
  const paymentMode = checked
    ? settlePaymentMode(checked, offered, data.paymentMode, mustChoose)
    : data.paymentMode;
  // `canPay` reads the mode from the data and not from this variable, so a settled mode must be
  // stored before Next can be allowed. The comparison keeps the effect from updating without end.
  useLayoutEffect(() => {
    if (paymentMode !== data.paymentMode) updateData({ paymentMode });
  }, [paymentMode, data.paymentMode, updateData]);

  const { codeStatus, rowProps, checkTypedCode } = useDiscountRow();
  // Never "pending": an order is placed only at an amount that the user has seen.
  useAllowNext(stepmgr, codeStatus === 'settled' && canPay(checked, data, properties.options));
  const [wasRefused, setRefused] = useState(false);
  // Runs when Next is pressed while it is not allowed. A failed check also counts as not allowed
  // here, so its retry has to be started by hand.
  useInvalidNext(stepmgr, () => {
    if (check.status === 'error') check.retry();
    setRefused(true);
    checkTypedCode();
  });

  const setPaymentMode = (mode: PaymentMode | undefined) => updateData({ paymentMode: mode });
  // The price may have changed with the code, so the stored mode is dropped. If the new total is
  // free, the next check still settles it as "free".
  function chooseModeAgain() {
    setMustChoose(true);
    setPaymentMode(undefined);
  }

  // Priced from `shown`, so the rows keep their prices while a new check is running.
  const basket = withPrices(data.basket, shown?.offers);
  // Judged on `checked` alone, since an outdated result must not vouch for the present data. An
  // empty list of errors counts as none.
  const isAcceptable = checked !== undefined && !checked.errors?.length;
  const orderTemplateMissing = isAcceptable && isOrderTemplateMissing(checked, data, properties.options);
  // Each row stands for a single unit, so a quantity would say nothing.
  const columns = display.columns.filter((column) => column !== 'quantity');
  // Uses `shown` so that the chooser does not vanish during a check. With a single mode there is
  // nothing to choose, as it is settled automatically.
  const hasChoice = offered.length > 1 && paymentMode !== 'free' && !shown?.errors?.length;
  return (
    <>
      <CheckFailedNotice check={check} />
      {check.status === 'loading' && !shown && <Loader />}
      {check.status !== 'error' && shown && (
        <>
          <div className="baskettable">
            <BasketHeader columns={columns} />
            <PurchaseBasketItemsSummary data={{ ...data, basket }} columns={columns} />
            <BasketSummary
              basket={basket}
              display={display}
              totals={checkedTotals(shown) ?? basketTotals(basket)}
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
