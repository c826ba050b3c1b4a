import type { FilterExpression } from '#app/types/filters.ts';
import type { FormTemplate } from '#app/types/formTemplates.ts';
import type { EntityTemplate, OpenRecord, PaymentModesConfiguration } from '#app/types/records.ts';
import type { BasketItem, OrderCheckResult, PaymentMode } from './order/orderTypes.ts';

/** What the purchase adds to a registration's settings and data. */

/** Templates write a switch as 1 or as true. */
type Switch = boolean | number;
export const isOn = (value: Switch | undefined): boolean => value === true || value === 1;

export interface PurchaseOptions {
  showQuota?: Switch;
  showEndDate?: Switch;
  /** A free order goes without the order form. */
  skipOrderTemplate?: Switch;
}

export interface PurchaseBlocProperties {
  options?: PurchaseOptions;
  ticketFilterExpr?: FilterExpression;
  ticketSort?: { by: string; desc?: boolean }[];
  /** Defaults to `registration.paymentModes` of the event's configuration. */
  paymentModes?: PaymentModesConfiguration;
  /** The scripts in the confirmation texts run. */
  usescripts?: boolean;
}

export type PriceColumn = 'price' | 'price-with-vat' | 'price-taxfree' | 'vat';
export type PurchaseColumn = 'description' | 'quantity' | PriceColumn;

export interface PurchaseDisplay {
  columns: PurchaseColumn[];
  /** The columns of the totals row; the basket's by default. */
  summary?: { columns?: PurchaseColumn[] };
}

export interface PurchaseStepProperties {
  display?: Partial<PurchaseDisplay>;
  /** Form template ids. */
  orderTemplate?: string;
  buyerTemplate?: string;
  attendeeTemplate?: string;
}

export interface PurchaseTemplates {
  ordertemplate: EntityTemplate;
  persontemplate: EntityTemplate;
  orderformtemplate: FormTemplate;
  buyerformtemplate: FormTemplate;
  attendeeformtemplate: FormTemplate;
}

export interface PurchaseData extends Partial<PurchaseTemplates> {
  basket?: BasketItem[];
  order?: OpenRecord;
  orderComputed?: OpenRecord | null;
  /** The order form was shown, and is valid as it was left. A free order may go without. */
  isOrderComplete?: boolean;
  buyer?: OpenRecord;
  buyerComputed?: OpenRecord | null;
  /** One at most. */
  discountCodes?: string[];
  paymentMode?: PaymentMode;
  /** The response to the newest order check. */
  checked?: OrderCheckResult;
}
