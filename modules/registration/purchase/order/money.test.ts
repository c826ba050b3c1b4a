/*
 * Checks the price arithmetic against integer calculations, then basket totals and formatted
 * amounts.
 */
import { expect, it } from 'vitest';
import { basketTotals, IntlFormatNumber, normalizeCurrency, toCents, unitPrice } from './money.ts';

it('rounds every unit price as exact decimal arithmetic does', () => {
  const wrong: string[] = [];
  for (const perMille of [21, 55, 77, 85, 100, 196, 200]) {
    for (let cents = 0; cents <= 30_000; cents++) {
      const { ttc } = unitPrice({ id: 'p', price: cents / 100, vat: perMille / 10 });
      // Works in thousandths of a cent, where adding 500 rounds halves up: 900 cents at 5.5% give
      // (949,500 + 500) / 1000 = 950.
      if (toCents(ttc) !== Math.floor((cents * (1000 + perMille) + 500) / 1000))
        wrong.push(`${cents} ${perMille}`);
    }
  }
  expect(wrong).toEqual([]);
});

it('totals a basket from its rounded unit prices', () => {
  const line = (price: number, vat: number, qty: number) => ({
    product: { id: 'p', price, vat },
    qty,
    data: [],
    computed: [],
  });
  // The VAT on 9 is 0.495, rounded to 0.50 before multiplying: 3 × 0.50 + 24 = 25.50.
  expect(basketTotals([line(9, 5.5, 3), line(120, 20, 1)])).toEqual({ ht: 147, vat: 25.5, ttc: 172.5 });
});

it.each([
  [12.5, 'fr', 'eur', '12,50 €'],
  [12, 'fr', 'EUR', '12 €'],
  [0.1, 'en', 'EUR', '€0.10'],
  [66.365, 'en', 'pou', '£66.37'],
  [1234.5, 'en', 'DOL', '$1,234.5'],
  [undefined, 'en', 'EUR', '€0'],
  [9.5, 'en', 'euros', '9.50 EUROS'],
  [9.5, 'en', undefined, '9.50'],
])('formats %s in %s and %s as %s', (value, language, currency, text) => {
  // `Intl` may put no-break spaces in the text, which would not equal the plain ones expected
  // here.
  expect(IntlFormatNumber(value, language, normalizeCurrency(currency)).replace(/\s/g, ' ')).toBe(text);
});
