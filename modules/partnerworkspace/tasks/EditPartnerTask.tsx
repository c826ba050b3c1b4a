/*
 * Shows one task in a modal where its answer can be edited. The row's answer supplies the title
 * and the ids, while TaskEdit gets functions that load the full answer and save a patch to it. A
 * save reports to the list through `onUpdateTask`, separately from `onCompleted`, which ends the
 * modal.
 */
import './EditPartnerTask.css';
import { useCallback } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { DismissProps } from '#app/types/state.ts';
import { TaskEdit } from '../shared/TaskEdit.tsx';
import type { TaskAnswer } from '../shared/taskRules.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { WorkspaceModal } from '../shell/WorkspaceModal.tsx';
import { exhibitorTaskAnswerApi as api } from './exhibitorTaskAnswerApi.ts';

export interface EditPartnerTaskProps {
  answer: TaskAnswer;
  /** Called after a save, even if the user has closed the modal during the request. */
  onUpdateTask(): void;
}

const ClosingMessage = ({ i18n }: { i18n: string }) => (
  <p className="closingmessage bloc-lightbg">
    <i className="velmar-lock" aria-hidden="true" />
    <AppTextLabel i18n={i18n} />
  </p>
);

/**
 * The keys name the reason why a task is closed: it already has an answer, or its due date is
 * over. The elements are created once, outside the component, so they are identical on every
 * render.
 */
const closingMessages = {
  hasanswer: <ClosingMessage i18n="partnerwrk.tasks.closed.hasanswer" />,
  duedate: <ClosingMessage i18n="partnerwrk.tasks.closed.duedate" />,
};

export function EditPartnerTask({
  answer,
  onUpdateTask,
  onCompleted,
}: EditPartnerTaskProps & DismissProps<boolean>) {
  const { rm, exhibitorId } = useWorkspace();
  const { translateBag } = useI18nResource();
  const { id, taskId, task } = answer;
  // Memoised so that TaskEdit receives the same function until one of the ids changes.
  const load = useCallback(
    () => api.getExhibitorTaskAnswer(rm, exhibitorId, taskId, id),
    [rm, exhibitorId, taskId, id],
  );
  return (
    <WorkspaceModal
      className="appusermessage editpartnertask"
      title={<span>{translateBag(task.title)}</span>}
    >
      <TaskEdit
        entityName="ExhibitorTask"
        load={load}
        save={(patch) => api.editExhibitorTaskAnswer(rm, exhibitorId, taskId, id, patch)}
        onSaved={onUpdateTask}
        closingMessages={closingMessages}
        onCompleted={onCompleted}
      />
    </WorkspaceModal>
  );
}
