import type { ReactNode } from 'react';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { mergeEntityWithDefaultValues } from '#app/forms/templates/defaultValues.ts';
import { saveOver } from '#app/helpers/async/saveOver.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { mergeChanges, valuesOf } from '#app/helpers/records/mergeChanges.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { ModalContent, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { FormWithSave } from './FormWithSave.tsx';
import { modalFormClasses } from './modalFormClasses.ts';
import { type ClosingReason, closingReason, type TaskAnswer } from './taskRules.ts';

export interface TaskEditProps extends DismissProps<boolean> {
  /** "SpeakerTask" or "ExhibitorTask". */
  entityName: string;
  /** Fetches the answer again: the listed one may be out of date. Keep its identity stable. */
  load(): Promise<TaskAnswer | null | undefined>;
  save(patch: OpenRecord): Promise<unknown>;
  /** Called even if the user has closed the modal during the request. */
  onSaved(): void;
  /** Rendered above the form of a closed task. */
  closingMessages?: Record<ClosingReason, ReactNode>;
}

const noFields = { fields: [] };

/** The content of a task's modal. It completes with true after a save. */
export function TaskEdit({ entityName, load, save, closingMessages, ...props }: TaskEditProps) {
  const timeZone = useEventTimeZone();
  const { status, value, retry } = useAsync(async () => {
    const answer = await load();
    if (!answer?.task) throw new Error('the task no longer exists');
    // Decided once, so that a form does not lock while the user types.
    return { answer, closedBy: closingReason(answer, timeZone) };
  }, [load, timeZone]);
  if (!value) {
    return (
      <ModalWithFooter>
        <ModalContent>
          <LoadingState status={status} retry={retry} />
        </ModalContent>
      </ModalWithFooter>
    );
  }

  const { answer, closedBy } = value;
  const { template, formTemplate } = answer.task;
  const initialValue = mergeEntityWithDefaultValues(answer, formTemplate?.groups);
  // A preselected value that the user leaves as it is counts as their answer.
  const preselected = Object.fromEntries(
    Object.entries(initialValue).filter(([key]) => !Object.hasOwn(answer, key)),
  );
  return (
    <FormWithSave
      {...modalFormClasses}
      entityName={entityName}
      entityTemplate={template ?? noFields}
      formTemplate={formTemplate}
      initialValue={initialValue}
      defaultValues={preselected}
      readOnly={!!closedBy}
      notice={closedBy && closingMessages?.[closedBy]}
      onValidate={async (_value, patch) => {
        await saveOver(
          async () => (await load()) ?? answer,
          (latest) => {
            const changes = Object.entries(patch).map(([key, value]) => [
              key,
              mergeChanges(initialValue[key], value, latest[key] ?? preselected[key]),
            ]);
            return { ...latest, ...Object.fromEntries(changes), isCompleted: true };
          },
          (changed) => save(valuesOf(patch, changed)),
        );
        props.onSaved();
        props.onCompleted(true);
      }}
    />
  );
}
