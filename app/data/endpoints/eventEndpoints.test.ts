/*
 * Runs endpoint methods through real request managers with only `fetch` replaced, so the table
 * checks the complete URL, the HTTP method and the body. Each row gives a call, the expected
 * request line and, for requests that send one, the parsed body.
 */
import { expect, it, vi } from 'vitest';
import { requestsTo } from '#app/testing/fakeUser.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { contentTemplateApi } from './contentTemplateApi.ts';
import { eventApi } from './eventApi.ts';
import { eventFrontApi } from './eventFrontApi.ts';
import { partnerFrontApi } from './partnerFrontApi.ts';
import { scanApi } from './scanApi.ts';
import { surveyAnswerApi } from './surveyAnswerApi.ts';

/**
 * The two APIs place the event differently: it is part of this base URL, whereas front API paths
 * carry the `E` themselves where they need it.
 */
const event = 'http://p/api/event/E';
const front = 'http://p/api/front';
/**
 * Has no offset on purpose: the rows expect this text unchanged in queries and bodies, so a
 * conversion to an instant would fail them.
 */
const date = '2030-05-01T09:00:00';

// Several rows pass a stale value that must lose: `badgeId: 'old'` becomes `B`, and `id: 'old'`
// becomes `L`. The scan rows also show that a null exhibitor selects `scans/front`, while `X`
// selects `partnerscans/X/front`. Without a date, `myleads` posts an empty object instead of a
// filter.
it.each<[(rm: RequestManagers) => Promise<unknown>, string, unknown?]>([
  [(rm) => eventApi.getEventIdFromKey(rm, 'a/b'), `GET ${front}/event/a%2Fb`],
  [(rm) => eventApi.getEventDetail(rm, 5000), `GET ${front}/event/E/detail`],
  [
    (rm) => eventFrontApi.fieldtemplates(rm, ['Person', 'Session']),
    `GET ${event}/fieldstemplates?dateTimeOffsetFrom=&entities=Person&entities=Session`,
  ],
  [
    (rm) => eventFrontApi.fieldtemplates(rm, [], date),
    `GET ${event}/fieldstemplates?dateTimeOffsetFrom=${date}`,
  ],
  [
    (rm) => contentTemplateApi.listTemplates(rm, 'event', 'published', date),
    `GET ${event}/contenttemplate/front/list/event/published?dateTimeOffsetFrom=${date}`,
  ],
  [
    (rm) => surveyAnswerApi.addSurveyAnswerLite(rm, 'S', { stars: 5 }, date, 'Session', 'T'),
    `POST ${event}/survey/front/S/answer`,
    { stars: 5, creationDate: date, relatedTo: 'T', relatedKind: 'Session' },
  ],
  [
    (rm) => scanApi.addScan(rm, 'X', 'B', { badgeId: 'old', note: 'n' }, date),
    `POST ${event}/partnerscans/X/front`,
    { badgeId: 'B', note: 'n', scanDate: date },
  ],
  [
    (rm) => scanApi.updateScan(rm, null, 'L', { id: 'old' }),
    `POST ${event}/scans/front/update/L`,
    { id: 'L' },
  ],
  [(rm) => scanApi.myleads(rm, null), `POST ${event}/scans/front/myleads?expand=person`, {}],
  [
    (rm) => scanApi.myleads(rm, 'X', date),
    `POST ${event}/partnerscans/X/front/myleads?expand=person`,
    { expression: { name: 'lastUpdate', op: 'gte', val: date } },
  ],
  [
    (rm) => partnerFrontApi.getExhibitorScanTemplate(rm, 'X'),
    `GET ${front}/exhibitor/E/X/exhibitorscantemplate`,
  ],
  [
    (rm) => partnerFrontApi.getExhibitorAccountForBusinessMeeting(rm, 'X', '', {}),
    `POST ${front}/E/partner/X/businessmeeting/account/query?`,
    {},
  ],
  [
    (rm) => partnerFrontApi.acceptMeetingRequest(rm, 'X', 'M', { location: 'A1' }),
    `POST ${front}/E/partner/X/meeting/M/accept`,
    { location: 'A1' },
  ],
  [
    (rm) => partnerFrontApi.sendRequestAgainBusinessMeetingRequest(rm, 'X', 'M'),
    `POST ${front}/E/partner/X/businessmeeting/M/send-request-again`,
    {},
  ],
])('%s requests %s', async (call, request, body) => {
  const requests: unknown[] = [];
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    // Bodies are compared as parsed values, so the order of their properties does not matter. A
    // request without a text body is recorded as undefined.
    const sent = typeof options?.body === 'string' ? JSON.parse(options.body) : undefined;
    requests.push([`${options?.method} ${url}`, sent]);
    // Creates a new response for each request, because a response body can be read only once.
    return Response.json([]);
  });
  await call(requestsTo('http://p', 'E', 'token'));
  // Comparing the whole list also fails the test if a method sends a second request or none.
  expect(requests).toEqual([[request, body]]);
});
