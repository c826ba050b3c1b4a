/*
 * Lets the user fill the basket from the products on sale. The product list is loaded first and
 * the stored basket is renewed against it; after that, quantity changes go through quantityChanged
 * into the shared data. The order check runs alongside and supplies discounted totals and errors.
 * Next is allowed when the basket is not empty, the discount row is settled and the check permits
 * it; otherwise a press on Next retries, explains or submits what is missing.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { parseFormQuery, queryValue } from '#app/helpers/urls/queryString.ts';
import {
  lineOf,
  renewLines,
  type Shortage,
  shortagesOf,
  totalQuantity,
  withQuantity,
} from '../order/basketLines.ts';
import { basketTotals, checkedTotals } from '../order/money.ts';
import { OrderErrors } from '../order/OrderErrors.tsx';
import { isDiscountError } from '../order/orderErrors.ts';
import type { ProductAvailability } from '../order/orderTypes.ts';
import { useOrderCheck } from '../order/useOrderCheck.ts';
import { CheckFailedNotice, PurchaseNotice } from '../PurchaseNotice.tsx';
import { allowNextAfter, type PurchaseStepProps } from '../purchaseSteps.ts';
import { useAllowNext, useInvalidNext } from '../usePurchaseNavigation.ts';
import { BasketHeader } from './BasketHeader.tsx';
import { BasketProductRow } from './BasketProductRow.tsx';
import { BasketSummary } from './BasketSummary.tsx';
import { DiscountCodes } from './DiscountCodes.tsx';
import { inDisplayOrder, productExpands, productQuery } from './productList.ts';
import { useDiscountRow } from './useDiscountRow.ts';

/** The first sub-step: the products on sale, and how many of each the user wants. */
export function CreateBasket(props: PurchaseStepProps) {
  const { data, updateData, datasource, properties, display, stepmgr } = props;
  const { translateBag } = useI18nResource();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a sync replaces `properties`, which must not blank the list
  const products = useAsync(
    () => datasource.getTickets(productQuery(properties), productExpands),
    [datasource],
  );
  // Undefined until a list has loaded, which is different from an empty list: the first shows the
  // loader, the second a message that nothing is on sale.
  const offers = products.value;
  const [shortages, setShortages] = useState<Shortage[]>([]);
  // An effect event, so that it reads the latest basket while the effect below depends on the
  // offers alone. With the basket as a dependency, its own updateData would set it off again.
  const renew = useEffectEvent(() => {
    if (!offers || !data.basket) return;
    const basket = renewLines(data.basket, offers);
    // Compares the basket before and after renewal, so it has to be computed before updateData
    // replaces the old one.
    const lost = shortagesOf(data.basket, basket);
    setShortages(lost);
    // A renewal that loses nothing does not count as a change of the basket.
    if (lost.length > 0) stepmgr.basketChanged();
    updateData({ basket });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the basket is renewed with each product list
  useEffect(() => renew(), [offers]);

  const isEmpty = totalQuantity(data.basket) === 0;
  // True as soon as the basket has a line, whereas isEmpty adds up the quantities.
  const check = useOrderCheck(props, Boolean(data.basket?.length));
  const { codeStatus, rowProps, checkTypedCode } = useDiscountRow();
  // The check's errors do not block Next here: most are about what the next sub-steps ask for.
  useAllowNext(stepmgr, !isEmpty && codeStatus === 'settled' && allowNextAfter(check));
  // Never set back, but the notice also requires an empty basket: it goes away with the first
  // ticket chosen and returns if the basket is emptied again.
  const [wasRefused, setRefused] = useState(false);
  useInvalidNext(stepmgr, () => {
    // Without a product list there is nothing to choose, so the press on Next serves as a retry.
    if (products.status === 'error') return products.retry();
    setRefused(true);
    checkTypedCode();
  });

  // The early returns come after the hooks above, which React needs to run in the same order on
  // every render.
  if (products.status === 'error')
    return <ErrorState i18n="registration.personpurchase.error.loadproducts" onRetry={products.retry} />;
  if (!offers) return <Loader />;
  if (offers.length === 0)
    return <EmptyState icon="velmar-ticket" i18n="registration.personpurchase.error.noproduct" />;

  function quantityChanged(offer: ProductAvailability, quantity: number) {
    // Reads the quantity back from the resulting line instead of trusting the request. The
    // stepper's buttons are merely marked as disabled, so at 0 it can still ask for -1, and at the
    // maximum for one more. If the line keeps its quantity, basketChanged is not called.
    const { qty } = lineOf(withQuantity(data.basket, offer, quantity), offer);
    if (qty !== lineOf(data.basket, offer).qty) stepmgr.basketChanged();
    // Applied to the basket that the updater receives, not to the one of this render, so that
    // changes in quick succession build on each other.
    updateData(({ basket }) => ({ basket: withQuantity(basket, offer, quantity) }));
  }

  const checked = data.checked && check.status !== 'error' ? checkedTotals(data.checked) : undefined;
  // The checked totals are used when they carry an amount before a discount. Otherwise the totals
  // are added up from the basket here, and follow a new quantity without waiting for the check.
  const discounted = checked?.base && checked;
  // The summary is marked stale during a check only if a discount is shown or a code is set, since
  // the locally computed totals are already current. A code from the address is passed on only as
  // long as no buyer is stored.
  return (
    <div className="purchasestep createbasket">
      <Shortages shortages={shortages} />
      <div className="baskettable">
        <BasketHeader columns={display.columns} />
        <ul className="basketitems">
          {inDisplayOrder(offers, ({ name }) => translateBag(name), props.event.timeZone).map((offer) => (
            <BasketProductRow
              key={offer.item.id}
              basketitem={lineOf(data.basket, offer)}
              columns={display.columns}
              options={properties.options}
              quantityChanged={(quantity) => quantityChanged(offer, quantity)}
            />
          ))}
        </ul>
        <BasketSummary
          basket={data.basket}
          display={display}
          totals={discounted ?? basketTotals(data.basket ?? [])}
          isStale={check.status === 'loading' && Boolean(discounted || data.discountCodes?.length)}
        />
        <DiscountCodes
          {...props}
          {...rowProps}
          initialCode={data.buyer ? undefined : queryValue(parseFormQuery(props.location.search), 'discount')}
        />
      </div>
      <OrderErrors errors={check.value?.errors?.filter(isDiscountError) ?? []} />
      <CheckFailedNotice check={check} />
      {isEmpty && wasRefused && (
        <PurchaseNotice>
          <AppTextLabel i18n="registration.personpurchase.basket.empty" />
        </PurchaseNotice>
      )}
    </div>
  );
}

/** Names the tickets that others have bought since they were chosen here. */
function Shortages({ shortages }: { shortages: readonly Shortage[] }) {
  const { translate, translateBag } = useI18nResource();
  if (shortages.length === 0) return null;
  // `before` is the earlier quantity and `count` what is left: from 4 to 2 gives the reduced text,
  // from 4 to 0 the sold-out one.
  return (
    <PurchaseNotice>
      {shortages.map(({ product, before, qty: count }) => (
        <p key={product.id}>
          {translate(
            count > 0
              ? 'registration.personpurchase.basket.reduced'
              : 'registration.personpurchase.basket.soldout',
            { name: translateBag(product.name), count, before },
          )}
        </p>
      ))}
    </PurchaseNotice>
  );
}
