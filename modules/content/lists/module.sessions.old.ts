// Registers the items' parts with the list, so that items don't grow after their first render.
import '../teasers/module.commonteasers.ts';
import { createOlderListBloc } from '#app/lists/blocs/createOlderListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { olderSessionsList } from './sessionsList.ts';

export { AllSessionsPage } from './sessionsList.ts';

registerBloc('allsessions', createOlderListBloc(olderSessionsList));
