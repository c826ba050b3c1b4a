/*
 * Small editors for single fields of a step or a behaviour. Each reads the current value from its
 * props and reports a changed copy, without state of its own. Question, selection and keyword
 * fields lie in the step's template and go through `withTemplate`, which keeps the template's
 * other fields, while the title lies on the step itself. The options of a behaviour are reported
 * through `behaviorChanged` instead.
 */
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { stepKindKey } from '../content/contentItems.ts';
import { CollapsiblePanel } from '../controls/CollapsiblePanel.tsx';
import { BagInput, CheckField, TextField } from '../shared/editorFields.tsx';
import type { BehaviorOptionsEditorProps, StepFieldEditorProps } from '../shared/editorProps.ts';
import { TemplateSection } from './TemplateSection.tsx';
import { withTemplate } from './templateEdits.ts';

export function StepTitleEditor({ livesessionstep: step, onUpdateStep }: StepFieldEditorProps) {
  return (
    <TemplateSection i18n="livesessionboard.behavioreditor.section.steptitle">
      {(headingId) => (
        <VelMarInput
          className="steptitle"
          type="text"
          aria-labelledby={headingId}
          value={step.title ?? ''}
          onChange={(event) => onUpdateStep({ ...step, title: event.target.value })}
        />
      )}
    </TemplateSection>
  );
}

export function QuestionEditor({ livesessionstep: step, languages, onUpdateStep }: StepFieldEditorProps) {
  return (
    <TemplateSection i18n={stepKindKey(step.stepKind, 'question')}>
      {(headingId) => (
        <div className="card">
          <BagInput
            multiline
            aria-labelledby={headingId}
            languages={languages}
            value={step.template?.question}
            onChange={(question) => onUpdateStep(withTemplate(step, { question }))}
          />
        </div>
      )}
    </TemplateSection>
  );
}

/**
 * The tick and the maximum are separate fields. Unticking collapses the panel but leaves
 * `maxSelected` as it was, so ticking again brings the old limit back.
 */
export function MultiselectEditor({ livesessionstep: step, onUpdateStep }: StepFieldEditorProps) {
  function setMaximum(text: string) {
    // An emptied input parses to NaN, and NaN >= 1 is false, so '' becomes null just as '0' and
    // '-3' do, while '3' becomes 3. The input's `min` does not keep such text from being typed,
    // hence the check here.
    const maximum = Number.parseInt(text, 10);
    onUpdateStep(withTemplate(step, { maxSelected: maximum >= 1 ? maximum : null }));
  }

  return (
    <TemplateSection i18n={stepKindKey(step.stepKind, 'multiselect')}>
      {() => (
        <div className="card">
          <CheckField
            i18n={stepKindKey(step.stepKind, 'multiselect.allow')}
            value={step.template?.multiselect}
            onChange={(multiselect) => onUpdateStep(withTemplate(step, { multiselect }))}
          />
          <CollapsiblePanel expanded={step.template?.multiselect}>
            <TextField
              className="maxselected"
              type="number"
              min={1}
              i18n={stepKindKey(step.stepKind, 'multiselect.maxselected')}
              value={step.template?.maxSelected?.toString()}
              onChange={setMaximum}
            />
          </CollapsiblePanel>
        </div>
      )}
    </TemplateSection>
  );
}

/**
 * Writes `nospace` alone; a step that has no template yet gets one with just this field.
 */
export function KeywordsEditor({ livesessionstep: step, onUpdateStep }: StepFieldEditorProps) {
  return (
    <TemplateSection i18n={stepKindKey(step.stepKind, 'keywords')}>
      {() => (
        <div className="card">
          <CheckField
            i18n={stepKindKey(step.stepKind, 'keywords.nospace')}
            value={step.template?.nospace}
            onChange={(nospace) => onUpdateStep(withTemplate(step, { nospace }))}
          />
        </div>
      )}
    </TemplateSection>
  );
}

/**
 * Both spreads accept undefined, so ticking the box without any behaviour reports { config: {
 * showPersonName: true } }. The inner spread keeps the other options, which the new `config` would
 * otherwise replace.
 */
export function OpenTextQuestionBehaviorEditor({ behavior, behaviorChanged }: BehaviorOptionsEditorProps) {
  return (
    <TemplateSection i18n="livesessionboard.behavioreditor.section.stepoptions">
      {() => (
        <CheckField
          i18n="livesessionboard.behavioreditor.opentextquestion.showpersonname"
          value={behavior?.config?.showPersonName}
          onChange={(showPersonName) =>
            behaviorChanged({ ...behavior, config: { ...behavior?.config, showPersonName } })
          }
        />
      )}
    </TemplateSection>
  );
}
