/*
 * Maps each menu entry to the component that edits that part of a step. The template section lists
 * the field editors of the step's kind; the two behaviour sections share one body that is told its
 * side. Changes to a behaviour come back as a whole new step through `onUpdateStep`.
 */
import { memo } from 'react';
import type { StepBehavior } from '#modules/livesession/shared/stepDocuments.ts';
import { BehaviorDisplaysPanel } from './BehaviorDisplaysPanel.tsx';
import { BehaviorTransitionEditor } from './BehaviorTransitionEditor.tsx';
import type { StepSectionProps } from './behaviorProps.ts';

function StepTemplateEditor(props: StepSectionProps) {
  return (
    <div className="steptemplateeditor editorsection narrow">
      {Object.entries(props.definition.template.editors).map(([name, Editor]) => (
        <Editor key={name} {...props} />
      ))}
    </div>
  );
}

function BehaviorEditorBody({
  side,
  ...props
}: StepSectionProps & { side: 'attendeeBehavior' | 'secondScreenBehavior' }) {
  const { livesessionstep: step, definition, onUpdateStep } = props;
  // The side's name is the key in both the definition and the step, so the two can't get out of
  // line.
  const editor = {
    ...props,
    isSecondScreen: side === 'secondScreenBehavior',
    behaviorDef: definition[side],
    behavior: step[side],
    // Replaces the side's whole behaviour, so an editor must spread the old one into what it
    // passes.
    behaviorChanged: (behavior: StepBehavior) => onUpdateStep({ ...step, [side]: behavior }),
  };
  return (
    <div className="behavioreditor editorsection">
      <BehaviorTransitionEditor {...editor} />
      {editor.behaviorDef.contentEditors?.map((Editor, position) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a kind's list of editors never changes
        <Editor key={position} {...editor} />
      ))}
      <BehaviorDisplaysPanel {...editor} />
    </div>
  );
}

/**
 * `memo` compares the props one by one: a render of the parent is skipped here only while each of
 * them is unchanged.
 */
const AttendeeBehaviorEditor = memo((props: StepSectionProps) => (
  <BehaviorEditorBody {...props} side="attendeeBehavior" />
));

const SecondScreenBehaviorEditor = memo((props: StepSectionProps) => (
  <BehaviorEditorBody {...props} side="secondScreenBehavior" />
));

/** In the order of the menu. */
export const stepSections = {
  template: StepTemplateEditor,
  attendeeBehavior: AttendeeBehaviorEditor,
  secondScreenBehavior: SecondScreenBehaviorEditor,
};
