/*
 * Completes and filters the column settings of the basket, and maps each column to the translation
 * keys of its header and total. `headerTexts` doubles as the list of known columns: `displayOf`
 * drops a configured column that has no entry there.
 */
import type { PriceColumn, PurchaseColumn, PurchaseDisplay } from '../purchaseSettings.ts';

const defaultColumns: PurchaseColumn[] = ['description', 'quantity', 'price-with-vat'];

export const headerTexts: Record<PurchaseColumn, string> = {
  description: 'registration.personpurchase.payment.header.ticket',
  quantity: 'registration.personpurchase.payment.header.qty',
  price: 'registration.personpurchase.payment.header.price',
  'price-with-vat': 'registration.personpurchase.payment.header.price',
  'price-taxfree': 'registration.personpurchase.payment.header.taxfreeprice',
  vat: 'registration.personpurchase.payment.header.vat',
};

export const totalTexts: Record<PriceColumn, string> = {
  price: 'registration.personpurchase.basket.total',
  'price-with-vat': 'registration.personpurchase.basket.total',
  'price-taxfree': 'registration.personpurchase.basket.totaltaxfree',
  vat: 'registration.personpurchase.basket.totalvat',
};

/**
 * Own keys only: with `in`, a setting such as 'toString' would pass through the prototype.
 */
const known = (columns: PurchaseColumn[]) => columns.filter((column) => Object.hasOwn(headerTexts, column));

/** The step's display setting with its defaults, and without columns of an unknown kind. */
export function displayOf({
  columns = defaultColumns,
  summary,
}: Partial<PurchaseDisplay> = {}): PurchaseDisplay {
  // A summary without columns stays `undefined` and is not given the defaults.
  return { columns: known(columns), summary: { columns: summary?.columns && known(summary.columns) } };
}
