import { defaultPostHeaderForJsonData } from '#app/data/requests/apiClient.ts';
import type { OrderSpec, QueryExpression } from '#app/types/filters.ts';
import type { EntityTemplate, ExhibitorAccount, Meeting, OpenRecord, Person } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { path, postToFrontApi } from './endpoints.ts';

/** The exhibitor's workspace: business meetings, partner meetings, accounts and the lead form. */

/** What the workspace asks of a collection; every part may be left out. */
export interface PartnerQuery {
  filters?: QueryExpression | null;
  selects?: OpenRecord | null;
  orders?: OrderSpec[];
  page?: { index: number; size: number; returnTotalCount?: boolean };
}

export interface PartnerAnswer<T> {
  data: T[];
  totalCount?: number;
}

const scanTemplatePath = (rm: RequestManagers, exhibitorId: string) =>
  path`exhibitor/${rm.apiFront.eventId}/${exhibitorId}/exhibitorscantemplate`;

/** An operation that posts a record below the exhibitor. */
const posting =
  <Answer, Body = PartnerQuery>(operation: string) =>
  (rm: RequestManagers, exhibitorId: string, body: Body) =>
    postToFrontApi<Answer>(rm, path`partner/${exhibitorId}/` + operation, body);

/** The same on one meeting of the exhibitor; `kind` is "meeting" or "businessmeeting". */
const postingOnMeeting =
  (kind: string, operation = '') =>
  (rm: RequestManagers, exhibitorId: string, meetingId: string, body: OpenRecord = {}) =>
    postToFrontApi<unknown>(rm, path`partner/${exhibitorId}/${kind}/${meetingId}` + operation, body);

const reading =
  <Answer>(operation: string) =>
  (rm: RequestManagers, exhibitorId: string) =>
    rm.apiFront.getEventJson<Answer>(path`partner/${exhibitorId}/` + operation);

export const partnerFrontApi = {
  setExhibitorScanTemplate: (rm: RequestManagers, exhibitorId: string, template: unknown) =>
    rm.apiFront.postJson<unknown>(
      scanTemplatePath(rm, exhibitorId),
      JSON.stringify(template),
      defaultPostHeaderForJsonData,
    ),
  getExhibitorScanTemplate: (rm: RequestManagers, exhibitorId: string) =>
    rm.apiFront.getJson<{ template?: EntityTemplate } | null>(scanTemplatePath(rm, exhibitorId)),

  getExhibitorBusinessMeetingPerson: posting<PartnerAnswer<Person>>('businessmeeting/person/query'),
  getExhibitorBusinessMeetingPersonCount: posting<number>('businessmeeting/person/count'),
  getExhibitorBusinessMeetingStatus: reading<OpenRecord>('businessmeeting/status'),
  getBusinessMeetingTimeslots: (rm: RequestManagers, meetingId: string) =>
    rm.apiFront.getEventJson<{ timeslots?: OpenRecord[] }>(path`meeting/${meetingId}/available-timeslots`),
  getPartnerBusinessMeetingTimeslots: reading<OpenRecord[]>('businessmeeting/timeslots'),
  postPartnerBusinessMeetingTimeslots: posting<unknown, OpenRecord[]>('businessmeeting/timeslots'),
  /** The query text goes into the address as it is. */
  getExhibitorAccountForBusinessMeeting: (
    rm: RequestManagers,
    exhibitorId: string,
    queryText: string,
    query: PartnerQuery,
  ) =>
    posting<PartnerAnswer<OpenRecord>>(`businessmeeting/account/query?${queryText}`)(rm, exhibitorId, query),

  sendBusinessMeetingRequest: posting<unknown, OpenRecord>('businessmeeting'),
  editBusinessMeetingRequest: postingOnMeeting('businessmeeting'),
  getExhibitorBusinessMeetings: posting<PartnerAnswer<Meeting>>('businessmeeting/query'),
  getExhibitorBusinessMeetingsCount: posting<number>('businessmeeting/count'),
  getExhibitorMeetings: posting<PartnerAnswer<Meeting>>('meeting/query'),
  getExhibitorMeetingsCount: posting<number>('meeting/count'),
  cancelBusinessMeetingRequest: postingOnMeeting('businessmeeting', '/cancel'),
  sendRequestAgainBusinessMeetingRequest: postingOnMeeting('businessmeeting', '/send-request-again'),
  getExhibitorAccounts: posting<PartnerAnswer<ExhibitorAccount>>('account/query'),
  acceptMeetingRequest: postingOnMeeting('meeting', '/accept'),
  cancelMeeting: postingOnMeeting('meeting', '/cancel'),
};
