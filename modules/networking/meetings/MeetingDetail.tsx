/*
 * Shows a meeting in a modal, with its time, place, title and participants, and offers inviting,
 * evaluating and cancelling. The main component looks up the stored meeting and the user's own
 * participation in it, then hands them to small components for the header, the exhibitor choice
 * and each participant. Cancelling closes the modal on success and shows an error in the footer
 * otherwise. Inviting opens a second modal and, once that returns a thread, closes this one and
 * moves on to the discussion. The exhibitor choice saves by itself, with its own busy state.
 */
import '#app/data/queue/texts/register.ts';
import './meetingModals.css';
import './MeetingDetail.css';
import { useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getMoment } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { saveFailureTextKey } from '#app/components/overlays/failures.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { useFailureText } from '#app/components/overlays/useFailureText.ts';
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { useOneAtATime } from '#app/helpers/async/useOneAtATime.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import { useAppDispatch, useAppSelector, useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { PageDataContext } from '#app/types/pages.ts';
import type { Meeting, MeetingPerson } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { roomOf } from '#modules/agenda/shared/schedule.ts';
import { contactRequestActions } from '../shared/contactRequestActions.ts';
import { ContactCard } from '../shared/contacts/card/ContactCard.tsx';
import { ExhibitorAccountSelect } from '../shared/ExhibitorAccountSelect.tsx';
import { jobTitles } from '../shared/networkingHelpers.ts';
import { slotStart, slotTimes } from '../shared/timeslots.ts';
import { MeetingInvite } from './MeetingInvite.tsx';
import { cancelParticipation, participationOf, setExhibitorAccount } from './participation.ts';
import { showMeetingFeedback } from './showMeetingFeedback.ts';

export interface MeetingDetailProps extends DismissProps {
  meeting: Meeting;
  datacontext?: PageDataContext | undefined;
}

const logger = getLogger('UI');

/** When, where and with whom; the user can invite someone, evaluate the meeting or leave it. */
export function MeetingDetail({ datacontext, onCompleted, ...props }: MeetingDetailProps) {
  const dispatch = useAppDispatch();
  const texts = useI18nResource();
  const { translate } = texts;
  // The whole user, so that a sync which changes the meeting in place renders it again.
  const user = useAppSelector((state) => state.user.currentUser);
  // The prop is what the meeting was when the modal opened. The stored record replaces it as soon
  // as it is found; without a user or a stored record, the prop is still shown.
  const meeting = user?.data.meetings.findOne({ id: props.meeting.id }) ?? props.meeting;
  // Without a participation of their own, the user gets no exhibitor choice below.
  const me = participationOf(meeting, user?.detail.id);
  const [failureTextKey, setFailure] = useFailureText();
  // Cancelling goes through run, and isSending disables both footer buttons meanwhile, so that no
  // evaluation is started during a cancellation.
  const { isBusy: isSending, run } = useOneAtATime();

  async function cancel() {
    // Removes the message of an earlier attempt, which would otherwise stay visible while the new
    // one is under way.
    setFailure(undefined);
    try {
      await dispatch(cancelParticipation(meeting.id));
      // Reached only when the cancellation succeeded. After an error the modal stays open, so that
      // the user sees the message and can try again.
      onCompleted();
    } catch (error) {
      logger.error('cancel meeting error', error);
      // A refusal gets its own text, since trying again with a better connection would not help.
      // Any other error, whatever its cause, gets the text about the connection.
      setFailure(isRefusal(error) ? 'refused.meeting.cancel' : 'meeting.cancelrequireconnexion');
    }
  }

  async function invite() {
    const title = translate('meetingrequest.invite.title');
    // Waits until the invitation modal is finished. It yields the thread into which the invitation
    // was sent, or nothing if the user left without sending; the detail then stays open.
    const thread = await dispatch(messageActions.showModal(MeetingInvite, title, { meeting }));
    if (!thread) return;
    // This modal is completed before the discussion is opened.
    onCompleted();
    dispatch(contactRequestActions.showDiscussion(thread));
  }

  return (
    <ModalWithFooter className="meetingdetail meetingmodal">
      <ModalContent>
        <WhenAndWhere meeting={meeting} />
        {me && <OnBehalfOf meetingId={meeting.id} me={me} />}
        <section>
          <h4>{translate('meetingtitle')}</h4>
          <p className="meetingtitle">{meeting.title}</p>
        </section>
        <section className="participants">
          <h4>{translate('meetingparticipants')}</h4>
          {meeting.meetingPersons?.map((participant) => (
            <Participant key={participant.id} participant={participant} />
          ))}
          <button type="button" className="lightbtn" onClick={invite}>
            <i className="velmar-add" aria-hidden="true" />
            {translate('actions.invite')}
          </button>
        </section>
      </ModalContent>
      <ModalFooter>
        {failureTextKey && (
          <div className="meeting-error" role="alert">
            {translate(failureTextKey)}
          </div>
        )}
        {isSending && <Loader />}
        <button
          type="button"
          className="lightbtn"
          disabled={isSending}
          onClick={() => dispatch(showMeetingFeedback(texts, meeting, datacontext))}
        >
          <i className="velmar-star" aria-hidden="true" />
          {translate('meeting.evaluate')}
        </button>
        <button type="button" className="lightbtn" disabled={isSending} onClick={() => run(cancel)}>
          {translate('meetingcancel')}
        </button>
      </ModalFooter>
    </ModalWithFooter>
  );
}

