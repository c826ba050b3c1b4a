import { date, label, recordOf, template } from '#app/data/requests/declaredShapes.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import type { FormTemplate } from '#app/types/formTemplates.ts';
import type { DateText, EntityTemplate, OpenRecord } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';

/** A form that the organisers ask a speaker or an exhibitor to fill in. */
export interface Task {
  title?: LanguageBag;
  dueDate?: DateText | null;
  closeAfterAnswer?: boolean;
  closeAfterDueDate?: boolean;
  formTemplate?: FormTemplate | null;
  template?: EntityTemplate | null;
}

/** A task with its answer, whose values are stored under the keys of the task's fields. */
export interface TaskAnswer extends OpenRecord {
  id: string;
  taskId: string;
  isCompleted?: boolean;
  answerDate?: DateText | null;
  task: Task;
}

/** The answers to the task's questions are beside these fields. */
export const taskAnswer = recordOf(
  [date, 'answerDate'],
  [recordOf([label, 'title'], [date, 'dueDate'], [template, 'template formTemplate']), 'task'],
);

export type ClosingReason = 'hasanswer' | 'duedate';

/** An answer whose task was deleted is of no use to anyone. */
export const withTask = (answers: readonly TaskAnswer[] | null | undefined): TaskAnswer[] =>
  (answers ?? []).filter(({ task }) => task);

export const taskSelects = { $all: true, task: { $all: true } };

/** The due date as wall-clock time of the event. The server appends its own offset, which is dropped. */
export const dueDateOf = ({ dueDate }: Task) => dueDate?.split('+')[0];

/** The task is still to do, and its due date has passed. */
export function isOverdue(
  { isCompleted, task }: Pick<TaskAnswer, 'isCompleted' | 'task'>,
  timeZone: string | null | undefined,
  now = Date.now(),
): boolean {
  const dueDate = dueDateOf(task);
  return !isCompleted && Boolean(dueDate && now > eventInstant(dueDate, timeZone));
}

/** Why the answer can no longer be changed; undefined while it can. */
export function closingReason(
  answer: Pick<TaskAnswer, 'isCompleted' | 'task'>,
  timeZone: string | null | undefined,
  now = Date.now(),
): ClosingReason | undefined {
  const { isCompleted, task } = answer;
  if (isCompleted) return task.closeAfterAnswer ? 'hasanswer' : undefined;
  return task.closeAfterDueDate && isOverdue(answer, timeZone, now) ? 'duedate' : undefined;
}
