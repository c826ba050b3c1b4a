/*
 * Declares the props that a step's sections receive, and those that the editors of one behaviour
 * add to them.
 */
import type { LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import type { BehaviorOptionsEditorProps } from '../editorProps.ts';
import type { PreviewContext } from '../preview/BehaviorStepDisplayPreview.tsx';
import type { BehaviorDef, StepKindEditors } from '../stepKindCatalog.ts';

export interface StepSectionProps extends PreviewContext {
  /** The working copy. */
  livesessionstep: LiveSessionStep;
  definition: StepKindEditors;
  onUpdateStep(step: LiveSessionStep): void;
}

/**
 * `behaviorDef` and `isSecondScreen` must describe the same side as the behaviour being edited.
 */
export interface BehaviorEditorProps extends StepSectionProps, BehaviorOptionsEditorProps {
  behaviorDef: BehaviorDef;
  isSecondScreen: boolean;
}
