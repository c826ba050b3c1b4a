import { type ApiCall, ApiError, type Routes } from '../routes.ts';
import { meetingAnswers } from './agenda.ts';
import { partnerRoutes } from './partner.ts';
import { answerQuery, withPeople } from './views.ts';

/** The front API: events by their key, root websites, and what the partner workspace asks. */

function websiteOf({ platform, params }: ApiCall) {
  const website = platform.websites.find(
    ({ record }) => record.id === params.websiteId && record.customerId === params.customerId,
  );
  if (!website) throw new ApiError(404, `There is no website "${params.websiteId}" of this customer.`);
  return website;
}

/** An event as its website lists it. */
const websiteEvents = (call: ApiCall) =>
  websiteOf(call).eventIds.flatMap((id) => {
    const detail = call.platform.event(id)?.detail;
    if (!detail) return [];
    const { configuration, ...event } = detail;
    const tenant = { id: detail.tenantId, tenantKey: detail.tenantId };
    return [{ id, event: { ...event, eventKey: detail.tinyUrl, tenant } }];
  });

export const frontRoutes: Routes = {
  'GET event/:eventId': ({ event: { detail } }) => ({
    eventId: detail.id,
    authTenantId: detail.tenantId,
    customerId: detail.customerId,
  }),
  'GET event/:eventId/detail': ({ event }) => event.detail,
  // Error reports are in the sandbox's list of requests; there is nobody else to read them.
  'POST track/exception': () => ({}),
  ...partnerRoutes,
  ...meetingAnswers,
  'POST :eventId/person/contact/request/query': answerQuery(({ event, me }) =>
    event
      .all('contactrequest')
      .filter((request) => request.personId === me.id || request.targetPersonId === me.id)
      .map((request) => withPeople(event, request)),
  ),
  'GET website/:customerId/:websiteId/check/:value': (call) =>
    websiteEvents(call).some(({ event }) => event.eventKey === call.params.value),
  'POST :customerId/website/query': answerQuery(({ platform, params }) =>
    platform.websites
      .map(({ record }) => record)
      .filter(({ customerId }) => customerId === params.customerId),
  ),
  'POST :customerId/:websiteId/websitecontenttemplate/query': answerQuery(
    (call) => websiteOf(call).templates,
  ),
  'POST :customerId/:websiteId/websiteevent/query': answerQuery(websiteEvents),
};

/** Calls of the event API that stand above any event. */
export const directoryRoutes: Routes = {
  'GET events/aliases': ({ platform }) =>
    platform.events.map(({ detail }) => ({ eventId: detail.id, alias: detail.tinyUrl })),
  'GET events/alias': ({ platform, query: asked }) =>
    platform.event(asked.get('host') ?? '')?.detail.id ?? null,
  'GET customersitemapevents/:customerId{/:second}': ({ platform, params }) =>
    platform.events.map(({ detail }) => detail).filter(({ customerId }) => customerId === params.customerId),
};

/** Reports of the sign-in pages, which have no token yet. */
export const openRoutes: Routes = { 'POST debug/ninja/log': () => ({}) };
