// Registers the items' parts with the list, so that items don't grow after their first render.
import '../teasers/module.commonteasers.ts';
import { createOlderListBloc } from '#app/lists/blocs/createOlderListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { olderExhibitorsList } from './exhibitorsList.ts';

export { AllExhibitorsPage } from './exhibitorsList.ts';

registerBloc('allexhibitors', createOlderListBloc(olderExhibitorsList));
