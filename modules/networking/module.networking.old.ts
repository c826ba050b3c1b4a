/*
 * Registers the blocs of the older networking pages when it is imported, then builds the page
 * classes. The first argument of each page class repeats a name registered above, so the two have
 * to be changed together.
 */
import { createOlderListBloc } from '#app/lists/blocs/createOlderListBloc.tsx';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { getPageClass } from '#app/pages/page/getPageClass.tsx';
import { createAttendeesBloc } from './attendees/attendeesList.tsx';
import { BlocDiscussionThread, blocDiscussionThreadData } from './discussions/older/BlocDiscussionThread.tsx';
import { BlocContacts, blocContactsData } from './oldercontacts/BlocContacts.tsx';
import { BlocUserFavoriteThemes } from './profile/BlocUserFavoriteThemes.tsx';
import { BlocUserProfile } from './profile/BlocUserProfile.tsx';
import { BlocUserProfileDetail } from './profile/BlocUserProfileDetail.tsx';
import { profileBloc } from './profile/profileBloc.tsx';

registerBloc('discussionthread', { component: BlocDiscussionThread, datainit: blocDiscussionThreadData });
// The newer attendees list goes through the same createAttendeesBloc; only the list factory passed
// in differs.
registerBloc('allattendees', createAttendeesBloc(createOlderListBloc));
registerBloc('contacts', { component: BlocContacts, datainit: blocContactsData });
// These three pass through profileBloc, whose result is the whole registration, so none of them
// names a datainit here.
registerBloc('userprofile', profileBloc(BlocUserProfile));
registerBloc('userprofiledetail', profileBloc(BlocUserProfileDetail));
registerBloc('userfavoritethemes', profileBloc(BlocUserFavoriteThemes));

const allowedOnly = true;
/**
 * Only the attendees and profile pages pass this kind; contacts and chat do without.
 */
const entitykind = 'Person';

export const PageAttendees = getPageClass('allattendees', 'allattendeespage', { allowedOnly, entitykind });
export const PageContacts = getPageClass('contacts', 'contactspage', { allowedOnly });
export const PageChat = getPageClass('discussionthread', 'discussionthreadpage', { allowedOnly });
export const UserProfilePage = getPageClass('userprofile', 'userprofilepage', { allowedOnly, entitykind });
export { networkingActions } from './shared/networkingActions.ts';
