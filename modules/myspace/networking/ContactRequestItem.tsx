/*
 * Draws one contact request as a card showing the other person, whichever side sent it. A click on
 * that person dispatches the action that shows them, while the two answers go through the queued
 * actions. Date, text and buttons depend on the request still being "Requested", so an answered
 * one is reduced to the person.
 */
import type { CSSProperties } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { contactRequestActions as queuedActions } from '#app/data/queue/actions/contactRequestActionsQueue.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { useAppDispatch, useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { ContactRequest } from '#app/types/records.ts';
import { contactRequestActions } from '#modules/networking/shared/contactRequestActions.ts';
import { clickableProps } from '#modules/networking/shared/contacts/clickableProps.ts';
import { PersonLine } from './PersonLine.tsx';

interface ContactRequestItemProps {
  request: ContactRequest;
  /**
   * Decides whose details are shown, and whether the request can be answered: a sent one has no
   * buttons.
   */
  isReceived: boolean;
  style?: CSSProperties;
}

export function ContactRequestItem({ request, isReceived, style }: ContactRequestItemProps) {
  const dispatch = useAppDispatch();
  const timeZone = useEventTimeZone();
  // The user is one of the two parties, so the card takes the opposite one: the sender of a
  // received request, the target of a sent one.
  const person = isReceived ? request.person : request.targetPerson;
  // A request without that person's details renders nothing, though it still counts in the list
  // that contains it.
  if (!person) return null;
  // A pending request that is marked `$transient` shows the "sending" text in place of its date.
  const isPending = request.status === 'Requested';
  // Accepting and declining identify the request by its sender. The buttons exist only on received
  // requests, where `person` is the sender, so its id can stand in for a missing `personId`.
  const senderId = request.personId ?? person.id;
  return (
    <div className="card contactrequest-item bloctheme-whitebloc bloctheme" style={style}>
      <PersonLine
        person={person}
        className="request-info clickable"
        {...clickableProps(() => dispatch(contactRequestActions.showUser(person.id, true)))}
      >
        {isPending && (
          <div className="date bloc-lighttext">
            {request.$transient ? (
              <AppTextLabel i18n="networking.contactrequest.sending" />
            ) : (
              <DisplayDate date={eventInstant(request.creationDate ?? '', timeZone)} format="calendar" />
            )}
          </div>
        )}
      </PersonLine>
      {isPending && request.text && <p className="text">{request.text}</p>}
      {isPending && isReceived && (
        <div className="actions">
          <AsyncButton onClick={() => dispatch(queuedActions.acceptContactRequest(senderId))}>
            <AppTextLabel i18n="actions.accept" />
          </AsyncButton>
          <AsyncButton
            className="lightbtn"
            onClick={() => dispatch(queuedActions.declineContactRequest(senderId))}
          >
            <AppTextLabel i18n="actions.deny" />
          </AsyncButton>
        </div>
      )}
    </div>
  );
}
