import { createFormModel } from '#app/forms/formModel.ts';
import { reportedValues } from '#app/forms/reportedValues.ts';
import { computeAfresh, withoutComputed } from '#app/forms/templates/computedProperties.ts';
import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import { pickFields } from '#app/helpers/records/pickFields.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { PurchaseData } from '../purchaseSettings.ts';
import { orderedLines } from './basketLines.ts';
import type { BasketItem } from './orderTypes.ts';
import { ticketsOf } from './tickets.ts';

/**
 * The first ticket is the buyer's own. Each of its fields follows what they change about themselves, until somebody edits
 * that field. A ticket holds only what was entered for it, so that nothing of the buyer goes along when it is given to
 * somebody else.
 */

const isBuyersTicket = ({ basket }: PurchaseData, line: BasketItem, index: number) =>
  index === 0 && line.product.id === orderedLines(basket)[0]?.product.id;

/** Whether a ticket opens with what the buyer has said, or has done so before it was edited. */
export const followsBuyer = (data: PurchaseData, line: BasketItem, index: number): boolean =>
  line.data[index] ? index === 0 && line.buyer !== undefined : isBuyersTicket(data, line, index);

function attendeeForm({ persontemplate, attendeeformtemplate }: PurchaseData) {
  if (!persontemplate || !attendeeformtemplate) return undefined;
  const { groups, ...rules } = attendeeformtemplate;
  const model = createFormModel(persontemplate, groups);
  return { model, props: { entityTemplate: persontemplate, ...rules } };
}

type AttendeeForm = NonNullable<ReturnType<typeof attendeeForm>>;

/** What tells one person from another, as far as both forms ask for it. */
const identity = ['firstname', 'lastname', 'mail'];

const isBuyer = (holder: OpenRecord, buyer: OpenRecord, { model }: AttendeeForm) =>
  identity.every((key) => !model.questions.has(key) || !buyer[key] || isSameValue(holder[key], buyer[key]));

interface TicketValues {
  entity: OpenRecord;
  computed: OpenRecord | null | undefined;
}

/** What the attendees' form shows for a ticket, as if the buyer's part of it had been typed there. */
function valuesOnTicket(data: PurchaseData, line: BasketItem, index: number): TicketValues | undefined {
  const { [index]: entered } = line.data;
  const { buyer = {} } = data;
  const form = followsBuyer(data, line, index) ? attendeeForm(data) : undefined;
  if (!form || (entered && isSameValue(buyer, line.buyer)))
    return entered && { entity: entered, computed: line.computed[index] };

  const before = (entered && line.buyer) ?? {};
  const own = withoutComputed(entered ?? {}, form.props.computedProperties);
  const isOwn = isBuyer(own, before, form);
  const follows = (key: string) =>
    own[key] === undefined ? isOwn : isSameValue(own[key], before[key]) && (isOwn || Boolean(own[key]));
  const followed = [...form.model.questions.keys()].filter(follows).map((key) => [key, buyer[key]]);
  const typed = { ...own, ...Object.fromEntries(followed) };
  return reportedValues({ entered: typed, typed, saved: {} }, {}, form.model, form.props);
}

/** The values that a ticket's form opens with. */
export const holderOnForm = (data: PurchaseData, line: BasketItem, index: number): OpenRecord | undefined =>
  valuesOnTicket(data, line, index)?.entity;

/** The person whom the order names for a ticket. */
export function holderOf(data: PurchaseData, line: BasketItem, index: number): OpenRecord | null {
  const { buyer, attendeeformtemplate } = data;
  const ofBuyer = isBuyersTicket(data, line, index) && buyer;
  const values = valuesOnTicket(data, line, index);
  if (!line.data[index])
    return ofBuyer
      ? { ...buyer, ...values?.computed }
      : computeAfresh({}, attendeeformtemplate?.computedProperties);
  const holder = { ...values?.entity, ...values?.computed };
  const form = ofBuyer && attendeeForm(data);
  return form && isBuyer(holder, buyer, form)
    ? { ...pickFields(buyer, (key) => !form.model.questions.has(key)), ...holder }
    : holder;
}

/** The holders of a line's tickets, as far as there are any. One beyond a lowered quantity is kept, but not sent. */
export function holdersOf(data: PurchaseData, line: BasketItem): (OpenRecord | null)[] {
  const holders = ticketsOf(line).map(({ index }) => holderOf(data, line, index));
  return holders.slice(0, holders.findLastIndex(Boolean) + 1);
}
