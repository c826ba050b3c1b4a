// Registers the items' parts with the list, so that items don't grow after their first render.
import '../teasers/module.commonteasers.ts';
import { createListBloc } from '#app/lists/blocs/createListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { registerSessionPageBlocs } from '../sessions/sessionPageBlocs.ts';
import { sessionsList } from './sessionsList.ts';

export { AllSessionsPage } from './sessionsList.ts';

registerBloc('sessionslist', createListBloc(sessionsList));
registerSessionPageBlocs();
