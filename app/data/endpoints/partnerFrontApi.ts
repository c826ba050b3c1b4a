/*
 * Serves an exhibitor's own staff through the front API. Most endpoints are built by small
 * factories when the module loads: a factory fixes the operation and, where there is one, the
 * shape of the records, and returns a function that takes the managers, the exhibitor's id and,
 * for posts, a body. No request is sent until that function is called. The scan template and the
 * timeslots of a single meeting have paths that do not start with `partner/`, so they are written
 * out by hand.
 */
import { defaultPostHeaderForJsonData } from '#app/data/requests/apiClient.ts';
import {
  listOf,
  number,
  recordOf,
  type Shape,
  template,
  withShape,
} from '#app/data/requests/declaredShapes.ts';
import { meeting } from '#app/data/requests/meetingShape.ts';
import { account, person, timeslot } from '#app/data/requests/recordShapes.ts';
import type { OrderSpec, QueryExpression } from '#app/types/filters.ts';
import type { EntityTemplate, ExhibitorAccount, Meeting, OpenRecord, Person } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { path, postToFrontApi } from './endpoints.ts';

/** The exhibitor's workspace: business meetings, partner meetings, accounts and the lead form. */

export interface PartnerQuery {
  filters?: QueryExpression | null;
  selects?: OpenRecord | null;
  orders?: OrderSpec[];
  page?: { index: number; size: number; returnTotalCount?: boolean };
}

export interface PartnerResponse<T> {
  data: T[];
  /**
   * Can be absent, so a caller must not take it for granted or read a missing total as zero.
   */
  totalCount?: number;
}

/**
 * The five names are repeated in the shape of the status endpoint, which declares them as numbers.
 * A figure that is added here belongs in that list too.
 */
export type ExhibitorBusinessMeetingStatus = {
  /** How many invitations the exhibitor may still send, out of `quota`. */
  available: number;
  /**
   * Optional, although `available` is not, so a display of "available out of quota" must cope
   * without it.
   */
  quota?: number;
  freeTimeslots: number;
  /** How many slots the exhibitor has booked, out of `timeslotQuota`. */
  selectedTimeslots?: number;
  timeslotQuota?: number;
};

export interface BusinessMeetingAccount {
  /**
   * Just these two fields are typed. Code that needs more of the account has to widen the `Pick`
   * first.
   */
  exhibitorAccount: Pick<ExhibitorAccount, 'id' | 'person'>;
  /** "free", "busy" or "notavailable", in any case. */
  availability?: string | null;
}

/**
 * Reads the event id when called, so the path follows the event that `rm.apiFront` holds at that
 * moment. Reading and saving share this path.
 */
const scanTemplatePath = (rm: RequestManagers, exhibitorId: string) =>
  path`exhibitor/${rm.apiFront.eventId}/${exhibitorId}/exhibitorscantemplate`;

/** Creates an endpoint that posts JSON to a path under the exhibitor. */
const postEndpoint =
  <Result, Body = PartnerQuery>(operation: string, record?: Shape) =>
  (rm: RequestManagers, exhibitorId: string, body: Body) => {
    // `operation` is joined after the tagged part, so its slashes, and the query string that the
    // account endpoint puts in it, reach the URL as written.
    const response = postToFrontApi<Result>(rm, path`partner/${exhibitorId}/` + operation, body);
    // Without a shape the response is passed on untouched, which suits the count endpoints, whose
    // result is a bare number.
    return record ? response.then(withShape(record)) : response;
  };

/**
 * Creates an endpoint that posts to one of the exhibitor's meetings; `kind` is "meeting" or
 * "businessmeeting".
 */
const meetingPostEndpoint =
  (kind: string, operation = '') =>
  (rm: RequestManagers, exhibitorId: string, meetingId: string, body: OpenRecord = {}) =>
    postToFrontApi<unknown>(rm, path`partner/${exhibitorId}/${kind}/${meetingId}` + operation, body);

/**
 * The reading counterpart of `postEndpoint`. It takes no body, and here the shape is required.
 */
