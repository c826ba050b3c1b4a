/*
 * Lists the favorite exhibitors through a data source and changes them with two posts. Adding and
 * removing name the exhibitor in the path and send an empty object as the body, and neither
 * touches a data source that was created earlier.
 */
import { type FrontDataSourceOptions, getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import type { FavoriteExhibitor } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { path, postRecord } from './endpoints.ts';

export const favoriteExhibitorApi = {
  personFavoriteExhibitorDataSource: (rm: RequestManagers, options?: FrontDataSourceOptions) =>
    getFrontDataSource<FavoriteExhibitor>(rm.apiv2, 'favorite-exhibitors', options),

  addFavoriteExhibitor: (rm: RequestManagers, exhibitorId: string) =>
    postRecord<unknown>(rm, path`favorite-exhibitors/front/add/${exhibitorId}`, {}),

  removeFavoriteExhibitor: (rm: RequestManagers, exhibitorId: string) =>
    postRecord<unknown>(rm, path`favorite-exhibitors/front/remove/${exhibitorId}`, {}),
};
