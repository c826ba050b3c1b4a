/*
 * Lets the user write a message to another attendee and queues it as a contact request. If earlier
 * requests to the same person were refused, the last one's message is the starting text and a mark
 * is shown. Sending queues the new request, discards the refused ones, completes with true and
 * then closes the modal, in that order.
 */
import './AddContactRequest.css';
import { useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { actions as messageActions } from '#app/core/messages/userMessages.ts';
import { contactRequestActions as queuedActions } from '#app/data/queue/actions/contactRequestActionsQueue.ts';
import { RefusedMark } from '#app/data/queue/RefusedTexts.tsx';
import { discardRefused, useRefused } from '#app/data/queue/refusedActions.ts';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { fullName } from '#app/helpers/records/personName.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { Person } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';

/**
 * Counted on the message as typed, spaces included, which is why a blank message is checked
 * separately.
 */
const minMessageLength = 5;

/**
 * The only value it completes with is true, so a caller can tell a sent request from a dismissed
 * modal.
 */
interface AddContactRequestProps extends DismissProps<true> {
  targetPerson: Person;
}

export function AddContactRequest({ targetPerson, onCompleted }: AddContactRequestProps) {
  const dispatch = useAppDispatch();
  const { translate } = useI18nResource();
  // The refused actions cover all recipients, so they are narrowed to this person. Sending must
  // not discard a request to someone else.
  const refused = useRefused('addcontactrequest').filter(
    ({ payload }) => payload.targetPersonId === targetPerson.id,
  );
  // State without a setter, which fixes the text from the first render. It stays the same when
  // `send` discards the refused requests, so the leave guard keeps comparing with the text the
  // user started from.
  const [kept] = useState(refused.at(-1)?.payload.message ?? '');
  const [message, setMessage] = useState(kept);
  const isBlank = message.trim() === '';
  async function send() {
    // Awaited before the discard: if queuing fails, the refused requests and their text are still
    // there, and the modal stays open.
    await dispatch(queuedActions.addContactRequest(targetPerson, message));
    await discardRefused(refused);
    // First, because a hidden modal completes without a value.
    onCompleted(true);
    dispatch(messageActions.hideMessage());
    dispatch(messageActions.hideModal());
  }
  return (
    <ModalWithFooter className="addcontactrequest">
      <LeaveGuard when={!isBlank && message !== kept} />
      <ModalContent>
        <header className="targetuser bloc-header">
          <PersonBubble person={targetPerson} />
          <div>
            <h4>{fullName(targetPerson)}</h4>
            <AppTextLabel i18n="contactrequest.teaser" component="p" className="remark bloc-lighttext" />
          </div>
        </header>
        {refused.length > 0 && <RefusedMark />}
        <textarea
          rows={5}
          aria-label={translate('contactrequest.teaser')}
          placeholder={translate('contactrequest.message.placeholder')}
          value={message}
          onChange={(event) => setMessage(event.target.value)}
        />
      </ModalContent>
      <ModalFooter>
        <AsyncButton disabled={isBlank || message.length < minMessageLength} onClick={send}>
          <AppTextLabel i18n="actions.send" />
        </AsyncButton>
      </ModalFooter>
    </ModalWithFooter>
  );
}
