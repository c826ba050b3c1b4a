import { createOlderListBloc } from '#app/lists/blocs/createOlderListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { getPageClass } from '#app/pages/page/getPageClass.tsx';
import { createAttendeesBloc } from './attendees/attendeesList.tsx';

import { BlocDiscussionThread, blocDiscussionThreadData } from './discussions/older/BlocDiscussionThread.tsx';

registerBloc('discussionthread', { component: BlocDiscussionThread, datainit: blocDiscussionThreadData });
registerBloc('allattendees', createAttendeesBloc(createOlderListBloc));

const allowedOnly = true;
const entitykind = 'Person';

export const PageAttendees = getPageClass('allattendees', 'allattendeespage', { allowedOnly, entitykind });
export const PageContacts = getPageClass('contacts', 'contactspage', { allowedOnly });
export const PageChat = getPageClass('discussionthread', 'discussionthreadpage', { allowedOnly });
export const UserProfilePage = getPageClass('userprofile', 'userprofilepage', { allowedOnly, entitykind });
export { networkingActions } from './shared/networkingActions.ts';
