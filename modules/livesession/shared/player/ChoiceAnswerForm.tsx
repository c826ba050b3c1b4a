/*
 * Renders the items of a step's template as checkboxes and sends the ids of the picked ones as one
 * answer. The two exported forms share all of this and differ in the class of their items and in
 * whether the selection is emptied after sending. A click goes through toggleChoice and the button
 * through canSendChoices, so the limits of the template are applied there and not in the markup.
 */
import './answerForms.css';
import { useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { answerStyle } from './answerStyle.ts';
import { canSendChoices, choiceLimit, toggleChoice } from './choiceRules.ts';
import type { AnswerFormProps } from './stepViewTypes.ts';

/** Keywords stand side by side on a phone, unless one is longer than this. */
const longestTile = 24;

interface ChoiceAnswerFormProps extends AnswerFormProps {
  itemClassName: string;
  /**
   * Clears the picks once onAddAnswer has resolved.
   */
  emptiesAfterSending?: boolean;
}

function ChoiceAnswerForm(props: ChoiceAnswerFormProps) {
  const { currentStep, displayBloc, onAddAnswer, itemClassName, emptiesAfterSending } = props;
  const { translateBag } = useI18nResource();
  const template = currentStep.template ?? {};
  const { items, multiselect } = template;
  // Undefined unless the template sets a limit of at least 1; the hint then has no number.
  const limit = choiceLimit(template);
  // Ids in the order of the clicks. Read selected instead, because this list can hold ids that are
  // gone from the items; the next click stores the filtered list.
  const [picked, setPicked] = useState<string[]>([]);
  // The organiser may have removed a choice since it was picked.
  const selected = picked.filter((id) => items?.some((item) => item.id === id));

  // The titles are measured as translated, so the same step can be tiled in one language and not
  // in another. A single title of 25 characters undoes the tiles for the whole list.
  const isTiled =
    itemClassName === 'keywordsitem' &&
    items?.every(({ title }) => translateBag(title).length <= longestTile);
  // A picked item takes this style alone. The others go through answerStyle, which adds the form's
  // text colour and, where it can, a background for it.
  const { itemStyle } = displayBloc ?? {};

  async function send() {
    await onAddAnswer?.({ selected });
    // Not reached when onAddAnswer rejects, so the picks stay and can be sent again.
    if (emptiesAfterSending) setPicked([]);
  }

  return (
    <div className={classNames('answerform choices', multiselect && 'multiselect')}>
      {multiselect && (
        <AppTextLabel
          component="p"
          className="answerform-hint bloc-lighttext"
          i18n={limit ? 'livesession.choices.max' : 'livesession.choices.any'}
          inject={{ count: String(limit) }}
        />
      )}
      <fieldset
        className={classNames('answerform-items', isTiled && 'tiled')}
        aria-label={translateBag(template.question)}
      >
        {items?.map(({ id, title }) => (
          <label
            key={id}
            className={classNames(
              itemClassName,
              'clickable card',
              selected.includes(id) && 'selected bloc-darkaccentbg',
            )}
            style={selected.includes(id) ? (itemStyle ?? undefined) : answerStyle(displayBloc)}
          >
            {/* A checkbox for a single choice too, since a radio button cannot be unpicked. */}
            <input
              type="checkbox"
              checked={selected.includes(id)}
              onChange={() => setPicked(toggleChoice(selected, id, template))}
            />
            <i className="velmar-check" aria-hidden="true" />
            {translateBag(title)}
          </label>
        ))}
      </fieldset>
      <div className="answerform-actions">
        <AsyncButton
          className="sendanswer"
          disabled={!canSendChoices(selected.length, template)}
          onClick={send}
        >
          <AppTextLabel i18n="actions.validate" />
        </AsyncButton>
      </div>
    </div>
  );
}

export const ClosedQuestionAnswerForm = (props: AnswerFormProps) => (
  <ChoiceAnswerForm {...props} itemClassName="closedquestionitem" />
);

export const KeywordsAnswerForm = (props: AnswerFormProps) => (
  <ChoiceAnswerForm {...props} itemClassName="keywordsitem" emptiesAfterSending />
);
