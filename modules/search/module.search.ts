/*
 * Importing this module registers the search bloc; it also offers the search page's class and the
 * worker's conditional start.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { getPageClass } from '#app/pages/page/getPageClass.tsx';
import { BlocGlobalSearch } from './BlocGlobalSearch.tsx';

export { initIfNecessary } from './globalSearchService.ts';

export const GlobalSearchPage = getPageClass('globalsearch', 'globalsearchpage');

registerBloc('globalsearch', { component: BlocGlobalSearch });
