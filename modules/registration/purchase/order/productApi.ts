/*
 * Declares the labels, numbers and dates in a product and its availability, and passes that shape
 * to the data source for products.
 */
import { date, label, listOf, number, recordOf, type Shape } from '#app/data/requests/declaredShapes.ts';
import { getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { ProductAvailability } from './orderTypes.ts';

/**
 * Wrapped in a function because `productFields` is initialised further down and refers back to
 * `product` for a bundle's children.
 */
const product: Shape = (value) => productFields(value);

const productFields = recordOf(
  [label, 'name description'],
  [number, 'price vat quantityMax'],
  [date, 'availabilityEndDate'],
  [listOf(recordOf([number, 'quantity'], [product, 'childProduct'])), 'bundleItems'],
);

const availability = recordOf([product, 'item'], [number, 'itemsAvailable']);

export const productApi = {
  productDataSource: (rm: RequestManagers) =>
    getFrontDataSource<ProductAvailability>(rm.apiv2, 'product', { record: availability }),
};
