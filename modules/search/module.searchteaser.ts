/*
 * Importing this module registers the search teaser under the name 'teasersearch'.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocTeaserSearch } from './BlocTeaserSearch.tsx';

registerBloc('teasersearch', { component: BlocTeaserSearch });
