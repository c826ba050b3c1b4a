/*
 * Importing this module registers the person actions and the attendees list as a side effect, and
 * it re-exports the notification rows and the networking actions.
 */
import { createListBloc } from '#app/lists/blocs/createListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { createAttendeesBloc } from './attendees/attendeesList.tsx';
import { PersonActions } from './contacts/PersonActions.tsx';

export { AppHeaderNotifsItems } from './notifications/AppHeaderNotifsItems.tsx';
export { networkingActions } from './shared/networkingActions.ts';

registerItemTemplatePart('entityactions.person', PersonActions);
// The name differs from the older list's 'allattendees', so both can be registered side by side.
registerBloc('attendeeslist', createAttendeesBloc(createListBloc));
