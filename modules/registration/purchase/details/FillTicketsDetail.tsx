import { useLayoutEffect } from 'react';
import { orderedLines, withHolder } from '../order/basketLines.ts';
import { OrderErrors } from '../order/OrderErrors.tsx';
import { isMailError } from '../order/orderErrors.ts';
import { ticketsOf } from '../order/tickets.ts';
import { useOrderCheck } from '../order/useOrderCheck.ts';
import { CheckFailedNotice } from '../PurchaseNotice.tsx';
import { allowNextAfter, type PurchaseStepProps } from '../purchaseSteps.ts';
import { useAllowNext } from '../usePurchaseNavigation.ts';
import { MissingTemplates, useFormStates } from './PurchaseForm.tsx';
import { formKeyOf, TicketsBasketItem } from './TicketsBasketItem.tsx';

/** The third sub-step: a form for the holder of each ticket. */
export function FillTicketsDetail(props: PurchaseStepProps) {
  const { data, updateData } = props;
  const templates = props.templates.value;
  const lines = orderedLines(data.basket);

  // The buyer is the first holder, unless that line has been filled in before.
  const buyersProductId = lines[0]?.data.length === 0 ? lines[0].product.id : undefined;
  useLayoutEffect(() => {
    if (buyersProductId === undefined) return;
    updateData(({ basket, buyer }) => ({ basket: withHolder(basket, buyersProductId, 0, { ...buyer }) }));
  }, [buyersProductId, updateData]);

  const forms = useFormStates(
    props.stepmgr,
    lines.flatMap((line) => ticketsOf(line).map((ticket) => formKeyOf(line, ticket))),
  );
  const check = useOrderCheck(props, forms.areComplete);
  useAllowNext(props.stepmgr, !check.value?.errors?.some(isMailError) && allowNextAfter(check));

  if (!templates) return <MissingTemplates {...props} />;
  if (buyersProductId !== undefined) return null;
  return (
    <div className="purchasestep fillticketsdetail">
      {lines.map((line, productIndex) => (
        <TicketsBasketItem
          key={line.product.id}
          step={props}
          templates={templates}
          forms={forms}
          basketitem={line}
          productIndex={productIndex}
        />
      ))}
      {/* Stays during the next check, or the footer would jump away from under a press on Next. */}
      <OrderErrors errors={data.checked?.errors?.filter(isMailError) ?? []} />
      {check.status === 'error' && <CheckFailedNotice onRetry={check.retry} />}
    </div>
  );
}
