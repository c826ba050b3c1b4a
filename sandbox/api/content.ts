/*
 * Answers the generic queries for an event's records and serves the templates for its fields and
 * content. A query takes the entity path from the route, looks up the function that collects the
 * records the caller may search, then filters, sorts and pages them through runFrontQuery and
 * expands the results. Restrictions on who sees what sit in the lookup table's functions, so a new
 * entity needs its own there.
 */
import type { Entity, EntityFields } from '../model.ts';
import { changedSince, type FrontQuery, runFrontQuery } from '../query.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';
import { withRemovals } from '../strict.ts';
import { leadsOf } from './leads.ts';
import { others } from './networking/visibility.ts';
import { staffAccount } from './partner/access.ts';
import { expanded, knownPerson, publicPerson } from './views.ts';

/** An event's content: the generic entity queries, field templates and content templates. */

/** The records that a query searches, by entity path. An id in the path follows the entity's name. */
const recordsByEntity: Record<string, (call: ApiCall, id: string) => Entity[]> = {
  eventtheme: openContent('eventtheme'),
  speaker: openContent('speaker'),
  session: openContent('session'),
  exhibitor: openContent('exhibitor'),
  'exhibitor/account': openContent('exhibitor/account'),
  survey: openContent('survey'),
  eventmessage: openContent('eventmessage'),
  sessionmessage: openContent('sessionmessage'),
  // The caller comes first, then the others visible to them. flatMap with an empty list drops a
  // person for whom publicPerson gives nothing.
  person: (call) => [call.me, ...others(call)].flatMap((person) => publicPerson(person) ?? []),
  'favorite-exhibitors': ({ event, me }) =>
    event.all('favorite-exhibitors').filter(({ personId }) => personId === me.id),
  // With an exhibitor's id this gives that exhibitor's feedback, after the check for a staff
  // account; without one, the caller's own.
  meetingfeedback(call, exhibitorId) {
    const { event, me } = call;
    if (exhibitorId) staffAccount(call, exhibitorId);
    return event
      .all('meetingfeedback')
      .filter((feedback) =>
        exhibitorId ? feedback.exhibitorId === exhibitorId : feedback.personId === me.id,
      );
  },
  surveyanswer: ({ event, me }, surveyId) =>
    event.all('surveyanswer').filter((answer) => answer.surveyId === surveyId && answer.personId === me.id),
  scans: (call) => leadsOf(call, null),
  partnerscans: leadsOf,
};

function openContent(kind: string) {
  return (call: ApiCall): Entity[] => {
    // The setting is read at each call, not when the table is built. Anonymous callers are refused
    // only if the event demands authentication.
    const { companion } = (call.event.detail.configuration ?? {}) as { companion?: Record<string, unknown> };
    if (companion?.requireAuthenticationForContent && call.caller.anonymous) {
      throw new ApiError(403, 'The content of this event is for signed-in people.');
    }
    return call.event.all(kind);
  };
}

function search(call: ApiCall): Entity[] {
  // The whole path is tried first, so "exhibitor/account" is found as an entity and not read as
  // "exhibitor" with the id "account". Otherwise "surveyanswer/7" splits into the entity and the
  // id "7", and a path of three parts gives 404.
  const path = call.params.entity ?? '';
  const find = recordsByEntity[path];
  if (find) return find(call, '');
  const [name = '', id = ''] = path.split('/');
  const findOne = recordsByEntity[name];
  if (!findOne || !id || path.split('/').length > 2) throw new ApiError(404, `There is no entity "${path}".`);
  return findOne(call, id);
}

/**
 * Null stands for a query without criteria and is passed on. Only the page numbers and the order's
 * being a list are checked here.
 */
export function frontQuery(body: unknown): FrontQuery | null {
  if (body === null) return null;
  if (typeof body !== 'object' || Array.isArray(body))
    throw new ApiError(400, 'A query must be a JSON object or null.');
  const query = body as FrontQuery;
  for (const part of [query.page?.index, query.page?.size]) {
    // A missing or null part is accepted, and so is 0, which a count without records uses as its
    // size; -1 and 1.5 are refused.
    if (part != null && !(Number.isInteger(part) && part >= 0)) {
      throw new ApiError(400, 'A page has an index and a size, both whole numbers from 0.');
    }
  }
  if (query.order != null && !Array.isArray(query.order))
    throw new ApiError(400, 'The order must be a list of {by, desc}.');
  return query;
}

function query(call: ApiCall): unknown {
  const expands = call.query.getAll('expand');
  // A person who lets an exhibitor scan their badge hands over their contact details.
  const view = /^(partner)?scans\b/.test(call.params.entity ?? '') ? knownPerson : publicPerson;
  return runFrontQuery(search(call), frontQuery(call.body), (record) =>
    expanded(call.event, record, expands, view),
  );
}

/**
 * "exhibitor/account" has the field template "ExhibitorAccount"; "meetingfeedback/<id>" has "MeetingFeedback-<id>",
 * or else "MeetingFeedback".
 */
function fieldTemplate({ event, params }: ApiCall): EntityFields {
  const path = (params.entity ?? '').toLowerCase();
  const templates = new Map(
    Object.entries(event.fieldTemplates).map(([name, template]) => [name.toLowerCase(), template]),
  );
  // From the most specific to the most general: "meetingfeedback/7" tries "meetingfeedback7",
  // "meetingfeedback-7", then "meetingfeedback". Both sides are in lower case, and without a match
  // the form has no fields.
  const names = [path.replace('/', ''), path.replace('/', '-'), path.replace(/\/.*/, '')];
  return names.map((name) => templates.get(name)).find(Boolean) ?? { fields: [] };
}

const eventRoutes: Routes = {
  'POST *entity/front/query': query,
  'POST *entity/front/myleads': query,
  'GET *entity/front/entitytemplate': fieldTemplate,
  'GET *entity/front/removed': (call) => {
    if (call.strict && !withRemovals.includes(call.params.entity ?? ''))
      throw new ApiError(404, 'There is no such page.');
    // The result is dropped; the call is there for its errors, so an unknown entity or a caller
    // without access is refused before any removed ids are sent.
    search(call);
    return call.event.removedSince(call.params.entity ?? '', call.query.get('since') ?? '');
  },
  'GET *entity/entitytemplate': fieldTemplate,
  'GET fieldstemplate/:entity': fieldTemplate,
  'GET :entity/form': fieldTemplate,
  // Field templates have no date, so they are only sent on a device's first sync.
  'GET fieldstemplates': ({ event, query: searchParams }) =>
    searchParams.get('dateTimeOffsetFrom')
      ? []
      : searchParams.getAll('entities').flatMap((entityName) => {
          const template = event.fieldTemplates[entityName];
          return template ? [{ entityName, template }] : [];
        }),
  'GET contenttemplate/front/list/:application/:state': ({ event, params, query: searchParams }) =>
    event.templates.filter(
      (template) =>
        template.application === params.application &&
        template.state === params.state &&
        changedSince(template, searchParams.get('dateTimeOffsetFrom')),
    ),
  'GET contenttemplate/:application/:contentType/:tinyUrl/:state': ({ event, params }) => {
    // All four parts must match exactly, and the first such template wins.
    const found = event.templates.find((template) =>
      (['application', 'contentType', 'tinyUrl', 'state'] as const).every(
        (key) => template[key] === params[key],
      ),
    );
    if (!found) throw new ApiError(404, `There is no template "${params.tinyUrl}".`);
    return found;
  },
};

export const routes: FeatureRoutes = { event: eventRoutes };
