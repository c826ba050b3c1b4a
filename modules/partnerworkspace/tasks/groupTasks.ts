import type { TaskAnswer } from '../shared/taskRules.ts';

/** Open tasks by due date, and completed ones from the latest answer. Those without a date come last. */
export function groupTasks(answers: readonly TaskAnswer[]) {
  const dueTime = ({ task }: TaskAnswer) => Date.parse(task.dueDate ?? '') || Number.MAX_SAFE_INTEGER;
  const answerTime = ({ answerDate }: TaskAnswer) => Date.parse(answerDate ?? '') || 0;
  return {
    open: answers.filter(({ isCompleted }) => !isCompleted).sort((a, b) => dueTime(a) - dueTime(b)),
    completed: answers.filter(({ isCompleted }) => isCompleted).sort((a, b) => answerTime(b) - answerTime(a)),
  };
}
