import type { BasketItem, OrderCheckResult, Product } from './orderTypes.ts';

/** All arithmetic on prices, and their formatting. */

/** An amount without VAT, its VAT, and the amount with VAT. */
export interface Price {
  ht: number;
  vat: number;
  ttc: number;
}

export interface Totals extends Price {
  /** The amounts before the discount, when there is one. */
  base?: Pick<Price, 'ht' | 'ttc'>;
}

/** Halves round up. The precision step removes floating-point noise: 9 × 1.055 is computed as 9.49499…. */
export const toCents = (amount: number): number => Math.round(Number((amount * 100).toPrecision(12)));

/** Rounds an amount to the cent. */
export const RoundPrince = (amount: number): number => toCents(amount) / 100;

export function unitPrice({ price, vat }: Product): Price {
  const [net, rate] = [price ?? 0, (vat ?? 0) / 100];
  return { ht: RoundPrince(net), vat: RoundPrince(net * rate), ttc: RoundPrince(net * (1 + rate)) };
}

/** The app's estimate. The server may round per line instead of per unit, and then bills a few cents apart. */
export function basketTotals(basket: readonly BasketItem[]): Totals {
  const sum = (part: keyof Price) =>
    basket.reduce((cents, { product, qty }) => cents + toCents(unitPrice(product)[part]) * qty, 0) / 100;
  return { ht: sum('ht'), vat: sum('vat'), ttc: sum('ttc') };
}

/** What the server will bill. A check that only lists errors has no totals. */
export function checkedTotals(checked: OrderCheckResult): Totals | undefined {
  if (typeof checked.discountPriceTtc !== 'number') return undefined;
  const ttc = RoundPrince(checked.discountPriceTtc);
  const base = { ht: RoundPrince(checked.basePriceHt), ttc: RoundPrince(checked.basePriceTtc) };
  return {
    ht: RoundPrince(checked.discountPriceHt),
    vat: RoundPrince(checked.vatAmount),
    ttc,
    base: base.ttc && base.ttc !== ttc ? base : undefined,
  };
}

export const isFree = (checked: OrderCheckResult | undefined): boolean =>
  typeof checked?.discountPriceTtc === 'number' && toCents(checked.discountPriceTtc) <= 0;

const currencyAliases: Record<string, string | undefined> = { DOL: 'USD', POU: 'GBP' };

export function normalizeCurrency(currency: string | null | undefined): string {
  const code = currency?.toUpperCase() ?? '';
  return currencyAliases[code] ?? code;
}

/** Pads a single decimal: "12,5 €" becomes "12,50 €". A comma is always taken for the decimal separator. */
export function AddExtra0IfNeeded(text: string): string {
  const separator = text.includes(',') ? ',' : '.';
  const decimals = text.split(separator)[1]?.slice(0, 2).trim();
  return decimals?.length === 1 ? text.replace(separator + decimals, '$&0') : text;
}

export function IntlFormatNumber(
  value: unknown,
  language: string | null | undefined,
  currency: string,
  minimumFractionDigits = 0,
  maximumFractionDigits = 2,
): string {
  const amount = typeof value === 'number' && Number.isFinite(value) ? RoundPrince(value) : 0;
  try {
    const options = { style: 'currency', currency, minimumFractionDigits, maximumFractionDigits } as const;
    return AddExtra0IfNeeded(amount.toLocaleString(language ?? undefined, options));
  } catch {
    // The browser refuses a missing or malformed currency code.
    return `${amount.toFixed(2)} ${currency}`.trim();
  }
}
