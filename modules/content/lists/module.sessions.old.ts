import { createOlderListBloc } from '#app/lists/blocs/createOlderListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { olderSessionsList } from './sessionsList.ts';

export { AllSessionsPage } from './sessionsList.ts';

registerBloc('allsessions', createOlderListBloc(olderSessionsList));
