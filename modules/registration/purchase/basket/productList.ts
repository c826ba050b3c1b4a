import { eventInstant } from '#app/helpers/eventTime.ts';
import type { Product, ProductAvailability } from '../order/orderTypes.ts';
import type { PurchaseBlocProperties } from '../purchaseSettings.ts';

export const productExpands = ['bundleitems', 'bundleitems.childproduct'];

/** The server applies both `or` and `and`. */
export const productQuery = ({ ticketFilterExpr, ticketSort }: PurchaseBlocProperties) => ({
  expression: {
    or: ['ticket', 'bundle'].map((val) => ({ name: 'category', op: 'eq', val })),
    and: ticketFilterExpr ? [ticketFilterExpr] : [],
  },
  order: ticketSort,
});

/** The end of a product's sale on the event's wall clock. */
export const endDateOf = ({ availabilityEndDate }: Product) => availabilityEndDate?.split('+')[0];

/** The offers that end soonest come first; then by name. */
export function inDisplayOrder(
  offers: readonly ProductAvailability[],
  nameOf: (product: Product) => string,
  timeZone: string | null | undefined,
): ProductAvailability[] {
  const endOf = ({ availabilityEndDate: end }: Product) =>
    end ? eventInstant(end, timeZone) : Number.MAX_SAFE_INTEGER;
  return offers.toSorted(
    ({ item: a }, { item: b }) => endOf(a) - endOf(b) || nameOf(a).localeCompare(nameOf(b)),
  );
}
