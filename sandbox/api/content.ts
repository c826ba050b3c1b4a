import type { Entity, EntityFields } from '../model.ts';
import { answerFrontQuery, changedSince, type FrontQuery } from '../query.ts';
import { type ApiCall, ApiError, type Routes } from '../routes.ts';
import { localDateText } from '../store.ts';
import { leadsOf, staffAccount } from './leads.ts';
import { others } from './people.ts';
import { expanded, publicPerson } from './views.ts';

/** What an event is made of: its entities behind one kind of query, its templates, surveys and live sessions. */

/** The records that a query on an entity path searches; ids in the path follow the entity's name. */
const searched: Record<string, (call: ApiCall, id: string) => Entity[]> = {
  eventtheme: openContent('eventtheme'),
  speaker: openContent('speaker'),
  session: openContent('session'),
  exhibitor: openContent('exhibitor'),
  'exhibitor/account': openContent('exhibitor/account'),
  survey: openContent('survey'),
  eventmessage: openContent('eventmessage'),
  sessionmessage: openContent('sessionmessage'),
  person: (call) => [call.me, ...others(call)].flatMap((person) => publicPerson(person) ?? []),
  'favorite-exhibitors': ({ event, me }) =>
    event.all('favorite-exhibitors').filter(({ personId }) => personId === me.id),
  meetingfeedback(call, exhibitorId) {
    const { event, me } = call;
    if (exhibitorId) staffAccount(call, exhibitorId);
    return event
      .all('meetingfeedback')
      .filter((feedback) =>
        exhibitorId ? feedback.exhibitorId === exhibitorId : feedback.personId === me.id,
      );
  },
  // A survey's summary shows what was answered, not by whom.
  surveyanswer: ({ event }, surveyId) =>
    event
      .all('surveyanswer')
      .filter((answer) => answer.surveyId === surveyId)
      .map(({ personId, ...answer }) => answer),
  scans: (call) => leadsOf(call, null),
  partnerscans: leadsOf,
};

function openContent(kind: string) {
  return (call: ApiCall): Entity[] => {
    const { companion } = (call.event.detail.configuration ?? {}) as { companion?: Record<string, unknown> };
    if (companion?.requireAuthenticationForContent && call.caller.anonymous) {
      throw new ApiError(403, 'The content of this event is for signed-in people.');
    }
    return call.event.all(kind);
  };
}

function search(call: ApiCall): Entity[] {
  const path = call.params.entity ?? '';
  const find = searched[path];
  if (find) return find(call, '');
  const [name = '', id = ''] = path.split('/');
  const findOne = searched[name];
  if (!findOne || !id || path.split('/').length > 2) throw new ApiError(404, `There is no entity "${path}".`);
  return findOne(call, id);
}

function frontQuery(body: unknown): FrontQuery | null {
  if (body === null) return null;
  if (typeof body !== 'object' || Array.isArray(body))
    throw new ApiError(400, 'A query must be a JSON object or null.');
  const query = body as FrontQuery;
  for (const part of [query.page?.index, query.page?.size]) {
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
  return answerFrontQuery(search(call), frontQuery(call.body), (record) =>
    expanded(call.event, record, expands),
  );
}

/** "exhibitor/account" has the field template "ExhibitorAccount", "meetingfeedback/<id>" has "MeetingFeedback". */
function fieldTemplate({ event, params }: ApiCall): EntityFields {
  const path = (params.entity ?? '').toLowerCase();
  const templates = new Map(
    Object.entries(event.fieldTemplates).map(([name, template]) => [name.toLowerCase(), template]),
  );
  return templates.get(path.replace('/', '')) ?? templates.get(path.replace(/\/.*/, '')) ?? { fields: [] };
}

export const contentRoutes: Routes = {
  'POST *entity/front/query': query,
  'POST *entity/front/myleads': query,
  'GET *entity/front/entitytemplate': fieldTemplate,
  'GET *entity/front/removed': (call) => {
    search(call);
    return call.event.removedSince(call.params.entity ?? '', call.query.get('since') ?? '');
  },
  'GET *entity/entitytemplate': fieldTemplate,
  'GET fieldstemplate/:entity': fieldTemplate,
  'GET :entity/form': fieldTemplate,
  // Field templates carry no date: they are told once, to a device that has none yet.
  'GET fieldstemplates': ({ event, query: asked }) =>
    asked.get('dateTimeOffsetFrom')
      ? []
      : asked.getAll('entities').flatMap((entityName) => {
          const template = event.fieldTemplates[entityName];
          return template ? [{ entityName, template }] : [];
        }),
  'GET contenttemplate/front/list/:application/:state': ({ event, params, query: asked }) =>
    event.templates.filter(
      (template) =>
        template.application === params.application &&
        template.state === params.state &&
        changedSince(template, asked.get('dateTimeOffsetFrom')),
    ),
  'GET contenttemplate/:application/:contentType/:tinyUrl/:state': ({ event, params }) => {
    const found = event.templates.find((template) =>
      (['application', 'contentType', 'tinyUrl', 'state'] as const).every(
        (key) => template[key] === params[key],
      ),
    );
    if (!found) throw new ApiError(404, `There is no template "${params.tinyUrl}".`);
    return found;
  },
  'GET livesessions/front/:id/status': ({ event, params }) => {
    const live = event.get('livesession', params.id);
    if (!live) throw new ApiError(404, `There is no live session "${params.id}".`);
    return live;
  },
  'POST survey/front/:surveyId/answer': ({ event, params, fields, caller }) => {
    const survey = event.get('survey', params.surveyId);
    if (!survey) throw new ApiError(404, `There is no survey "${params.surveyId}".`);
    if (caller.anonymous && !survey.allowAnonymous) {
      throw new ApiError(403, 'This survey is for signed-in people.');
    }
    const personId = caller.anonymous ? null : caller.accountId;
    return event.put('surveyanswer', { ...fields, id: undefined, surveyId: survey.id, personId });
  },
  'POST eventmessage/front': ({ event, me, fields }) => {
    if (!fields.text && !fields.picture) throw new ApiError(400, 'A message needs a text or a picture.');
    return event.put('eventmessage', {
      ...fields,
      id: undefined,
      personId: me.id,
      status: 'Published',
      messageDate: localDateText(),
      likes: 0,
    });
  },
  'POST sessionmessage/front': ({ event, me, fields }) => {
    if (!event.get('session', String(fields.sessionId)))
      throw new ApiError(400, 'The message names no session of this event.');
    return event.put('sessionmessage', { ...fields, id: undefined, personId: me.id, likes: 0 });
  },
};
