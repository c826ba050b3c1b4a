/** What a speaker manages: sessions, documents and tasks. Every record belongs to one person. */
import type { Entity } from '../model.ts';
import type { ApiCall, FeatureRoutes, Routes } from '../routes.ts';
import { localDateText } from '../store.ts';
import {
  completedAnswer,
  evaluationOf,
  fieldChanges,
  found,
  wholeRecord,
  withFigures,
} from './contributions.ts';
import { ownId, queryHandler } from './views.ts';

function sessionsOf(call: ApiCall): Entity[] {
  const personId = ownId(call);
  return call.event
    .all('session')
    .filter(({ speakers }) => Array.isArray(speakers) && speakers.some(({ id }) => id === personId));
}

const sessionOf = (call: ApiCall) =>
  found(
    sessionsOf(call).find(({ id }) => id === call.params.sessionId),
    'session',
  );

function documentsOf(call: ApiCall) {
  const owner = ownId(call);
  return call.event
    .all('speakerdocument')
    .filter(({ personId }) => personId === owner)
    .map((entry) => ({ ...entry, document: call.event.get('document', String(entry.documentId)) }));
}

const documentOf = (call: ApiCall) =>
  found(
    documentsOf(call).find(({ document }) => document?.id === call.params.documentId),
    'document',
  );

const answersOf = ({ event, me, params }: ApiCall) =>
  event
    .all('speakertaskanswer')
    .filter(({ personId, taskId }) => personId === me.id && taskId === (params.taskId ?? taskId))
    .map((answer) => ({ ...answer, task: event.get('speakertask', String(answer.taskId)) }));

const eventRoutes: Routes = {
  'POST speakersessions/:personId/front/query': (call) =>
    sessionsOf(call).map((session) => withFigures(call.event, session)),
  'POST speakersessions/:personId/front/:sessionId': (call) => {
    const { event, fields } = call;
    const template = event.fieldTemplates.Session;
    event.put('session', fieldChanges(call, wholeRecord(fields, template), template, sessionOf(call)));
  },
  'GET speakersessions/:personId/front/:sessionId/evaluation': (call) =>
    evaluationOf(call.event, sessionOf(call)),
  'POST speakerdocuments/:personId/front/query': documentsOf,
  'POST speakerdocuments/:personId/front/:documentId/setread': (call) => {
    call.event.put('speakerdocument', { id: documentOf(call).id, readDate: localDateText() });
  },
  'POST speakerdocuments/:personId/front/:documentId/getaccess': (call) =>
    (documentOf(call).document as { document: { url: string } }).document.url,
};

const frontRoutes: Routes = {
  'POST :eventId/speakertaskanswer/query': queryHandler(answersOf),
  'POST :eventId/speakertask/:taskId/answer/query': queryHandler(answersOf),
  'POST :eventId/speakertask/:taskId/answer/:answerId': (call) => {
    const answer = found(
      answersOf(call).find(({ id }) => id === call.params.answerId),
      'task',
    );
    call.event.put('speakertaskanswer', completedAnswer(call, answer));
  },
};

export const routes: FeatureRoutes = { event: eventRoutes, front: frontRoutes };
