import { eventInstant } from '#app/helpers/eventTime.ts';
import { dueDateOf, type TaskAnswer } from '../shared/taskRules.ts';

/** Open tasks by due date, and completed ones from the latest answer. Those without a date come last. */
export function groupTasks(answers: readonly TaskAnswer[], timeZone: string | undefined) {
  const dueTime = ({ task }: TaskAnswer) =>
    eventInstant(dueDateOf(task) ?? '', timeZone) || Number.MAX_SAFE_INTEGER;
  const answerTime = ({ answerDate }: TaskAnswer) => eventInstant(answerDate ?? '', timeZone) || 0;
  return {
    open: answers.filter(({ isCompleted }) => !isCompleted).sort((a, b) => dueTime(a) - dueTime(b)),
    completed: answers.filter(({ isCompleted }) => isCompleted).sort((a, b) => answerTime(b) - answerTime(a)),
  };
}
