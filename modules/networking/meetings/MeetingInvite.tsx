/*
 * Sends a meeting invitation as a message in the discussion with a chosen contact. Picking a
 * contact opens another modal, and its result sets off the search for a thread with that person.
 * Only with a thread and a message that is not blank can the user send; without a thread an error
 * text appears under the contact. The meeting itself travels in the message's extended fields. On
 * success the modal completes with the thread, so that its opener can show the discussion.
 */
import './meetingModals.css';
import './texts/register.ts';
import { useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { Field } from '#app/components/controls/Field.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { discussionThreadActions } from '#app/data/queue/actions/discussionThreadActions.ts';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { personIdOf } from '#app/helpers/records/participants.ts';
import { useAppDispatch, useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { DiscussionThread, Meeting, Person } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { ContactCard } from '../shared/contacts/card/ContactCard.tsx';
import { writeExtendedFields } from '../shared/extendedFields.ts';
import { findThreadWith } from '../shared/threads.ts';
import { reportNotSaved } from './failures.ts';
import { PickContact } from './PickContact.tsx';

export interface MeetingInviteProps extends DismissProps<DiscussionThread> {
  meeting: Meeting;
}

/** Invites a contact to a meeting. Completes with the thread into which the invitation went. */
export function MeetingInvite({ meeting, onCompleted }: MeetingInviteProps) {
  const dispatch = useAppDispatch();
  const texts = useI18nResource();
  const { translate } = texts;
  const timeZone = useEventTimeZone();
  const [contact, setContact] = useState<Person>();
  // Starts as the meeting's title. The leave guard compares with the same value, so an untouched
  // message does not count as a change.
  const [message, setMessage] = useState(meeting.title ?? '');
  // Undefined before a contact is picked, and without a result when the contact has no thread;
  // both keep the send button disabled. Picking someone else runs the search again.
  const thread = useUserData(
    (data) => contact && findThreadWith(data, contact.id, timeZone),
    [contact, timeZone],
  );

  async function pick() {
    // Only those who accepted are kept out of the picker. With one accepted and one declined
    // participant, exclude holds one id, and the one who declined can be invited again.
    const exclude = (meeting.meetingPersons ?? [])
      .filter(({ status }) => status === 'Accepted')
      .map((participant) => ({ id: personIdOf(participant) }));
    const picked = await dispatch(
      messageActions.showModal(PickContact, translate('contactpicker.title'), { exclude }),
    );
    // Leaving the picker without a choice keeps the contact picked before.
    if (picked) setContact(picked);
  }

  // Takes the thread as an argument, since the button has already checked that there is one.
  async function send(to: DiscussionThread) {
    const fields = writeExtendedFields({ type: 'meetinginvite', payload: { meeting } });
    try {
      await dispatch(discussionThreadActions.sendMessage(to.id, message, fields));
      // Runs only after the message was dispatched without an error. Otherwise the modal stays
      // open with the contact and the text as they were.
      onCompleted(to);
    } catch (error) {
      reportNotSaved(texts, 'send meeting invitation error', error);
    }
  }

  return (
    <ModalWithFooter className="contactpicker meetingmodal">
      <LeaveGuard when={Boolean(contact) || message !== (meeting.title ?? '')} />
      <ModalContent>
        <section className="invitedcontact">
          <h4>{translate('meetingrequest.invite.contact')}</h4>
          {contact ? (
            <ContactCard data={contact} onContactClicked={pick} />
          ) : (
            <button type="button" className="lightbtn" onClick={pick}>
              <i className="velmar-add" aria-hidden="true" />
              {translate('actions.add')}
            </button>
          )}
          {contact && !thread && (
            <div className="meeting-error" role="alert">
              {translate('meetingrequest.invite.nothread')}
            </div>
          )}
        </section>
        <Field label={translate('meetingrequest.invite.message')}>
          {(control) => (
            <textarea {...control} value={message} onChange={({ target }) => setMessage(target.value)} />
          )}
        </Field>
      </ModalContent>
      <ModalFooter>
        <AsyncButton disabled={!thread || !message.trim()} onClick={() => thread && send(thread)}>
          {translate('actions.validate')}
        </AsyncButton>
      </ModalFooter>
    </ModalWithFooter>
  );
}

// A property of the function itself, not a prop; the component does not read it.
MeetingInvite.className = 'appmodalmeetinginvite';