function WhenAndWhere({ meeting }: { meeting: Meeting }) {
  const { translate, i18n } = useI18nResource();
  const timeZone = useEventTimeZone();
  // Only the first time slot is shown, even if the meeting has several.
  const slot = meeting.timeslots?.[0];
  // Both dates come from the same source, the slot or else the meeting, so a slot's start is not
  // combined with the meeting's end. Without a start date the whole date line is left out.
  const { startDate, endDate } = slot ?? meeting;
  return (
    <div className="meetingheader bloc-lightbg">
      {startDate && (
        <div className="date bloc-accent">
          {getMoment(i18n, slotStart({ startDate }, timeZone)).format('LL')} |{' '}
          {slotTimes(i18n, { startDate, endDate }, timeZone)}
        </div>
      )}
      <h4>{translate('meeting')}</h4>
      <div className="place">{roomOf(slot) || meeting.location}</div>
    </div>
  );
}

function OnBehalfOf({ meetingId, me }: { meetingId: string; me: MeetingPerson }) {
  const dispatch = useAppDispatch();
  // Taken from the participation on mounting; after that, only a successful save changes it. An
  // undefined account becomes null, which is also what the select may report.
  const [accountId, setAccountId] = useState(me.exhibitorAccountId ?? null);
  const { isBusy, run } = useOneAtATime();
  const { translate } = useI18nResource();
  const change = (id: string | null) =>
    run(async () => {
      try {
        await dispatch(setExhibitorAccount(meetingId, me.id, id));
        // Set after the save and not before, so that a failed save leaves the previous account
        // selected and needs no rollback.
        setAccountId(id);
      } catch (error) {
        logger.error('update meeting exhibitor account error', error);
        renderToast(translate(saveFailureTextKey(error)), 'error');
      }
    });
  return <ExhibitorAccountSelect value={accountId} isSaving={isBusy} onChange={change} />;
}

function Participant({ participant: { person, status } }: { participant: MeetingPerson }) {
  // The empty dependency list is enough, because jobTitles uses nothing from this component.
  const titles = useEventData(jobTitles, []);
  // People who declined or cancelled stay in the list, marked with a class and a text. For any
  // other status the card is plain.
  const hasLeft = status === 'Declined' || status === 'Canceled';
  return (
    <ContactCard data={person} jobTitles={titles} className={classNames('notResize', hasLeft && 'canceled')}>
      {hasLeft && <AppTextLabel component="div" className="meeting-error" i18n="meeting.user.canceled" />}
    </ContactCard>
  );
}
