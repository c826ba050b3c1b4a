import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocBusinessMeetings } from './meetings/booking/BlocBusinessMeetings.tsx';
import { BusinessMeetingsList } from './meetings/list/BusinessMeetingsList.tsx';

/** Registers the bloc types that only exist inside the workspace. */
export function prepareBlocs(): void {
  // The exhibitor and its team.
  // Leads.
  // Meetings.
  registerBloc('partnermeetings', { component: BusinessMeetingsList });
  registerBloc('partnerbusinessmeetings', { component: BlocBusinessMeetings });
  // Tasks, documents, sessions, discount codes and guests.
}
