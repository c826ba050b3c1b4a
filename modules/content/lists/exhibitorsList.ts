/*
 * Describes the exhibitors list for both generations of list blocs, and builds the page class for
 * all exhibitors. The lists share `filterExhibitors`, the page size of 36 and the remembered
 * group.
 */
import type { ListFeature } from '#app/lists/blocs/listFeature.ts';
import { getPageClass } from '#app/pages/page/getPageClass.tsx';
import { filterExhibitors } from '../shared/exhibitorsData.ts';
import { threeColumns } from '../shared/itemLayouts.ts';
import { selectWith } from './selectWith.ts';

export const exhibitorsList: ListFeature = {
  entityname: 'Exhibitor',
  source: { select: selectWith(filterExhibitors) },
  defaultPageSize: 36,
  defaultAlign: 'left',
  defaultLayout: threeColumns,
  itemClassName: 'exhibitor-item',
  unstyledClassName: 'defaultexhibitoritem',
  listPath: 'partners',
  itemPath: ({ id }) => `partners/${id}`,
  remembersGroup: true,
};

/**
 * Differs from `exhibitorsList` in `urlMode` alone, so a change above reaches both.
 */
export const olderExhibitorsList: ListFeature = { ...exhibitorsList, urlMode: 'moveToList' };

export const AllExhibitorsPage = getPageClass('allexhibitors', 'allexhibitorspage', {
  entitykind: 'Exhibitor',
});
