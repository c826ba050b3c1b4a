import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { Totals } from '../order/money.ts';
import { useMoneyFormat } from '../order/useMoneyFormat.ts';
import type { PriceColumn } from '../purchaseSettings.ts';

interface Props {
  column: PriceColumn;
  price: Totals;
  currency: string | undefined;
  /** A text key. */
  label: string;
}

const partShown = { price: 'ttc', 'price-with-vat': 'ttc', 'price-taxfree': 'ht', vat: 'vat' } as const;

/** The part of a price that a column shows, after the struck-through amount before a discount. */
export function PriceCell({ column, price, currency, label }: Props) {
  const format = useMoneyFormat(currency);
  const part = partShown[column];
  const base = part !== 'vat' && price.base?.[part];
  return (
    <div className={`cell pricecell column-${column}`}>
      <AppTextLabel className="label" i18n={label} />
      <span className="amounts">
        {base ? <s className="price baseprice bloc-lighttext">{format(base)}</s> : null}
        <span className="price allprice">{format(price[part])}</span>
      </span>
      {column === 'price-with-vat' && (
        <AppTextLabel
          className="pricevat bloc-lighttext"
          i18n="registration.personpurchase.basket.pricevat"
          inject={{ vat: format(price.vat) }}
        />
      )}
    </div>
  );
}
