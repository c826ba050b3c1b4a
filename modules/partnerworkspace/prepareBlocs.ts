/*
 * Connects the type names of the workspace's blocs with the components that render them. Importing
 * it registers nothing; that happens when `prepareBlocs` is called, which the workspace module
 * does while it loads. A new bloc needs both an import and a registration here.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocPartnerDashboard } from './dashboard/BlocPartnerDashboard.tsx';
import { BlocPartnerDiscountCodes } from './discountcodes/BlocPartnerDiscountCodes.tsx';
import { BlocPartnerDocs } from './documents/BlocPartnerDocs.tsx';
import { BlocPartnerInvitations } from './guests/BlocPartnerInvitations.tsx';
import { BlocPartnerScanLeaderboard } from './leads/BlocPartnerScanLeaderboard.tsx';
import { BlocPartnerScans } from './leads/BlocPartnerScans.tsx';
import { BlocBusinessMeetings } from './meetings/booking/BlocBusinessMeetings.tsx';
import { BusinessMeetingsList } from './meetings/list/BusinessMeetingsList.tsx';
import { BlocPartnerProfile } from './profile/BlocPartnerProfile.tsx';
import { BlocPartnerSessions } from './sessions/BlocPartnerSessions.tsx';
import { BlocPartnerTasks } from './tasks/BlocPartnerTasks.tsx';
import { BlocPartnerAccounts } from './team/BlocPartnerAccounts.tsx';

/** Registers the bloc types that only exist inside the workspace. */
export function prepareBlocs(): void {
  // The exhibitor and its team.
  registerBloc('partnerdashboard', { component: BlocPartnerDashboard });
  // The string is the key of the registration and is independent of the component's name, so a
  // component can be renamed without touching it.
  registerBloc('partnerprofile', { component: BlocPartnerProfile });
  registerBloc('partneraccounts', { component: BlocPartnerAccounts });
  // Leads.
  registerBloc('partnerscans', { component: BlocPartnerScans });
  registerBloc('partnerscanleaderboard', { component: BlocPartnerScanLeaderboard });
  // Meetings.
  registerBloc('partnermeetings', { component: BusinessMeetingsList });
  // Easily confused with the entry above: "partnermeetings" shows the list,
  // "partnerbusinessmeetings" the bloc from the booking folder.
  registerBloc('partnerbusinessmeetings', { component: BlocBusinessMeetings });
  // Tasks, documents, sessions, discount codes and guests.
  registerBloc('partnertasks', { component: BlocPartnerTasks });
  registerBloc('partnerdocs', { component: BlocPartnerDocs });
  registerBloc('partnersessions', { component: BlocPartnerSessions });
  registerBloc('partnerdiscountcodes', { component: BlocPartnerDiscountCodes });
  // The key is singular although the component's name is plural.
  registerBloc('partnerinvitation', { component: BlocPartnerInvitations });
}
