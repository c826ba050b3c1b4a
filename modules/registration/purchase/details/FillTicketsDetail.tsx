import { useLayoutEffect } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { orderedLines, withHolder } from '../order/basketLines.ts';
import { OrderErrors } from '../order/OrderErrors.tsx';
import { isMailError } from '../order/orderErrors.ts';
import type { BasketItem } from '../order/orderTypes.ts';
import { isBundle, type Ticket, ticketsOf } from '../order/tickets.ts';
import { useOrderCheck } from '../order/useOrderCheck.ts';
import { CheckFailedNotice } from '../PurchaseNotice.tsx';
import { gateOf, type PurchaseStepProps } from '../purchaseSteps.ts';
import { useGate } from '../usePurchaseNavigation.ts';
import { MissingTemplates, PurchaseForm, useFormStates } from './PurchaseForm.tsx';

const keyOf = ({ product }: BasketItem, { index }: Ticket) => `${product.id}/${index}`;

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

  const forms = useFormStates(lines.flatMap((line) => ticketsOf(line).map((ticket) => keyOf(line, ticket))));
  const check = useOrderCheck(props, forms.areComplete);
  useGate(props.stepmgr, check.value?.errors?.some(isMailError) ? 'closed' : gateOf(check));

  if (!templates) return <MissingTemplates {...props} />;
  if (buyersProductId !== undefined) return null;
  return (
    <div className="purchasestep fillticketsdetail">
      {lines.map((line, productIndex) => (
        <div key={line.product.id} className="fillticketsbasketitem">
          <DynLabel component="h3" i18n={line.product.name} />
          {ticketsOf(line).map((ticket) => (
            <div
              key={ticket.index}
              className={`fillticketsbasketitem-ticket ticket-idx-${productIndex}-${ticket.index} purchasepanel`}
            >
              <TicketHeading line={line} ticket={ticket} />
              <PurchaseForm
                {...forms.propsOf(keyOf(line, ticket))}
                step={props}
                entityName="Person"
                entityTemplate={templates.persontemplate}
                formTemplate={templates.attendeeformtemplate}
                value={line.data[ticket.index]}
                onChange={(values, computed) =>
                  updateData(({ basket }) => ({
                    basket: withHolder(basket, line.product.id, ticket.index, values, computed),
                  }))
                }
              />
            </div>
          ))}
        </div>
      ))}
      {/* Stays during the next check, or the footer would jump away from under a press on Next. */}
      <OrderErrors errors={data.checked?.errors?.filter(isMailError) ?? []} />
      {check.status === 'error' && <CheckFailedNotice onRetry={check.retry} />}
    </div>
  );
}

function TicketHeading({ line, ticket }: { line: BasketItem; ticket: Ticket }) {
  const name = isBundle(line.product) && ticket.product?.name;
  return (
    <h4 className="ticketheading bloc-accent">
      <i className="velmar-ticket" aria-hidden="true" />
      {name ? <DynLabel i18n={name} /> : <AppTextLabel i18n="registration.personpurchase.ticket" />}{' '}
      {name ? ticket.position : ticket.index + 1}
    </h4>
  );
}
