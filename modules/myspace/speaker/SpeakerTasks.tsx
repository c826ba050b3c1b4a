/*
 * Lists a speaker's task answers with their status and opens one for editing on a click. The
 * shared TaskEdit modal gets functions that load and save that single answer, and a save reloads
 * the whole list through onRefresh. The module hides itself when there are no answers, but a first
 * load that fails keeps it visible with a retry.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { LateContent } from '#app/components/states/LateContent.tsx';
import { actions } from '#app/core/messages/userMessageService.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { eventClockText } from '#app/helpers/eventTime.ts';
import { useAppDispatch, useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { TaskEdit } from '#modules/partnerworkspace/shared/TaskEdit.tsx';
import { dueDateOf, isOverdue, type TaskAnswer } from '#modules/partnerworkspace/shared/taskRules.ts';
import { speakerTaskAnswersApi as api } from './speakerApi.ts';
import { FadingModule, type SpeakerModuleProps, speakerModule } from './speakerModule.tsx';

/**
 * Takes the answer's own fields as its props, so the props object can be passed on to isOverdue as
 * a complete answer.
 */
function TaskStatus(answer: TaskAnswer) {
  const { isCompleted, answerDate, task } = answer;
  const timeZone = useEventTimeZone();
  // Completion is tested before the due date, so an answer given too late shows its answer date
  // and is not marked as overdue.
  if (isCompleted) {
    return (
      <span className="completed bloc-lighttext">
        <AppTextLabel i18n="networking.me.profile.speakertasks.completed" />{' '}
        <DisplayDate date={answerDate} format="L" />
      </span>
    );
  }
  const dueDate = dueDateOf(task);
  // A pending task without a due date has no status text; the warning icon in the list item is
  // then the only sign that it is open.
  if (!dueDate) return null;
  // Both the overdue check and the shown date get the event's time zone, as the zone can change
  // the day: 22:30 UTC on 1 May is already 2 May in Paris.
  return (
    <span className={classNames('pending', isOverdue(answer, timeZone) && 'overdue')}>
      <AppTextLabel i18n="networking.me.profile.speakertasks.duedate" />{' '}
      <DisplayDate date={eventClockText(dueDate, timeZone)} format="L" />
    </span>
  );
}

interface SpeakerTaskItemProps {
  rm: RequestManagers;
  answer: TaskAnswer;
  onRefresh(): void;
}

function SpeakerTaskItem({ rm, answer, onRefresh }: SpeakerTaskItemProps) {
  const dispatch = useAppDispatch();
  const title = useI18nResource().translateBag(answer.task.title);
  // Here id belongs to the answer and taskId to its task. The endpoints nest answers under tasks,
  // so the requests below need both, in the order task, then answer.
  const { id, taskId, isCompleted } = answer;
  const edit = () =>
    dispatch(
      actions.showModal(
        TaskEdit,
        title,
        {
          entityName: 'SpeakerTask',
          // Asks the server for this one answer, so the modal does not depend on the copy in the
          // list, which may be out of date.
          load: () => api.getSpeakerTaskAnswer(rm, taskId, id),
          // Both ids are bound here, so TaskEdit supplies only the patch and needs no knowledge of
          // the speaker endpoints.
          save: (patch) => api.editSpeakerTaskAnswer(rm, taskId, id, patch),
          onSaved: onRefresh,
        },
        'speakertaskseditmodal',
      ),
    );
  return (
    <button type="button" className="speaker-task-item plainbtn bloc-lightborder clickable" onClick={edit}>
      <i
        className={`taskicon ${isCompleted ? 'completed velmar-checked bloc-lightbg' : 'pending velmar-warning bloc-lighttext'}`}
      />
      <span className="speaker-task-item-detail">
        <span className="speaker-task-item-title">{title}</span>
        <span className="speaker-task-item-status">
          <TaskStatus {...answer} />
        </span>
      </span>
      <i className="velmar-chevron-right bloc-lighttext" />
    </button>
  );
}

/**
 * Works without a person id, unlike the lists of sessions and documents: the query names no
 * person, so only a change of rm triggers a new load.
 */
function TaskList({ rm, style }: SpeakerModuleProps) {
  const {
    status,
    value: answers,
    retry,
  } = useAsync(() => api.getAllSpeakerTaskAnswers(rm), [rm], {
    keepPrevious: true,
  });
  // Limited to the first load. During a later one keepPrevious still provides the answers, and the
  // list stays instead of flickering.
  if (!answers && status === 'loading') return <LateContent />;
  // A failed reload is not reported as long as earlier answers are there to show.
  const hasFailed = !answers && status === 'error';
  // The failure has to be let through, or the module would vanish together with its retry button.
  if (!answers?.length && !hasFailed) return null;
  return (
    <FadingModule className="speakertasks" i18n="networking.me.profile.speakertasks" style={style}>
      {hasFailed && <ErrorState onRetry={retry} />}
      <div className="tasksitems">
        {answers?.map((answer) => (
          <SpeakerTaskItem key={answer.id} rm={rm} answer={answer} onRefresh={retry} />
        ))}
      </div>
    </FadingModule>
  );
}

export const SpeakerTasks = speakerModule(TaskList);
