/*
 * Renders a heading and a person form for each ticket of one basket line, and writes changes back
 * into the basket. The form key, the holder shown and the update all rest on the product id and
 * the ticket's index, so these must keep pointing to the same ticket. Validity takes another path,
 * through the `forms` object that the parent passes in.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { withHolder } from '../order/basketLines.ts';
import type { BasketItem } from '../order/orderTypes.ts';
import { followsBuyer, holderOnForm } from '../order/ticketHolders.ts';
import { isBundle, type Ticket, ticketsOf } from '../order/tickets.ts';
import type { PurchaseTemplates } from '../purchaseSettings.ts';
import type { PurchaseStepProps } from '../purchaseSteps.ts';
import { PurchaseForm, type useFormStates } from './PurchaseForm.tsx';

interface Props {
  step: PurchaseStepProps;
  templates: PurchaseTemplates;
  forms: ReturnType<typeof useFormStates>;
  basketitem: BasketItem;
  /** The line's position among those on screen. */
  productIndex: number;
}

/**
 * The index starts again for each line, so the product id keeps keys apart: 'a/0' and 'b/0'.
 */
export const formKeyOf = ({ product }: BasketItem, { index }: Ticket) => `${product.id}/${index}`;

/** The holders' forms of one basket line. */
export function TicketsBasketItem(props: Props) {
  return (
    <div className="fillticketsbasketitem">
      <DynLabel component="h3" i18n={props.basketitem.product.name} />
      {ticketsOf(props.basketitem).map((ticket) => (
        <TicketHolderForm key={ticket.index} {...props} ticket={ticket} />
      ))}
    </div>
  );
}

function TicketHolderForm({
  step,
  templates,
  forms,
  basketitem,
  productIndex,
  ticket,
}: Props & { ticket: Ticket }) {
  const { product } = basketitem;
  // In a bundle, the number shown counts the tickets of one child product. Other tickets, and
  // those without a name, show the index plus one.
  const name = isBundle(product) && ticket.product?.name;
  return (
    <div className={`fillticketsbasketitem-ticket ticket-idx-${productIndex}-${ticket.index} purchasepanel`}>
      <h4 className="ticketheading bloc-accent">
        <i className="velmar-ticket" aria-hidden="true" />
        {name ? <DynLabel i18n={name} /> : <AppTextLabel i18n="registration.personpurchase.ticket" />}{' '}
        {name ? ticket.position : ticket.index + 1}
      </h4>
      <PurchaseForm
        {...forms.propsOf(formKeyOf(basketitem, ticket))}
        step={step}
        entityName="Person"
        entityTemplate={templates.persontemplate}
        formTemplate={templates.attendeeformtemplate}
        value={holderOnForm(step.data, basketitem, ticket.index)}
        onChange={(values, computed) => {
          // While the holder follows the buyer, `withHolder` also stores the buyer's record on the
          // line.
          const buyer = followsBuyer(step.data, basketitem, ticket.index) ? step.data.buyer : undefined;
          // The basket comes from the updater, since the rendered one may lack another form's
          // latest change.
          step.updateData(({ basket }) => ({
            basket: withHolder(basket, product.id, ticket.index, values, computed, buyer),
          }));
        }}
      />
    </div>
  );
}
