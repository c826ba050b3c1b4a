import { createFormModel } from '#app/forms/formModel.ts';
import { reportedValues } from '#app/forms/reportedValues.ts';
import { computeAfresh } from '#app/forms/templates/computedProperties.ts';
import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import { pickFields } from '#app/helpers/records/pickFields.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { PurchaseData } from '../purchaseSettings.ts';
import { orderedLines } from './basketLines.ts';
import type { BasketItem } from './orderTypes.ts';
import { ticketsOf } from './tickets.ts';

/**
 * The first ticket is the buyer's own, and follows what they change about themselves, until somebody edits it. A ticket
 * holds only what was entered for it, so that nothing of the buyer goes along when it is given to somebody else.
 */

/** What tells one person from another, as far as both forms ask for it. */
const identity = ['firstname', 'lastname', 'mail'];

const isBuyersTicket = ({ basket }: PurchaseData, line: BasketItem, index: number) =>
  index === 0 && line.product.id === orderedLines(basket)[0]?.product.id;

function attendeeForm({ persontemplate, attendeeformtemplate }: PurchaseData) {
  if (!persontemplate || !attendeeformtemplate) return undefined;
  const { groups, ...rules } = attendeeformtemplate;
  const model = createFormModel(persontemplate, groups);
  return { model, props: { entityTemplate: persontemplate, ...rules } };
}

/** What the attendees' form shows of the buyer, as if it had been typed there. */
function buyerOnTicket(data: PurchaseData) {
  const form = attendeeForm(data);
  if (!form) return undefined;
  const typed = pickFields(data.buyer, (key) => form.model.questions.has(key));
  return reportedValues({ entered: typed, typed, saved: {} }, {}, form.model, form.props);
}

/** The values that a ticket's form opens with. */
export const holderOnForm = (data: PurchaseData, line: BasketItem, index: number): OpenRecord | undefined =>
  line.data[index] ?? (isBuyersTicket(data, line, index) ? buyerOnTicket(data)?.entity : undefined);

/** The person whom the order names for a ticket. */
export function holderOf(data: PurchaseData, line: BasketItem, index: number): OpenRecord | null {
  const { buyer, attendeeformtemplate } = data;
  const entered = line.data[index];
  const ofBuyer = isBuyersTicket(data, line, index) && buyer;
  if (!entered) {
    return ofBuyer
      ? { ...buyer, ...buyerOnTicket(data)?.computed }
      : computeAfresh({}, attendeeformtemplate?.computedProperties);
  }
  const holder = { ...entered, ...line.computed[index] };
  const questions = ofBuyer && attendeeForm(data)?.model.questions;
  const isBuyer =
    questions &&
    identity.every((key) => !questions.has(key) || !buyer[key] || isSameValue(entered[key], buyer[key]));
  return isBuyer ? { ...pickFields(buyer, (key) => !questions.has(key)), ...holder } : holder;
}

/** The holders of a line's tickets, as far as there are any. One beyond a lowered quantity is kept, but not sent. */
export function holdersOf(data: PurchaseData, line: BasketItem): (OpenRecord | null)[] {
  const holders = ticketsOf(line).map(({ index }) => holderOf(data, line, index));
  return holders.slice(0, holders.findLastIndex(Boolean) + 1);
}
