/*
 * Renders one product on sale as a list item, with one cell for each configured column. The row
 * keeps no state: quantity and product come from the basket item, and a change in the stepper goes
 * straight up through quantityChanged. The description cell also decides, from the options,
 * whether to show the remaining stock and the end date.
 */
import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { eventClockText } from '#app/helpers/eventTime.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { maxQuantity } from '../order/basketLines.ts';
import type { BasketItem } from '../order/orderTypes.ts';
import { isOn, type PurchaseColumn, type PurchaseOptions } from '../purchaseSettings.ts';
import { UnitPriceCell } from './PriceCell.tsx';
import { endDateOf } from './productList.ts';
import { QuantityStepper } from './QuantityStepper.tsx';

interface Props {
  basketitem: BasketItem;
  columns: readonly PurchaseColumn[];
  options: PurchaseOptions | undefined;
  quantityChanged(quantity: number): void;
}

/**
 * The order of `columns` is the order of the cells. Whatever is neither the description nor the
 * quantity is handed to UnitPriceCell as a price column.
 */
export function BasketProductRow({ basketitem, columns, options, quantityChanged }: Props) {
  const { product, qty } = basketitem;
  const { translateBag } = useI18nResource();
  return (
    <li className={classNames(`basketitem product${product.id}`, qty > 0 && 'selected')}>
      {columns.map((column) => {
        if (column === 'description')
          return <Description key={column} basketitem={basketitem} options={options} />;
        return column === 'quantity' ? (
          <div key={column} className="cell column-quantity">
            <QuantityStepper
              productName={translateBag(product.name)}
              value={qty}
              max={maxQuantity(basketitem)}
              onChange={quantityChanged}
            />
          </div>
        ) : (
          <UnitPriceCell key={column} column={column} product={product} />
        );
      })}
    </li>
  );
}

/**
 * Takes the whole basket item rather than the product, because the stock is held on the item.
 */
function Description({ basketitem, options }: Pick<Props, 'basketitem' | 'options'>) {
  // An unknown stock counts as 0, and 0 hides the availability below, so a missing number is not
  // shown as "none left".
  const { product, qtyAvailableInStock: stock = 0 } = basketitem;
  const { translate, translateBag } = useI18nResource();
  const timeZone = useEventTimeZone();
  // False when the option is off, so that a product's end date stays hidden even if it has one.
  const endDate = isOn(options?.showEndDate) && endDateOf(product);
  // Picks the wording by number: a stock of 3 takes the plural text, a stock of 1 the singular. A
  // stock of 0 takes the singular too, but is not displayed.
  const available =
    stock > 1
      ? translate('registration.personpurchase.availables')
      : translate('registration.personpurchase.available');
  return (
    <div className="cell column-description">
      <DynLabel component="h3" className="name" i18n={product.name} />
      {product.description && (
        <HtmlContent className="description bloc-lighttext" content={translateBag(product.description)} />
      )}
      {isOn(options?.showQuota) && stock > 0 && (
        <span className="availability bloc-lighttext">{` (${stock} ${available}) `}</span>
      )}
      {endDate && (
        <span className="enddate bloc-accent">
          <AppTextLabel i18n="registration.personpurchase.endDate" />
          <DisplayDate date={eventClockText(endDate, timeZone)} format="L" />
        </span>
      )}
    </div>
  );
}
