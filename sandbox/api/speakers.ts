/** What a speaker manages: sessions, documents and tasks. Every record belongs to one person. */
import type { Entity } from '../model.ts';
import { type ApiCall, ApiError, type FeatureRoutes, type Routes } from '../routes.ts';
import { localDateText } from '../store.ts';
import { withStoredFiles } from './files.ts';
import { ownId, queryHandler } from './views.ts';

interface Template {
  fields: Record<string, unknown>[];
}

function found(record: Entity | undefined, what: string): Entity {
  if (!record) throw new ApiError(404, `There is no such ${what} of yours.`);
  return record;
}

/** Keeps the changes to the template's fields, so that a form cannot write counters or states. */
function fieldChanges(call: ApiCall, changes: object, template: Template | undefined, known: Entity) {
  const allowed = Object.entries(changes).filter(([name]) =>
    template?.fields.some(({ key }) => key === name),
  );
  return { ...withStoredFiles(call, Object.fromEntries(allowed), known), id: known.id };
}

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
    sessionsOf(call).map((session) => {
      // The figures that attendees don't get are stored under the session's id.
      const report = call.event.get('sessionreport', session.id);
      const { attended, evaluation } = (report ?? {}) as {
        attended?: number;
        evaluation?: { count: number };
      };
      return { status: 'Published', ...session, attended, evaluation: evaluation?.count };
    }),
  'POST speakersessions/:personId/front/:sessionId': (call) => {
    const { event, fields } = call;
    event.put('session', fieldChanges(call, fields, event.fieldTemplates.Session, sessionOf(call)));
  },
  'GET speakersessions/:personId/front/:sessionId/evaluation': (call) => {
    const { template, evaluation } = found(call.event.get('sessionreport', sessionOf(call).id), 'evaluation');
    return { template, evaluation };
  },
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
    const task = answer.task as { template: Template; closeAfterAnswer?: boolean };
    if (answer.isCompleted && task.closeAfterAnswer) throw new ApiError(403, 'This task is closed.');
    call.event.put('speakertaskanswer', {
      ...fieldChanges(call, call.fields.entity ?? {}, task.template, answer),
      isCompleted: true,
      answerDate: localDateText(),
    });
  },
};

export const routes: FeatureRoutes = { event: eventRoutes, front: frontRoutes };
