/*
 * Adds a step to the live from a button. The click opens a picker, the chosen kind selects the
 * builders of the default documents, and the request goes to `settle` along with a test that
 * recognizes the new step in a live.
 */
import type { MouseEvent, ReactNode } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { defaultTemplates, type StepBuilders } from '#modules/livesession/shared/defaultTemplates.ts';
import type { LiveSession, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import type { PanelProps } from '../boardTypes.ts';
import { stepsOf } from '../liveChanges.ts';
import { StepKindsPicker } from './StepKindsPicker.tsx';

/** Asks for a kind and adds a step with that kind's default documents. It is busy from the question on. */
export function AddStepButton(props: PanelProps & { className?: string; children: ReactNode }) {
  const { popovermgr, datasource, languages, livesession, attempt, settle, onUpdateLiveSession } = props;
  const { className, children } = props;
  // A kind without a builder for a document sends null in its place.
  const jsonOf = (build: StepBuilders[keyof StepBuilders]) =>
    build ? JSON.stringify(build(languages)) : null;

  async function addStep({ currentTarget }: MouseEvent) {
    const kind = await popovermgr.popoverPortal(currentTarget, StepKindsPicker, {}, 'stepkindspickerpopover');
    // Without a chosen kind, nothing is sent.
    if (!kind) return;
    const { template, attendee, secondscreen } = defaultTemplates[kind];
    const request = datasource.addStep(kind, jsonOf(template), jsonOf(attendee), jsonOf(secondscreen));
    // New means absent from the live as it was when the button was rendered. The kind must match
    // too, so a step of another kind added meanwhile doesn't count.
    const isNew = ({ id }: LiveSessionStep) => !stepsOf(livesession).some((known) => known.id === id);
    const isDone = (live: LiveSession) => stepsOf(live).some((step) => step.stepKind === kind && isNew(step));
    await attempt(settle(request, isDone), 'error adding step', () => onUpdateLiveSession(livesession));
  }

  return (
    <AsyncButton className={className} aria-haspopup="dialog" onClick={addStep}>
      {children}
    </AsyncButton>
  );
}
