/*
 * Edits a working copy of one step in sections, and writes it back on save. Saving first reads the
 * live again, puts a removed step back if needed, applies the edits to the step just read, sends
 * it, and then hands the updated live to the parent. The refs for the step's id and the earlier
 * ids outlast a failed save, so that a second attempt continues from the first instead of adding
 * the step twice.
 */
import './LiveSessionBoardStepEdit.css';
import { useRef, useState } from 'react';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import { readTabText, writeTabText } from '#app/helpers/storage/keyValueStorage.ts';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';
import type { LiveSession, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import { mergeSteps } from '../../template/templateEdits.ts';
import { EditJsonButton, type JsonEditing } from '../panel/EditJsonButton.tsx';
import { EditorPanel } from '../panel/EditorPanel.tsx';
import { NavPrompt } from '../panel/NavPrompt.tsx';
import { type Drafts, useWorkingCopy } from '../panel/useWorkingCopy.ts';
import type { PreviewContext } from '../preview/BehaviorStepDisplayPreview.tsx';
import { editorFor } from '../stepKindCatalog.ts';
import { useAttempt } from '../useAttempt.ts';
import { stepSections } from './stepSections.tsx';

export interface StepEditProps extends PreviewContext {
  livesessionstep: LiveSessionStep;
  datasource: JsonEditing & {
    getLiveSession(): Promise<LiveSession>;
    updateStep(step: LiveSessionStep): Promise<unknown>;
    /**
     * Its result is not used: the id of the added step is found by reading the live again.
     */
    restoreStep(step: LiveSessionStep): Promise<unknown>;
  };
  drafts?: Drafts;
  /** Receives the live with the saved step in place. */
  onUpdateLiveSession(live: LiveSession): unknown;
  /** Given when the step has been removed. Saving adds it again, under this id. */
  onRestored?: ((stepId: string) => void) | undefined;
}

const sectionStorageKey = 'liveSelectedSection';
/**
 * Follows the order in which `stepSections` is written, which is also the order of the menu.
 */
const sectionKeys = Object.keys(stepSections) as (keyof typeof stepSections)[];

/** Edits a working copy of one step. */
export function LiveSessionBoardStepEdit({
  livesessionstep,
  datasource,
  onUpdateLiveSession,
  onRestored,
  drafts,
  ...context
}: StepEditProps) {
  const attempt = useAttempt();
  // The id to save under. It starts as the given step's id and changes when a restored step comes
  // back under another one.
  const stepId = useRef(livesessionstep.id);
  const idsBefore = useRef<string[]>(undefined);
  const step = useWorkingCopy(livesessionstep, drafts, 'step', mergeSteps);
  const [chosen, setChosen] = useState(() => readTabText(sectionStorageKey));
  const definition = editorFor(step.value.stepKind);
  // The stored key may be absent or unknown; the template section is the fallback.
  const selected = sectionKeys.find((key) => key === chosen) ?? 'template';
  const Section = stepSections[selected];

  function choose(key: string) {
    writeTabText(sectionStorageKey, key);
    setChosen(key);
  }

  async function save() {
    await step.save(send);
    // Reached only after a successful save, so the parent doesn't switch to the new id while edits
    // are still unsaved.
    if (stepId.current !== livesessionstep.id) onRestored?.(stepId.current);
  }

  // Returns the current live, after making sure that the step is in it or has been asked for
  // again.
  async function readLive(): Promise<LiveSession> {
    const live = await datasource.getLiveSession();
    const steps = live.liveSessionSteps ?? [];
    if (steps.some(({ id }) => id === stepId.current)) return live;
    // Set on the first attempt only. If that attempt added the step but its response was lost, a
    // later attempt would otherwise count the added step among the old ones and add another.
    idsBefore.current ??= steps.map(({ id }) => id);
    // The restored step is recognised by an id that wasn't there before together with equal kind,
    // template and attendee behaviour. The id alone could belong to a step that someone else has
    // just added.
    const { stepKind, template, attendeeBehavior } = livesessionstep;
    const findAdded = ({ liveSessionSteps }: LiveSession) =>
      liveSessionSteps?.find(
        (step) =>
          !idsBefore.current?.includes(step.id) &&
          isSameValue(
            [step.stepKind, step.template, step.attendeeBehavior],
            [stepKind, template, attendeeBehavior],
          ),
      );
    // An earlier attempt may have lost only its response.
    if (!findAdded(live)) await datasource.restoreStep(livesessionstep);
    // Read again because the earlier `live` lacks the added step, and its id is needed for the
    // update. If no match is found, the old id stays.
    const restored = await datasource.getLiveSession();
    stepId.current = findAdded(restored)?.id ?? stepId.current;
    return restored;
  }

  async function send(withEdits: (latest: LiveSessionStep) => LiveSessionStep) {
    const live = await readLive();
    const steps = live.liveSessionSteps ?? [];
    const latest = steps.find(({ id }) => id === stepId.current);
    const isRestored = stepId.current !== livesessionstep.id;
    // A step restored under a new id is rebuilt from the whole original record, so the update
    // sends everything it held. Otherwise the edits go on top of the latest record, which keeps
    // changes saved elsewhere in the meantime.
    const copy = withEdits(!latest || isRestored ? { ...livesessionstep, id: stepId.current } : latest);
    await datasource.updateStep(copy);
    // Runs after the update, so a failed request leaves the parent's live as it was. The step is
    // replaced by identity; without a `latest`, the list stays unchanged.
    onUpdateLiveSession({
      ...live,
      liveSessionSteps: steps.map((step) => (step === latest ? copy : step)),
    });
  }

  // A removed step can be saved without edits, since saving is what brings it back. A kind without
  // a definition gets no sections, but the panel keeps its save and JSON buttons. `checkpoint`
  // comes after the spread context, so the section uses the one of this working copy.
  return (
    <EditorPanel
      className="stepedit"
      sections={definition ? sectionKeys : []}
      selected={definition && selected}
      onSelect={choose}
      canSave={step.isChanged || onRestored !== undefined}
      onSave={() => attempt(save(), 'cannot update step')}
      actions={<EditJsonButton datasource={datasource} value={step.value} onChange={step.change} />}
    >
      <NavPrompt when={step.isChanged} />
      {definition && (
        <PartBoundary
          name={`editor ${selected}`}
          record={step.value}
          fallback={(retry) => <ErrorState i18n="error.unexpected" onRetry={retry} />}
        >
          <Section
            {...context}
            livesessionstep={step.value}
            definition={definition}
            onUpdateStep={step.change}
            checkpoint={step.checkpoint}
          />
        </PartBoundary>
      )}
    </EditorPanel>
  );
}
