import type { OpenRecord } from '#app/types/records.ts';
import type { BasketItem, Product, ProductAvailability } from './orderTypes.ts';

/** Changes to a basket. Lines are found by product id, since every change replaces their objects. */

type Basket = readonly BasketItem[];

/** Every ticket gets a form, so a mistyped quantity of a product without limits would freeze the page. */
const largestQuantity = 999;

export const orderedLines = (basket: Basket = []): BasketItem[] => basket.filter(({ qty }) => qty > 0);

export const totalQuantity = (basket?: Basket): number =>
  orderedLines(basket).reduce((sum, { qty }) => sum + qty, 0);

/** A basket of mixed currencies is totalled in the first one. */
export const currencyOf = (basket?: Basket): string | undefined => orderedLines(basket)[0]?.product.currency;

/** The product's line in the basket, or an empty one, with the product and stock as just listed. */
export function lineOf(
  basket: Basket | undefined,
  { item, itemsAvailable }: ProductAvailability,
): BasketItem {
  const line = basket?.find(({ product }) => product.id === item.id);
  return { qty: 0, data: [], computed: [], ...line, product: item, qtyAvailableInStock: itemsAvailable };
}

export const maxQuantity = ({ product, qtyAvailableInStock }: BasketItem): number =>
  Math.max(0, Math.min(qtyAvailableInStock || Infinity, product.quantityMax || Infinity, largestQuantity));

const limited = (line: BasketItem, qty: number): BasketItem => ({
  ...line,
  qty: Math.min(Math.max(qty, 0), maxQuantity(line)),
});

/** A line set to 0 keeps its holders until another line changes. */
export function withQuantity(
  basket: Basket | undefined,
  offer: ProductAvailability,
  qty: number,
): BasketItem[] {
  const changed = limited(lineOf(basket, offer), qty);
  const lines = orderedLines(basket).map((line) => (line.product.id === offer.item.id ? changed : line));
  return lines.includes(changed) ? lines : [...lines, changed];
}

/** Takes prices and stock from a new product list, and drops what is no longer on sale. */
export function renewLines(basket: Basket, offers: readonly ProductAvailability[]): BasketItem[] {
  return basket.flatMap(({ product, qty }) => {
    const offer = offers.find(({ item }) => item.id === product.id);
    return offer ? [limited(lineOf(basket, offer), qty)] : [];
  });
}

/** The same tickets, with the prices of a new product list. */
export const withPrices = (basket: Basket = [], offers: readonly ProductAvailability[] = []): BasketItem[] =>
  basket.map((line) => {
    const offer = offers.find(({ item }) => item.id === line.product.id)?.item;
    if (!offer) return line;
    const { price, vat, currency } = offer;
    return { ...line, product: { ...line.product, price, vat, currency } };
  });

export interface Shortage {
  product: Product;
  before: number;
  /** What is left of it in the basket. */
  qty: number;
}

/** The lines that have lost tickets between two versions of a basket. */
export const shortagesOf = (before: Basket, after: Basket): Shortage[] =>
  orderedLines(before).flatMap(({ product, qty: ordered }) => {
    const qty = after.find((line) => line.product.id === product.id)?.qty ?? 0;
    return qty < ordered ? [{ product, before: ordered, qty }] : [];
  });

export function withHolder(
  basket: Basket | undefined,
  productId: string,
  index: number,
  values: OpenRecord,
  computed?: OpenRecord | null,
  buyer?: OpenRecord,
): BasketItem[] {
  const put = <T>(list: T[], value: T): T[] => Object.assign([...list], { [index]: value });
  return (basket ?? []).map((line) =>
    line.product.id === productId
      ? {
          ...line,
          data: put(line.data, values),
          computed: put(line.computed, computed),
          ...(buyer && { buyer }),
        }
      : line,
  );
}
