/*
 * Answers lookups that start from an event, a customer or a website, reading from the platform and
 * its event stores. The routes are split into three groups: front for the front API, directory for
 * calls that span events, and open for those made before sign-in. Lists go through queryHandler,
 * and the website routes share websiteOf, which rejects an unknown website.
 */
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';
import { requestsOf } from './networking/visibility.ts';
import { queryHandler, withPeople } from './views.ts';

/** The front API: events by their key, and root websites. */

function websiteOf({ platform, params }: ApiCall) {
  // Both ids must match, so a website requested under another customer's id gives a 404.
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
    // An id in the website's list that matches no event is skipped, so one stale entry doesn't
    // fail the whole list.
    if (!detail) return [];
    // The configuration is left out of website lists, while the detail route returns it with the
    // rest.
    const { configuration, ...event } = detail;
    const tenant = { id: detail.tenantId, tenantKey: detail.tenantId };
    // The key is the event's tinyUrl, and the check route compares its value with this field.
    return [{ id, event: { ...event, eventKey: detail.tinyUrl, tenant } }];
  });

const frontRoutes: Routes = {
  'GET event/:eventId': ({ event: { detail } }) => ({
    eventId: detail.id,
    authTenantId: detail.tenantId,
    customerId: detail.customerId,
  }),
  'GET event/:eventId/detail': ({ event }) => event.detail,
  // Error reports are only kept in the sandbox's request log.
  'POST track/exception': () => ({}),
  'POST :eventId/person/contact/request/query': queryHandler((call) =>
    requestsOf(call).map((request) => withPeople(call.event, request)),
  ),
  'GET website/:customerId/:websiteId/check/:value': (call) =>
    websiteEvents(call).some(({ event }) => event.eventKey === call.params.value),
  'POST :customerId/website/query': queryHandler(({ platform, params }) =>
    platform.websites
      .map(({ record }) => record)
      .filter(({ customerId }) => customerId === params.customerId),
  ),
  'POST :customerId/:websiteId/websitecontenttemplate/query': queryHandler(
    (call) => websiteOf(call).templates,
  ),
  'POST :customerId/:websiteId/websiteevent/query': queryHandler(websiteEvents),
};

/** Calls of the event API that belong to no single event. */
const directoryRoutes: Routes = {
  'GET events/aliases': ({ platform }) =>
    platform.events.map(({ detail }) => ({ eventId: detail.id, alias: detail.tinyUrl })),
  'GET events/alias': ({ platform, query }) => platform.event(query.get('host') ?? '')?.detail.id ?? null,
  'GET customersitemapevents/:customerId{/:second}': ({ platform, params }) =>
    platform.events.map(({ detail }) => detail).filter(({ customerId }) => customerId === params.customerId),
};

/** Reports of the sign-in pages, which have no token yet. */
const openRoutes: Routes = { 'POST debug/ninja/log': () => ({}) };

export const routes: FeatureRoutes = { front: frontRoutes, directory: directoryRoutes, open: openRoutes };
