import { createOlderListBloc } from '#app/lists/blocs/createOlderListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { olderExhibitorsList } from './exhibitorsList.ts';

export { AllExhibitorsPage } from './exhibitorsList.ts';

registerBloc('allexhibitors', createOlderListBloc(olderExhibitorsList));
