/** What speakers and exhibitors have in common: sessions with their figures, and tasks to answer. */
import type { Entity, EntityFields } from '../model.ts';
import { type ApiCall, ApiError } from '../routes.ts';
import { type EventStore, localDateText } from '../store.ts';
import { withStoredFiles } from './files.ts';

export function found(record: Entity | undefined, what: string): Entity {
  if (!record) throw new ApiError(404, `There is no such ${what} of yours.`);
  return record;
}

/** Keeps the changes to the template's fields, so that a form cannot write counters or states. */
export function fieldChanges(
  call: ApiCall,
  changes: object,
  template: EntityFields | undefined,
  known: Entity,
): Entity {
  const allowed = Object.entries(changes).filter(([name]) =>
    template?.fields.some(({ key }) => key === name),
  );
  return { ...withStoredFiles(call, Object.fromEntries(allowed), known), id: known.id };
}

/** What a request that sends a whole record changes: a field that it lacks is emptied, unless it is a relation. */
export const wholeRecord = (fields: object, template: EntityFields | undefined): object => ({
  ...Object.fromEntries(
    template?.fields.filter(({ type }) => !/^entit/.test(String(type))).map(({ key }) => [key, null]) ?? [],
  ),
  ...fields,
});

/** Adds the figures that attendees don't get, which are stored under the session's id. */
export function withFigures(event: EventStore, session: Entity): Entity {
  const report = event.get('sessionreport', session.id);
  const { attended, evaluation } = (report ?? {}) as { attended?: number; evaluation?: { count: number } };
  return { status: 'Published', ...session, attended, evaluation: evaluation?.count };
}

export function evaluationOf(event: EventStore, session: Entity) {
  const { template, evaluation } = found(event.get('sessionreport', session.id), 'evaluation');
  return { template, evaluation };
}

interface Task {
  template: EntityFields;
  dueDate?: string | null;
  closeAfterAnswer?: boolean;
  closeAfterDueDate?: boolean;
}

/** The changes that complete an answer, which comes with its task. A closed task is refused. */
export function completedAnswer(call: ApiCall, answer: Entity): Entity {
  const { template, dueDate, closeAfterAnswer, closeAfterDueDate } = answer.task as Task;
  const now = localDateText();
  const isClosed = answer.isCompleted ? closeAfterAnswer : closeAfterDueDate && dueDate && dueDate < now;
  if (isClosed) throw new ApiError(403, 'This task is closed.');
  return {
    ...fieldChanges(call, call.fields.entity ?? {}, template, answer),
    isCompleted: true,
    answerDate: now,
  };
}
