/*
 * Shows messages that were refused, each with a mark, its text and two buttons. One button
 * dispatches a resend, the other hands the text back to the caller and then has the message
 * discarded. The list is owned by the parent and nothing is kept here, so an entry goes away when
 * the parent passes a list without it.
 */
import './texts/register.ts';
import './RefusedTexts.css';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { QueueMessageType } from './queueMessages.ts';
import { discardRefused, type RefusedAction, resend } from './refusedActions.ts';

/** Marks what the platform has refused. */
export function RefusedMark({ textKey = 'refused.notsent' }: { textKey?: string }) {
  return (
    <span className="refusedmark">
      <i className="velmar-circle-alert" aria-hidden />
      <AppTextLabel i18n={textKey} />
    </span>
  );
}

interface RefusedButtonsProps {
  message: RefusedAction;
  takeBackTextKey?: string;
  /** Puts the text back where it was written. The message is forgotten afterwards. */
  onTakeBack(): unknown;
}

export function RefusedButtons({
  message,
  takeBackTextKey = 'refused.takeback',
  onTakeBack,
}: RefusedButtonsProps) {
  const dispatch = useAppDispatch();
  // The order protects the text: if onTakeBack throws or rejects, the discard is not reached and
  // the message is kept.
  async function takeBack() {
    await onTakeBack();
    await discardRefused([message]);
  }
  return (
    <div className="refusedbuttons">
      <AsyncButton className="lightbtn" onClick={() => dispatch(resend(message))}>
        <AppTextLabel i18n="refused.resend" />
      </AsyncButton>
      <AsyncButton className="lightbtn" onClick={takeBack}>
        <AppTextLabel i18n={takeBackTextKey} />
      </AsyncButton>
    </div>
  );
}

interface RefusedTextsProps<T extends QueueMessageType> {
  messages: readonly RefusedAction<T>[];
  /**
   * With null the entry still appears, with an empty paragraph above its buttons.
   */
  textOf(message: RefusedAction<T>): string | null;
  onTakeBack(message: RefusedAction<T>): void;
}

/** Belongs beside the form in which these texts were written. */
export function RefusedTexts<T extends QueueMessageType>({
  messages,
  textOf,
  onTakeBack,
}: RefusedTextsProps<T>) {
  // Without this, an empty list element would stay beside the form.
  if (messages.length === 0) return null;
  return (
    <ul className="refusedtexts">
      {messages.map((message) => (
        <li key={message.id} className="card">
          <RefusedMark />
          <p dir="auto">{textOf(message)}</p>
          <RefusedButtons message={message as RefusedAction} onTakeBack={() => onTakeBack(message)} />
        </li>
      ))}
    </ul>
  );
}
