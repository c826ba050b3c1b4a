/*
 * Holds the whole meeting request in one draft, which the parts of the form change through partial
 * updates. Depending on the chosen kind, the slots come from `TimeslotPicker`, fed by the rooms
 * the server offers, or from `CustomLocationTimeslots`. Room slots already chosen are checked
 * again whenever an offer arrives. Validation is derived from the draft on each render but shown
 * only after a first attempt to send; a complete draft goes through the optional `send` and then
 * to `onCompleted`.
 */
import '../meetingModals.css';
import './MeetingRequest.css';
import '../texts/register.ts';
import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { Field } from '#app/components/controls/Field.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { reportSaveFailure } from '#app/components/overlays/failures.ts';
import { Rating } from '#app/forms/inputs/Rating.tsx';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { RecordStub } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { eventDays } from '#modules/agenda/shared/schedule.ts';
import { ExhibitorAccountSelect, useExhibitorAccounts } from '../../shared/ExhibitorAccountSelect.tsx';
import { CustomLocationTimeslots } from './CustomLocationTimeslots.tsx';
import { MeetingPartner } from './MeetingPartner.tsx';
import { MeetingRequestLocationType } from './MeetingRequestLocationType.tsx';
import { MeetingRoomTimeslots } from './MeetingRoomTimeslots.tsx';
import type { MeetingPrefill, MeetingRequestResult, RequestDraft } from './requestTypes.ts';
import { TimeslotPicker } from './TimeslotPicker.tsx';
import { useRoomSlots } from './useRoomSlots.ts';

export interface MeetingRequestProps extends DismissProps<MeetingRequestResult> {
  discussionThread: RecordStub | null;
  /** The exhibitor to meet, where there is no discussion. */
  exhibitorId?: string | undefined;
  /** Offers the event's meeting rooms beside a place of the user's choice. */
  useMeetingRoom: boolean;
  /**
   * Read on the first render only, to fill the draft. Its meeting kind is ignored when rooms are
   * offered, because the user then has to choose.
   */
  meetingData?: MeetingPrefill | null;
  /** Sends the request before the form closes. If it rejects, the form stays open. */
  send?: ((request: MeetingRequestResult) => Promise<unknown>) | null | undefined;
}

const minParticipants = 2;
const maxParticipants = 6;

/**
 * Gives a translation key for each missing part and undefined for the rest. A message of blanks
 * counts as missing.
 */
const problemsOf = ({ timeslots, message }: RequestDraft) => ({
  timeslots: timeslots.length === 0 ? 'meetingrequest.timeslotrequired' : undefined,
  message: message.trim() ? undefined : 'meetingrequest.messagerequired',
});

