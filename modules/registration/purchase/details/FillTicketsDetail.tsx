/*
 * Shows a holder form for each ticket of the lines with a quantity above 0, and decides whether
 * the buyer may go on. The completeness of the forms goes into `useOrderCheck`, whose result then
 * feeds `useAllowNext`.
 */
import { orderedLines } from '../order/basketLines.ts';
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
  const { data } = props;
  const templates = props.templates.value;
  const lines = orderedLines(data.basket);

  // These keys must match those under which the forms report. A listed key without a report counts
  // as incomplete and holds Next back.
  const forms = useFormStates(
    props,
    lines.flatMap((line) => ticketsOf(line).map((ticket) => formKeyOf(line, ticket))),
  );
  const check = useOrderCheck(props, forms.areComplete);
  // Without a result there is no mail error to find, so `allowNextAfter` decides alone.
  useAllowNext(props.stepmgr, !check.value?.errors?.some(isMailError) && allowNextAfter(check));

  if (!templates) return <MissingTemplates {...props} />;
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
      <CheckFailedNotice check={check} />
    </div>
  );
}
