/*
 * Registers the teaser's component under its bloc key as a side effect of being imported.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocTeaserLiveSession } from './BlocTeaserLiveSession.tsx';

registerBloc('teaserlivesession', { component: BlocTeaserLiveSession });
