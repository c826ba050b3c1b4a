import { createListBloc } from '#app/lists/blocs/createListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { createAttendeesBloc } from './attendees/attendeesList.tsx';

registerBloc('attendeeslist', createAttendeesBloc(createListBloc));

export { networkingActions } from './shared/networkingActions.ts';
