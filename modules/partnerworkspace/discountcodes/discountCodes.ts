/**
 * Describes an exhibitor's discount codes with their orders and people, and turns a code's usage
 * and a person into display text. Many fields may be null or absent, so both formatters have to
 * work with partial data.
 */
export interface DiscountCode {
  id: string;
  code: string;
  used?: number | null;
  /** Absent or 0 for an unlimited code. */
  quota?: number | null;
}

export interface OrderPerson {
  firstName?: string | null;
  lastName?: string | null;
  company?: string | null;
  email?: string | null;
  hasAttended?: boolean;
}

export interface DiscountCodeOrder {
  orderId: string;
  buyer?: OrderPerson | null;
  orderStatus?: string;
  invitations?: { orderItemId: string; person?: OrderPerson | null }[] | null;
}

/**
 * Used 3 with a quota of 10 gives "3 / 10"; with no quota or 0 it gives "3". An absent usage
 * counts as 0.
 */
export const usageText = ({ used, quota }: DiscountCode): string =>
  quota ? `${used ?? 0} / ${quota}` : `${used ?? 0}`;

/** "Ada Byron (Acme, ada@acme.example)", without the parts that are missing. */
export function personText(person: OrderPerson | null | undefined): string {
  // Without company and email this is an empty string, which the filter below drops, so no empty
  // brackets appear. A missing person gives an empty text.
  const details = [person?.company, person?.email].filter(Boolean).join(', ');
  return [person?.firstName, person?.lastName, details && `(${details})`].filter(Boolean).join(' ');
}
