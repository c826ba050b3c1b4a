import type { BasketItem, Product } from './orderTypes.ts';

/** One admission of a basket line. A bundle holds several. */
export interface Ticket {
  /** Indexes the line's `data` and `computed`. */
  index: number;
  /** The line's product, or a bundle's child product. */
  product: Product | undefined;
  /** Its rank among the line's tickets of the same product, from 1. */
  position: number;
}

export const isBundle = ({ category, bundleItems }: Product): boolean =>
  category?.toLowerCase() === 'bundle' && Boolean(bundleItems?.length);

export function ticketsOf({ product, qty }: BasketItem): Ticket[] {
  const perUnit = isBundle(product)
    ? (product.bundleItems ?? []).flatMap(({ quantity, childProduct }) =>
        Array.from({ length: quantity }, () => childProduct),
      )
    : [product];
  const positions = new Map<string | undefined, number>();
  return Array.from({ length: qty * perUnit.length }, (_, index) => {
    const child = perUnit[index % perUnit.length];
    const position = (positions.get(child?.id) ?? 0) + 1;
    positions.set(child?.id, position);
    return { index, product: child, position };
  });
}
