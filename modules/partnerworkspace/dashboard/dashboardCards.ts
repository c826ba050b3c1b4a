/*
 * Describes the dashboard's cards as data: where each one leads, how it looks, when it is shown
 * and how its count is fetched. The dashboard draws them in the order of the array and calls a
 * count only for a card that passes its condition. A new card therefore needs just one more entry
 * here, with a path that no other card uses, as the path also serves as its key.
 */
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import type { FrontDataSource } from '#app/data/requests/frontDataSource.ts';
import type { EventConfiguration } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { partnerSessionsApi } from '../sessions/partnerSessionsApi.ts';
import { partnerApi } from '../shared/partnerApi.ts';
import { exhibitorTaskAnswerApi } from '../tasks/exhibitorTaskAnswerApi.ts';

export interface DashboardCard {
  /** The page that the card leads to, relative to the workspace. */
  path: string;
  /**
   * The translation key of the card's title.
   */
  textKey: string;
  /**
   * Applied only once the count has loaded.
   */
  className: string;
  icon: string;
  /**
   * Receives an empty object when the workspace has no settings, so each condition has to cope
   * with absent branches.
   */
  isShown(configuration: EventConfiguration): boolean;
  /**
   * A rejected promise turns the card into its failed state with a retry button, whereas undefined
   * is shown as 0.
   */
  count(rm: RequestManagers, exhibitorId: string): Promise<number | undefined>;
}

/**
 * Asks for a page of size 0 along with the total, so the number comes without the records. Gives
 * undefined if the query returns nothing.
 */
const totalOf = async (source: FrontDataSource<unknown>) =>
  (await source.query({ page: { index: 0, size: 0, returnTotalCount: true } }))?.totalCount;

export const dashboardCards: DashboardCard[] = [
  {
    path: 'tasks',
    textKey: 'partnerwrk.dashboard.tasks',
    className: 'dash-tasks',
    icon: 'velmar-list-checks',
    isShown: () => true,
    // Counts only the tasks that have no answer date, which are those still to be answered.
    count: (rm, id) =>
      exhibitorTaskAnswerApi.getAllExhibitorTaskAnswersCount(rm, id, {
        filters: { answerDate: { $eq: null } },
      }),
  },
  {
    path: 'contacts',
    textKey: 'partnerwrk.dashboard.accounts',
    className: 'dash-accounts',
    icon: 'velmar-users',
    isShown: ({ exhibitors }) => !!exhibitors?.allowExhibitorStaff,
    count: (rm, id) => totalOf(partnerApi.partnerAccountsDataSource(rm, id)),
  },
  {
    path: 'meetings',
    textKey: 'partnerwrk.dashboard.meetings',
    className: 'dash-meetings',
    icon: 'velmar-calendar-check',
    // Either kind of meeting is enough: the exhibitor's business meetings or those of networking.
    isShown: ({ exhibitors, networking }) =>
      !!(exhibitors?.businessMeetingConfig?.enabled || networking?.hasMeetings),
    // Counts only the meetings that still have the status of a request.
    count: (rm, id) =>
      partnerFrontApi.getExhibitorMeetingsCount(rm, id, { filters: { status: { $eq: 'Requested' } } }),
  },
  {
    path: 'sessions',
    textKey: 'partnerwrk.dashboard.sessions',
    className: 'dash-sessions',
    icon: 'velmar-presentation',
    isShown: ({ exhibitors }) => !!exhibitors?.exhibitorsCanHaveSessions,
    count: (rm, id) => totalOf(partnerSessionsApi.exhibitorSessionsDataSource(rm, id)),
  },
];
