import './LiveSessionBoardStepEdit.css';
import { useState } from 'react';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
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
  };
  drafts?: Drafts;
  /** Receives the live with the saved step in place. */
  onUpdateLiveSession(live: LiveSession): unknown;
}

const sectionStorageKey = 'liveSelectedSection';
const sectionKeys = Object.keys(stepSections) as (keyof typeof stepSections)[];

/** Edits a working copy of one step. */
export function LiveSessionBoardStepEdit({
  livesessionstep,
  datasource,
  onUpdateLiveSession,
  drafts,
  ...context
}: StepEditProps) {
  const attempt = useAttempt();
  const step = useWorkingCopy(livesessionstep, drafts, 'step', mergeSteps);
  const [chosen, setChosen] = useState(() => readTabText(sectionStorageKey));
  const definition = editorFor(step.value.stepKind);
  const selected = sectionKeys.find((key) => key === chosen) ?? 'template';
  const Section = stepSections[selected];

  function choose(key: string) {
    writeTabText(sectionStorageKey, key);
    setChosen(key);
  }

  async function send(withEdits: (latest: LiveSessionStep) => LiveSessionStep) {
    const live = await datasource.getLiveSession();
    const steps = live.liveSessionSteps ?? [];
    const latest = steps.find(({ id }) => id === livesessionstep.id);
    // The server refuses a step that a colleague has removed.
    const copy = withEdits(latest ?? livesessionstep);
    await datasource.updateStep(copy);
    onUpdateLiveSession({
      ...live,
      liveSessionSteps: steps.map((step) => (step === latest ? copy : step)),
    });
  }

  return (
    <EditorPanel
      className="stepedit"
      sections={definition ? sectionKeys : []}
      selected={definition && selected}
      onSelect={choose}
      canSave={step.isChanged}
      onSave={() => attempt(step.save(send), 'cannot update step')}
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
