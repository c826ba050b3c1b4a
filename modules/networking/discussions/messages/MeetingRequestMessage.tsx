/*
 * Lists the time slots proposed in a meeting request. The sender sees them as plain lines, while
 * the recipient gets ReceivedRequest, which has two forms: with a status it marks the agreed slot,
 * without one it lets the user choose. The chosen slot is bound into the accept function given to
 * AnswerButtons, which adds the exhibitor account and runs the answer.
 */
import '../../shared/slotChoice.css';
import { useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { discussionThreadActions } from '#app/data/queue/actions/discussionThreadActions.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { acceptRequest } from '../../shared/acceptRequest.ts';
import type { MeetingRequestPayload, MeetingTimeslot, TimeSpan } from '../../shared/extendedFields.ts';
import { slotKey, slotText } from '../../shared/timeslots.ts';
import { answerTexts } from '../../shared/tradsMessage.ts';
import { AnswerButtons, type MessageContext } from './AnswerButtons.tsx';

type RequestProps = MessageContext & { payload: MeetingRequestPayload };

/**
 * Keys must differ within a request: they identify the rendered slots, and the user's choice is
 * looked up by key, where the first match wins.
 */
const keyOf = (slot: MeetingTimeslot) => slot.key ?? slotKey(slot);

/** The proposed slots of a request, of which its recipient accepts one. */
export function MeetingRequestMessage(props: RequestProps) {
  const { translate, i18n } = useI18nResource();
  const timeZone = useEventTimeZone();
  const { capacity, timeslots } = props.payload;
  return (
    <div className="meetingrequestmessage message-meeting">
      <div className="intro">
        <i className="velmar-calendar" aria-hidden="true" />
        {props.isOwn
          ? translate('discussionthreads.msg.meeting', { capacity })
          : translate('discussionthreads.msg.meetingrequest')}
      </div>
      {props.isOwn ? (
        timeslots.map((slot) => (
          <div key={keyOf(slot)} className="when">
            {slotText(i18n, slot, timeZone)}
          </div>
        ))
      ) : (
        <ReceivedRequest {...props} />
      )}
    </div>
  );
}

function ReceivedRequest({ threadId, id, options, payload }: RequestProps) {
  const { i18n } = useI18nResource();
  const timeZone = useEventTimeZone();
  const { timeslots, status, selection, requestedMeetingId, location, meetingKind } = payload;
  // Holds the key and not the slot, because the payload is parsed during the message's render and
  // its slot objects may be new each time.
  const [chosenKey, setChosenKey] = useState<string>();
  // A single slot counts as chosen without a click. With two or more, chosen stays undefined until
  // one is clicked, which keeps the accept button disabled.
  const chosen = timeslots.length === 1 ? timeslots[0] : timeslots.find((slot) => keyOf(slot) === chosenKey);

  // Used for both forms: as plain text once answered, and inside a button while the choice is
  // open.
  const bubble = (slot: MeetingTimeslot, isSelected: boolean) => (
    <span
      key={keyOf(slot)}
      className={`timeslot ${isSelected ? 'selected bloc-darkaccentbg' : 'bloc-lightborder'}`}
    >
      {slotText(i18n, slot, timeZone)}
      {isSelected && <i className="velmar-check" aria-hidden="true" />}
    </span>
  );
  // Makes a text from both ends of a span, so that the selection is matched to a slot by its
  // times. It is a separate object, and comparing by identity would not find it.
  const instantsOf = ({ startDate, endDate }: TimeSpan) =>
    `${eventInstant(startDate, timeZone)}-${eventInstant(endDate, timeZone)}`;
  // Any status ends the choice. If there is no selection, as the check allows, the slots are shown
  // with none marked.
  if (status)
    return timeslots.map((slot) => bubble(slot, !!selection && instantsOf(slot) === instantsOf(selection)));

  // Takes its arguments in two steps: the slot is fixed while rendering, the account follows when
  // the button is clicked.
  const accept = (slot: MeetingTimeslot) => (exhibitorAccountId: string | null) =>
    acceptRequest(discussionThreadActions.acceptMeetingRequest, {
      threadId,
      messageId: id,
      requestedMeetingId,
      slot,
      location,
      meetingKind,
      exhibitorAccountId,
    });
  // Comparing slot with chosen by identity works here, as both come from the same timeslots array
  // in this render.
  return (
    <>
      {timeslots.map((slot) => (
        <button
          key={keyOf(slot)}
          type="button"
          className="timeslotchoice plainbtn"
          aria-pressed={slot === chosen}
          onClick={() => setChosenKey(keyOf(slot))}
        >
          {bubble(slot, slot === chosen)}
        </button>
      ))}
      <AnswerButtons
        hasExhibitorPicker={options.hasExhibitorPicker}
        accept={chosen && accept(chosen)}
        decline={() =>
          discussionThreadActions.declineMeetingRequest(
            threadId,
            id,
            requestedMeetingId,
            answerTexts.declineRequest,
          )
        }
      />
    </>
  );
}
