/*
 * Takes a question from the text area to the outgoing queue and tells the user what became of it.
 * The outer component decides whether there is a form at all; the inner one holds the typed text,
 * the outcome of the last attempt and the text that was last queued. Refusals arrive separately
 * through `useRefused`, and one that matches the last text hides the success message again.
 */
import './BlocSendSessionMessage.css';
import { type MouseEvent, useId, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { RefusedTexts } from '#app/data/queue/RefusedTexts.tsx';
import { useRefused, withTextBack } from '#app/data/queue/refusedActions.ts';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { passesSignInRules } from '#app/pages/blocVisibility.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { type AskFailure, askErrorCodes } from '../shared/messageActions.ts';
import { sessionMessageActions } from './sessionMessageActions.ts';

/**
 * The texts are optional: each is passed to `DynLabel` together with a `textKey` for the default
 * wording.
 */
interface QuestionProperties {
  requireConnexion?: boolean | null;
  requireRegistration?: boolean | null;
  title?: LanguageBag;
  buttonTitle?: LanguageBag;
  messageSent?: LanguageBag;
  errorOccured?: LanguageBag;
}

function QuestionForm({ sessionId, texts }: { sessionId: string; texts: QuestionProperties }) {
  const dispatch = useAppDispatch();
  const titleId = useId();
  const [message, setMessage] = useState('');
  // Spaces and line breaks alone count as blank: they neither enable the button nor make
  // `LeaveGuard` hold the user back.
  const isBlank = message.trim() === '';
  const [outcome, setOutcome] = useState<'sent' | 'failed'>();
  // Kept apart from `message`, which is emptied on success, so that a later refusal can still be
  // matched with the text it concerns.
  const [lastSent, setLastSent] = useState<string>();
  // The queue's refusals can concern other sessions too; this form shows just its own.
  const refused = useRefused('sendSessionMessage').filter(({ payload }) => payload.sessionId === sessionId);

  const send = (event: MouseEvent) => {
    setOutcome(undefined);
    return dispatch(sessionMessageActions.ask(claimClick(event), sessionId, message)).then(
      () => {
        setMessage('');
        setLastSent(message);
        setOutcome('sent');
      },
      ({ code, detail }: AskFailure) => {
        // `ask` has already shown the sign-in prompt, so a failure message would be one too many.
        // The typed text stays in place, as it does after any failure.
        if (code === askErrorCodes.signInRequired) return;
        getLogger('UI').error('the question was not queued', detail);
        setOutcome('failed');
      },
    );
  };
  // The platform refuses it only after it was queued.
  const isRefused = outcome === 'sent' && refused.some(({ payload }) => payload.message === lastSent);
  return (
    <div className="bloc-content">
      <LeaveGuard when={!isBlank} />
      <h4 id={titleId} aria-level={3}>
        <DynLabel i18n={texts.title} textKey="sendsessionmessage.title" />
      </h4>
      <textarea
        aria-labelledby={titleId}
        value={message}
        onChange={({ target }) => {
          // Typing a new question takes away the message about the previous one. A failure message
          // stays until the next attempt, which resets the outcome in `send`.
          setMessage(target.value);
          if (outcome === 'sent') setOutcome(undefined);
        }}
      />
      <div className="actions">
        <AsyncButton disabled={isBlank} onClick={send}>
          <DynLabel i18n={texts.buttonTitle} textKey="sendsessionmessage.button.title" />
        </AsyncButton>
      </div>
      <div role="status">
        {outcome && !isRefused && (
          <DynLabel
            component="p"
            className={classNames('info', outcome)}
            i18n={outcome === 'sent' ? texts.messageSent : texts.errorOccured}
            textKey={
              outcome === 'sent' ? 'sendsessionmessage.messagesent' : 'sendsessionmessage.erroroccured'
            }
          />
        )}
      </div>
      <RefusedTexts
        messages={refused}
        textOf={({ payload }) => payload.message}
        onTakeBack={({ payload }) => setMessage((typed) => withTextBack(payload.message, typed))}
      />
    </div>
  );
}

/** A form to ask a question about the page's session. The question is queued, so it works offline. */
export function BlocSendSessionMessage(props: BlocContentProps<QuestionProperties>) {
  // Renders nothing on a page without an entity id or when the sign-in rules aren't met. The `key`
  // makes a fresh form for another session, so text and outcome don't move along with the user.
  const properties = props.template.properties ?? {};
  const sessionId = props.page.context.entityid;
  if (!sessionId || !passesSignInRules(props.user.currentUser, properties)) return null;
  return (
    <DynamicBloc {...props}>
      <BlocTitle {...props} className="bloc-header" />
      <QuestionForm key={sessionId} sessionId={sessionId} texts={properties} />
    </DynamicBloc>
  );
}
