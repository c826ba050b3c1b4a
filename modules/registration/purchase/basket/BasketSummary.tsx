/*
 * Shows the bottom line of the basket table: the number of tickets and the totals, in the
 * summary's own columns or, without those, in the table's. The caller computes the totals; this
 * component just counts and arranges.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { currencyOf, totalQuantity } from '../order/basketLines.ts';
import type { Totals } from '../order/money.ts';
import type { BasketItem } from '../order/orderTypes.ts';
import type { PurchaseDisplay } from '../purchaseSettings.ts';
import { headerTexts, totalTexts } from './columns.ts';
import { PriceCell } from './PriceCell.tsx';

interface Props {
  basket: readonly BasketItem[] | undefined;
  display: PurchaseDisplay;
  totals: Totals;
  /** The totals are about to be replaced. */
  isStale: boolean;
}

export function BasketSummary({ basket, display, totals, isStale }: Props) {
  const count = totalQuantity(basket);
  // An empty basket gets no cells, but the status region itself stays in the page, so screen
  // readers can announce the totals when they appear.
  const columns = count > 0 ? (display.summary?.columns ?? display.columns) : [];
  return (
    <div className="basketsummary" role="status" aria-busy={isStale}>
      {columns.map((column) => {
        // A description has no total, so its column is left out.
        if (column === 'description') return null;
        return column === 'quantity' ? (
          <div key={column} className="cell column-quantity">
            <AppTextLabel className="label" i18n={headerTexts.quantity} />
            <span className="amounts">{count}</span>
          </div>
        ) : (
          <PriceCell
            key={column}
            column={column}
            price={totals}
            currency={currencyOf(basket)}
            label={totalTexts[column]}
          />
        );
      })}
    </div>
  );
}
