/*
 * Draws one task as a clickable row with its title, an icon and a date. A click opens
 * EditPartnerTask with the same answer and update callback that the row received.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { withZoneOffset } from '#app/helpers/eventTime.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { Row } from '../rows/RowGroup.tsx';
import { dueDateOf, isOverdue, type TaskAnswer } from '../shared/taskRules.ts';
import { useOpenModal } from '../shell/WorkspaceModal.tsx';
import { EditPartnerTask, type EditPartnerTaskProps } from './EditPartnerTask.tsx';

function TaskDate({ answer }: { answer: TaskAnswer }) {
  const { isCompleted, answerDate, task } = answer;
  const timeZone = useEventTimeZone();
  const dueDate = dueDateOf(task);
  // Completion goes first: a completed task shows its answer date, even if it also has a due date
  // that has passed.
  if (isCompleted) {
    return (
      <span className="completed bloc-lighttext">
        <AppTextLabel i18n="partnerwrk.tasks.completeddate" /> <DisplayDate date={answerDate} format="L" />
      </span>
    );
  }
  if (!dueDate) return null;
  // The date is moved to the event's zone before its time is cut off, or the wrong day could show.
  // For example, 2024-05-31T20:00:00-05:00 is 03:00 on 1 June in Paris, so the row says
  // 06/01/2024.
  return (
    <span className={classNames('duedate', isOverdue(answer, timeZone) ? 'overdue' : 'bloc-lighttext')}>
      <AppTextLabel i18n="partnerwrk.tasks.duedate" />{' '}
      <DisplayDate date={withZoneOffset(dueDate, timeZone)?.split('T')[0]} format="L" />
    </span>
  );
}

/**
 * `icon` is taken out so that the remaining props are exactly those of the modal.
 */
export function PartnerTaskItem({ icon, ...props }: EditPartnerTaskProps & { icon: string }) {
  const openModal = useOpenModal();
  const { translateBag } = useI18nResource();
  const { answer } = props;
  return (
    <Row
      className="partnertask"
      picture={<i className={classNames(icon, answer.isCompleted ? 'bloc-lighttext' : 'bloc-accent')} />}
      title={translateBag(answer.task.title)}
      onClick={() => void openModal('editpartnertaskmodal appusermodal', EditPartnerTask, props)}
    >
      <TaskDate answer={answer} />
    </Row>
  );
}
