/*
 * Edits the answers of a step: one row for each answer already added and, below them, a row for
 * the next one. Titled answers are stored in the step; local state keeps just the id and colour of
 * the pending one. Changes meant for the step go through `update`, which rebuilds the whole list
 * from the listed answers plus the pending one and reports it with `withItems`. The pending answer
 * is told from the others by its id alone, so drawing a new id is what turns it into a listed
 * answer.
 */
import './AnswersEditor.css';
import { type ReactNode, useId, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { guid } from '#app/helpers/utils.ts';
import type { StepItem, StepKind } from '#modules/livesession/shared/stepDocuments.ts';
import { stepKindKey } from '../content/contentItems.ts';
import { ColorPicker } from '../controls/ColorPicker.tsx';
import { BagInput } from '../shared/editorFields.tsx';
import type { StepFieldEditorProps } from '../shared/editorProps.ts';
import { ListActions } from '../shared/ListActions.tsx';
import { moveItem, removeItem, replaceItem } from '../shared/listEdits.ts';
import { TemplateSection } from './TemplateSection.tsx';
import { withItems } from './templateEdits.ts';

/**
 * Without the id, so that a row can change an answer's content but not which answer it is.
 */
type AnswerFields = Omit<StepItem, 'id'>;

const newAnswer = (): StepItem => ({ id: guid() });

/** Attendees would see a blank as an empty choice. */
const hasTitle = ({ title }: AnswerFields) => Object.values(title ?? {}).some((text) => text?.trim());

export function AnswersEditor({ livesessionstep: step, languages, onUpdateStep }: StepFieldEditorProps) {
  const { translate } = useI18nResource();
  // The initializer is passed uncalled, so the id is drawn once per mount. After a remount, a
  // titled answer that was pending matches no local id and appears among the listed ones.
  const [untitled, setUntitled] = useState(newAnswer);
  const { stepKind } = step;
  const answers = step.template?.items ?? [];
  // With [a, b, p] in the step and p pending, the rows show [a, b]. Moving b up then reports [b,
  // a, p], since `update` puts p back at the end.
  const items = answers.filter(({ id }) => id !== untitled.id);
  // Once it has a title the step holds it, where a colleague may change or remove it.
  const pendingAdd = answers.find(({ id }) => id === untitled.id) ?? untitled;
  const addLabel = translate(stepKindKey(stepKind, 'answers.add'));

  /** The pending answer is the last item as soon as it has a title, so that it is saved without "Add" too. */
  const update = (changed: StepItem[], pending = pendingAdd) =>
    onUpdateStep(withItems(step, hasTitle(pending) ? [...changed, pending] : changed));

  function changePending(change: AnswerFields) {
    const changed = { ...pendingAdd, ...change };
    // The title is left out of the local copy. If a colleague removes the answer from the step,
    // the row falls back to this copy and comes up empty, with its colour kept.
    setUntitled({ ...changed, title: null });
    // The second test covers a title that was just cleared: the step still holds the answer and
    // must drop it. A colour chosen before there is a title stays local.
    if (hasTitle(changed) || hasTitle(pendingAdd)) update(items, changed);
  }

  function add() {
    const next = newAnswer();
    // `next` has no title, so `update` appends nothing after the old answer. With the default
    // argument, `pendingAdd` would be appended a second time if it has a title.
    update([...items, pendingAdd], next);
    setUntitled(next);
  }

  return (
    <TemplateSection className="answerseditor" i18n={stepKindKey(stepKind, 'answers')}>
      {(headingId) => (
        <>
          <ol className="answerseditor-items" tabIndex={-1} aria-labelledby={headingId}>
            {items.map((item, index) => (
              <li key={item.id}>
                <AnswerItemEditor
                  name={translate('livesessioneditors.choice', { number: index + 1 })}
                  item={item}
                  stepKind={stepKind}
                  languages={languages}
                  onChange={(change) => update(replaceItem(items, item, { ...item, ...change }))}
                >
                  <ListActions
                    index={index}
                    count={items.length}
                    onMove={(position) => update(moveItem(items, item, position))}
                    onRemove={() => update(removeItem(items, item))}
                  />
                </AnswerItemEditor>
              </li>
            ))}
          </ol>
          <div className="answerseditor-add">
            <h4>{addLabel}</h4>
            <AnswerItemEditor
              name={addLabel}
              item={pendingAdd}
              stepKind={stepKind}
              languages={languages}
              onChange={changePending}
            >
              <button type="button" className="lightbtn" onClick={add}>
                <i className="velmar-add" aria-hidden="true" />
                <AppTextLabel i18n="actions.add" />
              </button>
            </AnswerItemEditor>
          </div>
        </>
      )}
    </TemplateSection>
  );
}

interface AnswerItemEditorProps extends Pick<StepFieldEditorProps, 'languages'> {
  /** The accessible name of the row and of its inputs. */
  name: string;
  item: AnswerFields;
  stepKind: StepKind;
  /**
   * Carries only the field that was edited; the caller merges it into the answer.
   */
  onChange(change: AnswerFields): void;
  /** The row's buttons. */
  children: ReactNode;
}

/**
 * Serves both the listed answers and the pending one, and itself keeps no copy of the answer.
 * Titles may span several lines unless the step is of the kind 'Keywords'.
 */
function AnswerItemEditor({ name, item, stepKind, languages, onChange, children }: AnswerItemEditorProps) {
  const colorId = useId();
  const colorLabel = useI18nResource().translate(stepKindKey(stepKind, 'answers.color'));
  return (
    <fieldset className="answeritemeditor card" aria-label={name}>
      <div className="answeritemeditor-color">
        <label htmlFor={colorId}>{colorLabel}</label>
        <ColorPicker
          id={colorId}
          label={colorLabel}
          color={item.color}
          onChange={(color) => onChange({ color })}
        />
      </div>
      <BagInput
        aria-label={name}
        multiline={stepKind !== 'Keywords'}
        languages={languages}
        value={item.title}
        onChange={(title) => onChange({ title })}
      />
      {/* Last in the tab order, after the texts that they act on. */}
      {children}
    </fieldset>
  );
}
