import type { DateText, OpenRecord } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';

/** The records of the product and order API. Amounts named "…Ttc" include VAT; those named "…Ht" exclude it. */

/** A ticket, or a bundle of tickets. */
export interface Product {
  id: string;
  name?: LanguageBag;
  description?: LanguageBag;
  category?: string;
  /** The unit price without VAT. */
  price?: number;
  /** The VAT rate in percent. */
  vat?: number;
  currency?: string;
  /** Wall-clock time in the event's time zone; an offset after it is ignored. */
  availabilityEndDate?: DateText;
  /** The most that one order may hold; 0 sets no limit. */
  quantityMax?: number;
  bundleItems?: { quantity: number; childProduct?: Product }[];
}

export interface ProductAvailability {
  item: Product;
  /** 0 sets no limit. */
  itemsAvailable?: number;
}

/** One line of the basket. */
export interface BasketItem {
  product: Product;
  qty: number;
  qtyAvailableInStock?: number;
  /** The holders' values, by ticket index. A ticket that was never filled in has none. */
  data: (OpenRecord | undefined)[];
  /** The computed values of each holder's form, by ticket index. */
  computed: (OpenRecord | null | undefined)[];
  /** If the first ticket has started as the buyer's: the buyer at its last change. */
  buyer?: OpenRecord;
}

export type OfferedMode = 'onbilling' | 'online';
export type PaymentMode = OfferedMode | 'free';

export interface OrderRequest {
  paymentMode?: PaymentMode;
  order: OpenRecord;
  buyerinfos: OpenRecord;
  discountCodes: string[];
  items: { productId: string; quantity: number; infos: (OpenRecord | null)[] }[];
  /** The server builds the payment provider's return URLs from it. */
  baseReturnUrl: string;
}

export interface OrderError {
  code: number;
  /** For the codes 701 and 703, the e-mail address concerned. */
  message?: string;
}

export interface OrderCheckResult {
  basePriceTtc: number;
  basePriceHt: number;
  discountPriceTtc: number;
  discountPriceHt: number;
  /** After the discount. */
  vatAmount: number;
  errors?: OrderError[] | null;
}

/** The form that takes the user to the payment provider. */
export interface PaymentRedirect {
  action: 'redirect';
  url: string;
  verb?: string;
  parameters?: Record<string, string | number | null>;
}

/** A check, with what was on sale at that time. */
export interface CheckedOrder extends OrderCheckResult {
  offers?: readonly ProductAvailability[];
}

export interface OrderResult {
  errors?: OrderError[] | null;
  orderId?: string;
  paymentMethod?: string;
  /** The amount of an order on billing. */
  ttcHt?: number;
  /** The amount of a free order. */
  price?: number;
  data?: PaymentRedirect | null;
}

export interface OrderValidationResult {
  paymentStatus?: string;
  order?: { orderId?: string; price?: number; currency?: string } | null;
}
