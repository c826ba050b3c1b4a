import { getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { ProductAvailability } from './orderTypes.ts';

export const productApi = {
  productDataSource: (rm: RequestManagers) => getFrontDataSource<ProductAvailability>(rm.apiv2, 'product'),
};