/** The form that proposes a meeting at one or more times. */
export function MeetingRequest(props: MeetingRequestProps) {
  const { discussionThread, useMeetingRoom: hasRooms, meetingData, onCompleted } = props;
  const texts = useI18nResource();
  const { translate } = texts;
  const event = useAppSelector((state) => state.event.detail);
  const sessions = useAppSelector((state) => state.event.data?.sessions.data);
  const [account] = useExhibitorAccounts();
  // A null kind means that rooms are offered and no choice has been made yet; neither slot section
  // is shown then. Without rooms the kind is set from the start, "Free" by default.
  const [draft, setDraft] = useState<RequestDraft>({
    exhibitorAccountId: account?.id ?? null,
    meetingKind: hasRooms ? null : (meetingData?.meetingKind ?? 'Free'),
    message: meetingData?.message ?? '',
    location: meetingData?.location ?? '',
    capacity: meetingData?.capacity ?? minParticipants,
    timeslots: [],
  });
  // A snapshot of the first draft. `LeaveGuard` compares against it, so undoing a change by hand
  // also lifts the guard.
  const [initial] = useState(draft);
  // Merges into the current state rather than the rendered draft, so two changes made before the
  // next render both survive.
  const change = (changes: Partial<RequestDraft>) => setDraft((current) => ({ ...current, ...changes }));
  // Stays true after a failed attempt, so that each message disappears as soon as its part is
  // filled.
  const [showsProblems, setShowsProblems] = useState(false);
  const problems = problemsOf(draft);
  const missing = Object.values(problems).filter((problem) => problem !== undefined);
  const errorOf = (problem: string | undefined) =>
    showsProblems && problem ? translate(problem) : undefined;

  const booksRoom = hasRooms && draft.meetingKind === 'Timeslot';
  // Called on every render, as a hook must be; `booksRoom` tells it whether room slots are needed.
  const roomSlots = useRoomSlots(discussionThread?.id, draft.capacity, booksRoom);
  // Until the new offer is here, the chosen slots may no longer be available, so sending has to
  // wait. With nothing chosen the button stays enabled and can report the missing slot.
  const isCheckingSlots = roomSlots.status === 'loading' && draft.timeslots.length > 0;
  // Updates the state during the render, so React renders again before showing the outdated slots.
  // The comparison ends the cycle: on the second pass the offered slots equal the draft and
  // nothing is set.
  if (roomSlots.status === 'success') {
    // Another number of participants may need other rooms. Two rooms may be free at the same time.
    const offered = draft.timeslots.flatMap((chosen) => {
      // Say 9:00 in room A was chosen. If A is still offered, it is kept; if only B is free under
      // the same key, B replaces it; if no room matches, the empty array makes `flatMap` drop the
      // slot.
      const rooms = roomSlots.value.filter(({ key }) => key === chosen.key);
      return rooms.find((room) => isSameValue(room, chosen)) ?? rooms.slice(0, 1);
    });
    if (!isSameValue(offered, draft.timeslots)) change({ timeslots: offered });
  }

  // The form is hidden while picking, not unmounted, so its fields keep their state and the ref to
  // the button stays valid.
  const [isPicking, setPicking] = useState(false);
  const pickButton = useRef<HTMLButtonElement>(null);
  // Without an argument the draft keeps its slots, which is how cancelling discards the choice
  // made in the picker.
  function closePicker(timeslots = draft.timeslots) {
    change({ timeslots });
    // A hidden element cannot take focus. The form must therefore be visible again in the DOM
    // before the next line runs, which an ordinary batched update would not ensure.
    flushSync(() => setPicking(false));
    pickButton.current?.focus();
  }

  async function send() {
    if (missing.length > 0) return setShowsProblems(true);
    const request = { ...draft, meetingKind: draft.meetingKind ?? 'Free' };
    // Without `send` the whole chain is skipped and the form completes at once. After a rejection
    // the form stays open only if the handler from `reportSaveFailure` throws again; one that
    // returned normally would let `onCompleted` run.
    await props.send?.(request).catch(reportSaveFailure(texts, 'refused.meeting.request'));
    onCompleted(request);
  }

  return (
    <ModalWithFooter className="meetingrequest meetingmodal">
      <LeaveGuard when={JSON.stringify(draft) !== JSON.stringify(initial)} />
      <div hidden={isPicking}>
        <ModalContent>
          <MeetingPartner threadId={discussionThread?.id} exhibitorId={props.exhibitorId} />
          <Field label={translate('meetingrequest.participantsnumber')}>
            {(control) => (
              <Rating
                {...control}
                min={minParticipants}
                max={maxParticipants}
                value={draft.capacity}
                itemClassName="velmar-human"
                selectedItemClassName="bloc-accent"
                onChange={(capacity) => change({ capacity })}
              />
            )}
          </Field>
          <Field label={translate('meetingrequest.message')} error={errorOf(problems.message)}>
            {(control) => (
              <textarea
                {...control}
                value={draft.message}
                onChange={({ target }) => change({ message: target.value })}
              />
            )}
          </Field>
          <ExhibitorAccountSelect
            value={draft.exhibitorAccountId}
            onChange={(exhibitorAccountId) => change({ exhibitorAccountId })}
          />
          {hasRooms && <MeetingRequestLocationType draft={draft} onChange={change} />}
          {booksRoom && (
            <MeetingRoomTimeslots
              ref={pickButton}
              slots={draft.timeslots}
              error={errorOf(problems.timeslots)}
              onPick={() => setPicking(true)}
            />
          )}
          {(!hasRooms || draft.meetingKind === 'Free') && (
            <CustomLocationTimeslots draft={draft} error={errorOf(problems.timeslots)} onChange={change} />
          )}
        </ModalContent>
        <ModalFooter>
          {/* The fields announce them. */}
          {showsProblems && missing.length > 0 && (
            <div className="validations meeting-error">
              {missing.map((problem) => (
                <AppTextLabel key={problem} component="div" i18n={problem} />
              ))}
            </div>
          )}
          <AsyncButton disabled={isCheckingSlots} onClick={send}>
            {translate('actions.validate')}
          </AsyncButton>
        </ModalFooter>
      </div>
      {isPicking && (
        <TimeslotPicker
          slots={roomSlots}
          days={eventDays(event, sessions)}
          selectedTimeslots={draft.timeslots}
          onHide={() => closePicker()}
          onChange={closePicker}
        />
      )}
    </ModalWithFooter>
  );
}

MeetingRequest.className = 'appmodalmeetingrequest';
