/*
 * Lets an attendee type a keyword or a longer question and send it. The text is kept in state and
 * copied to the drafts under the step's id, so a form that is mounted again starts with it. The
 * status goes from typing to sending to sent, or back to typing after a failure. While sending,
 * the control is read-only, so the text emptied at the end is the one that was sent.
 */
import './answerForms.css';
import { type ChangeEvent, type KeyboardEvent, useRef, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { fieldText } from '../fieldText.ts';
import { answerStyle } from './answerStyle.ts';
import type { AnswerFormProps } from './stepViewTypes.ts';

function TextAnswerForm({
  field,
  currentStep,
  displayBloc,
  drafts,
  onAddAnswer,
}: AnswerFormProps & { field: 'question' | 'keyword' }) {
  const { translate } = useI18nResource();
  // Read at mounting only. A change of step must mount a new form, as the key in
  // LiveSessionContent makes it do, or the former step's text would stay.
  const [text, setTyped] = useState(() => drafts?.get(currentStep.id) ?? '');
  const [status, setStatus] = useState<'typing' | 'sending' | 'sent'>('typing');
  const button = useRef<HTMLButtonElement>(null);
  const refusesSpace = field === 'keyword' && currentStep.template?.nospace;

  function setText(typed: string) {
    setTyped(typed);
    drafts?.set(currentStep.id, typed);
  }

  async function send() {
    // Blank text is not sent; other text goes out as typed, with its outer spaces.
    if (!text.trim()) return;
    setStatus('sending');
    try {
      await onAddAnswer?.({ [field]: text });
    } catch (error) {
      // Makes the control editable again with its text intact, then passes the error on to the
      // caller.
      setStatus('typing');
      throw error;
    }
    // Empties the draft too, or the sent text would come back at the next mounting.
    setText('');
    setStatus('sent');
  }

  function change({ target, nativeEvent }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) {
    // Tested on the input event, because on-screen keyboards don't report their keys. Pasted spaces are kept.
    const { inputType, data } = nativeEvent as InputEvent;
    if (refusesSpace && inputType === 'insertText' && data === ' ') {
      // The control has no value prop, so React would not take the space out again; the element
      // has to be reset by hand.
      target.value = text;
      return;
    }
    setText(target.value);
    setStatus('typing');
  }

  function sendOnEnter({ key, nativeEvent }: KeyboardEvent) {
    // An Enter that ends a composition, as with Japanese input, only confirms the word. Clicking
    // the button sends by the same path as a tap.
    if (key === 'Enter' && !nativeEvent.isComposing) button.current?.click();
  }

  const label = translate(field === 'keyword' ? 'livesession.answer.keyword' : 'livesession.answer.question');
  const control = {
    ref: fieldText(text),
    readOnly: status === 'sending',
    placeholder: label,
    'aria-label': label,
    style: answerStyle(displayBloc),
    onChange: change,
  };
  return (
    <div className="answerform text">
      <LeaveGuard when={text.trim() !== ''} />
      {field === 'keyword' ? (
        <input {...control} type="text" enterKeyHint="send" autoCapitalize="none" onKeyDown={sendOnEnter} />
      ) : (
        <textarea {...control} rows={5} />
      )}
      <AsyncButton ref={button} className="sendanswer" onClick={send}>
        <AppTextLabel i18n="actions.send" />
      </AsyncButton>
      <p className="answerform-hint bloc-lighttext" role="status">
        {status === 'sent' && translate('livesession.answer.sent')}
      </p>
    </div>
  );
}

export const OpenQuestionAnswerForm = (props: AnswerFormProps) => (
  <TextAnswerForm {...props} field="question" />
);

export const OpenTextKeywordAnswerForm = (props: AnswerFormProps) => (
  <TextAnswerForm {...props} field="keyword" />
);
