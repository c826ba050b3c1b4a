/*
 * Turns a set of totals into one table cell by picking the part the column stands for, formatting
 * it in the given currency and passing it to the matching layout. Product rows and the basket
 * summary share it.
 */
import { type Totals, unitPrice } from '../order/money.ts';
import type { Product } from '../order/orderTypes.ts';
import { useMoneyFormat } from '../order/useMoneyFormat.ts';
import type { PriceColumn } from '../purchaseSettings.ts';
import { BasketPrice, BasketPriceHT } from './BasketPrice.tsx';
import { headerTexts } from './columns.ts';

interface Props {
  column: PriceColumn;
  price: Totals;
  currency: string | undefined;
  /** A text key. */
  label: string;
}

/**
 * With ttc 24, ht 20 and vat 4, 'price' shows 24, 'price-with-vat' shows 24 and adds the 4,
 * 'price-taxfree' shows 20 and 'vat' shows 4.
 */
const partShown = { price: 'ttc', 'price-with-vat': 'ttc', 'price-taxfree': 'ht', vat: 'vat' } as const;

/** The part of a price that a column shows, after the struck-through amount before a discount. */
export function PriceCell({ column, price, currency, label }: Props) {
  const format = useMoneyFormat(currency);
  const part = partShown[column];
  // A VAT column has no struck-through amount, nor does a price without a base or with a base of
  // 0.
  const base = part !== 'vat' && price.base?.[part];
  const shared = { label, basePrice: base ? format(base) : undefined };
  return (
    <div className={`cell pricecell column-${column}`}>
      {column === 'price-with-vat' ? (
        <BasketPrice {...shared} priceAllTaxes={format(price.ttc)} vatAmount={format(price.vat)} />
      ) : (
        <BasketPriceHT {...shared} priceTaxFree={format(price[part])} />
      )}
    </div>
  );
}

export function UnitPriceCell({ column, product }: { column: PriceColumn; product: Product }) {
  return (
    <PriceCell
      column={column}
      price={unitPrice(product)}
      currency={product.currency}
      label={headerTexts[column]}
    />
  );
}