const getEndpoint =
  <Result>(operation: string, record: Shape) =>
  (rm: RequestManagers, exhibitorId: string) =>
    rm.apiFront.getEventJson<Result>(path`partner/${exhibitorId}/` + operation).then(withShape(record));

export const partnerFrontApi = {
  // Inside this method `template` is the parameter and hides the imported shape of the same name.
  // The path already contains the event id, and the body is turned into JSON here because
  // `postJson` is given text with its header.
  setExhibitorScanTemplate: (rm: RequestManagers, exhibitorId: string, template: unknown) =>
    rm.apiFront.postJson<unknown>(
      scanTemplatePath(rm, exhibitorId),
      JSON.stringify(template),
      defaultPostHeaderForJsonData,
    ),
  // Here `template` is the imported shape, applied to the response's field of that name. The
  // response or the field may be missing when there is no template.
  getExhibitorScanTemplate: (rm: RequestManagers, exhibitorId: string) =>
    rm.apiFront
      .getJson<{ template?: EntityTemplate } | null>(scanTemplatePath(rm, exhibitorId))
      .then(withShape(recordOf([template, 'template']))),

  getExhibitorBusinessMeetingPerson: postEndpoint<PartnerResponse<Person>>(
    'businessmeeting/person/query',
    person,
  ),
  getExhibitorBusinessMeetingPersonCount: postEndpoint<number>('businessmeeting/person/count'),
  getExhibitorBusinessMeetingStatus: getEndpoint<ExhibitorBusinessMeetingStatus>(
    'businessmeeting/status',
    recordOf([number, 'available quota freeTimeslots selectedTimeslots timeslotQuota']),
  ),
  // Takes a meeting's id and no exhibitor, unlike `getPartnerBusinessMeetingTimeslots`. The slots
  // are nested under `timeslots`, so the shape is wrapped in `listOf` and `recordOf`.
  getBusinessMeetingTimeslots: (rm: RequestManagers, meetingId: string) =>
    rm.apiFront
      .getEventJson<{ timeslots?: OpenRecord[] }>(path`meeting/${meetingId}/available-timeslots`)
      .then(withShape(recordOf([listOf(timeslot), 'timeslots']))),
  getPartnerBusinessMeetingTimeslots: getEndpoint<OpenRecord[]>('businessmeeting/timeslots', timeslot),
  postPartnerBusinessMeetingTimeslots: postEndpoint<unknown, OpenRecord[]>('businessmeeting/timeslots'),
  /** `queryText` is appended to the URL without encoding. */
  getExhibitorAccountForBusinessMeeting: (
    rm: RequestManagers,
    exhibitorId: string,
    queryText: string,
    query: PartnerQuery,
  ) =>
    postEndpoint<PartnerResponse<BusinessMeetingAccount>>(
      `businessmeeting/account/query?${queryText}`,
      recordOf([account, 'exhibitorAccount']),
    )(rm, exhibitorId, query),

  sendBusinessMeetingRequest: postEndpoint<unknown, OpenRecord>('businessmeeting'),
  editBusinessMeetingRequest: meetingPostEndpoint('businessmeeting'),
  getExhibitorBusinessMeetings: postEndpoint<PartnerResponse<Meeting>>('businessmeeting/query', meeting),
  getExhibitorBusinessMeetingsCount: postEndpoint<number>('businessmeeting/count'),
  getExhibitorMeetings: postEndpoint<PartnerResponse<Meeting>>('meeting/query', meeting),
  getExhibitorMeetingsCount: postEndpoint<number>('meeting/count'),
  cancelBusinessMeetingRequest: meetingPostEndpoint('businessmeeting', '/cancel'),
  sendRequestAgainBusinessMeetingRequest: meetingPostEndpoint('businessmeeting', '/send-request-again'),
  getExhibitorAccounts: postEndpoint<PartnerResponse<ExhibitorAccount>>('account/query', account),
  acceptMeetingRequest: meetingPostEndpoint('meeting', '/accept'),
  cancelMeeting: meetingPostEndpoint('meeting', '/cancel'),
};
