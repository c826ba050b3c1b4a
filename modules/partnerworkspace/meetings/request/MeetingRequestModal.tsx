/*
 * Holds the form for three tasks, told apart by `meeting` and by who asked for it. Without a
 * meeting, `send` creates a request; with one, `update` accepts it or edits its team. Before an
 * update is posted the latest record is read, and a decision made by somebody else throws
 * `DecidedOtherwise`, which replaces the form by `Decision`. The edited `request` is compared with
 * `initialRequest`, both to guard against leaving and to merge the user's team changes into the
 * latest team.
 */
import './MeetingRequestModal.css';
import { useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { Field } from '#app/components/controls/Field.tsx';
import { Loader } from '#app/components/controls/Loader.tsx';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { reportSaveFailure } from '#app/components/overlays/failures.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { useIsOpen } from '#app/components/overlays/useIsOpen.ts';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { createOnce } from '#app/helpers/async/createOnce.ts';
import { saveOver } from '#app/helpers/async/saveOver.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { mergeChanges } from '#app/helpers/records/mergeChanges.ts';
import { isPerson } from '#app/helpers/records/participants.ts';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { Meeting, Person } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { DismissProps } from '#app/types/state.ts';
import type { PersonProvider } from '#modules/networking/shared/businessMeetings.ts';
import { AttendeeAnswer } from '../AttendeeAnswer.tsx';
import { decisionText, findMeeting, isDecidedOtherwise } from '../latestMeeting.ts';
import { awaitsExhibitor } from '../participants.ts';
import { BusinessMeetingsPartnerPersonsPicker } from './BusinessMeetingsPartnerPersonsPicker.tsx';
import { Decision } from './Decision.tsx';
import { Proposal } from './Proposal.tsx';
import {
  type BusinessMeetingRequest,
  canSend,
  initialMembers,
  memberIds,
  proposalOf,
  updateOf,
  withMembers,
} from './requestRules.ts';

/**
 * `onCompleted(true)` tells that something was saved; closing or cancelling calls it without a
 * value.
 */
interface MeetingRequestModalProps extends DismissProps<true> {
  managers: RequestManagers;
  /** The exhibitor's id. */
  partnerId: string;
  /** The user's account with the exhibitor. */
  ownAccountId: string;
  personId: string;
  personProvider: PersonProvider;
  /** The meeting to accept or edit. Without it, a new one is requested. */
  meeting: Meeting | undefined;
  /**
   * Called after every attempt to send, whether it succeeded or not.
   */
  hasChanged: (() => void) | undefined;
  /**
   * Only read for a new request, as an existing meeting brings its own title.
   */
  titleProvider: (() => string) | undefined;
}

/**
 * In display order. Each entry becomes one picker, and both edit the same list of members.
 */
const memberGroups = [
  { isOptional: false, textKey: 'businessmeetings.request.exhibitoraccounts.mandatory' },
  { isOptional: true, textKey: 'businessmeetings.request.exhibitoraccounts.optional' },
];

async function loadAccounts(managers: RequestManagers, exhibitorId: string) {
  const query = { selects: { $all: true, person: { $all: true } } };
  return (await partnerFrontApi.getExhibitorAccountForBusinessMeeting(managers, exhibitorId, '', query)).data;
}

/** The pending meeting that an earlier attempt to send the request has created. */
async function findRequested(
  managers: RequestManagers,
  exhibitorId: string,
  { title, personId }: BusinessMeetingRequest,
): Promise<Meeting | undefined> {
  // The participants have to be selected explicitly, since the match below reads them.
  const { data } = await partnerFrontApi.getExhibitorBusinessMeetings(managers, exhibitorId, {
    selects: { $all: true, meetingPersons: { $all: true } },
  });
  // All three have to agree: still pending, the same title and the same attendee. A title edited
  // between two attempts therefore doesn't match the earlier meeting.
  return data.find(
    (meeting) =>
      meeting.status === 'Requested' &&
      meeting.title === title &&
      meeting.meetingPersons?.some((participant) => isPerson(participant, personId)),
  );
}

/** Stops the update of a meeting about which somebody else has decided. */
class DecidedOtherwise extends Error {
  /**
   * The latest record travels with the error, so that the form can show the decision without
   * another request.
   */
  readonly meeting: Meeting;
  constructor(meeting: Meeting) {
    super(`the meeting ${meeting.id} is ${meeting.status} already`);
    this.meeting = meeting;
  }
}

/** Asks an attendee for a meeting, accepts an attendee's request, or changes a meeting's team members. */
export function MeetingRequestModal(props: MeetingRequestModalProps) {
  const { managers, partnerId, personId, personProvider, meeting, hasChanged, onCompleted } = props;
  const texts = useI18nResource();
  const { translate } = texts;
  const timeZone = useEventTimeZone();
  const person = useAsync(() => personProvider(personId), [personProvider, personId]);
  const accounts = useAsync(() => loadAccounts(managers, partnerId), [managers, partnerId]);
  // Computed once and never replaced, even if the props change: it is the base from which the
  // user's changes are told.
  const [initialRequest] = useState<BusinessMeetingRequest>(() => ({
    title: (meeting ? meeting.title : props.titleProvider?.()) ?? '',
    personId,
    exhibitorAccounts: initialMembers(meeting, personId, props.ownAccountId),
  }));
  // Starts as the very same object, so identity is enough to see whether anything was edited.
  const [request, setRequest] = useState(initialRequest);
  const proposal = proposalOf(meeting);
  // A single proposed slot is chosen in advance. With two or more the user has to pick, and
  // without a proposal there is none.
  const [slot, setSlot] = useState(proposal?.timeslots.length === 1 ? proposal.timeslots[0] : undefined);
  // React calls `createOnce` on the first render only. The result has to outlive later renders,
  // because a second attempt must know about the first.
  const [create] = useState(createOnce);
  const [isSending, setSending] = useState(false);
  // Once set, it replaces the form for good.
  const [decided, setDecided] = useState<Meeting>();
  const isOpen = useIsOpen();
  // Makes a new object each time, so text typed and then undone still counts as a change.
  const change = (changes: Partial<BusinessMeetingRequest>) => setRequest({ ...request, ...changes });

  function update(shown: Meeting) {
    // Judged by the meeting the user saw, not by the latest one, because that is what they agreed
    // to.
    const isAcceptance = awaitsExhibitor(shown, partnerId);
    const post = isAcceptance
      ? partnerFrontApi.acceptMeetingRequest
      : partnerFrontApi.editBusinessMeetingRequest;
    // The three functions read the latest state, work out the wanted one and send it. The members
    // pass through all three, so that a colleague's change to the team since the form opened is
    // taken into account.
    return saveOver(
      async () => {
        // If the meeting is no longer found, the one on screen serves as the latest.
        const latest = (await findMeeting(managers, partnerId, shown.id)) ?? shown;
        // Has to come before the post, which would otherwise go out over somebody else's decision.
        if (isDecidedOtherwise(shown, latest, slot, timeZone)) throw new DecidedOtherwise(latest);
        return { status: latest.status, members: initialMembers(latest, personId, props.ownAccountId) };
      },
      ({ status, members }) => ({
        status: isAcceptance ? 'Accepted' : status,
        members: mergeChanges(initialRequest.exhibitorAccounts, request.exhibitorAccounts, members),
      }),
      ({ members }) =>
        post(
          managers,
          partnerId,
          shown.id,
          updateOf({ ...request, exhibitorAccounts: members }, shown, slot),
        ),
    );
  }

  async function send() {
    setSending(true);
    try {
      // A new request goes through `create` with a way to look for an earlier result: a failed
      // reply doesn't prove that the server created nothing, and sending again could invite the
      // attendee twice.
      await (meeting
        ? update(meeting)
        : create(
            () => partnerFrontApi.sendBusinessMeetingRequest(managers, partnerId, request),
            () => findRequested(managers, partnerId, request),
          ));
      // Reached only if nothing was thrown, so a failure leaves the form open with its content.
      onCompleted(true);
    } catch (error) {
      // Ordinary failures are reported as such. A decision by somebody else is shown in the form
      // while that is open, and as a toast if the user has closed it meanwhile.
      if (!(error instanceof DecidedOtherwise)) reportSaveFailure(texts)(error);
      else if (isOpen()) setDecided(error.meeting);
      else renderToast(decisionText(texts, error.meeting));
    } finally {
      // Makes the fields usable again for another attempt.
      setSending(false);
      // Also after a failure: a colleague may have sent the last invitation.
      hasChanged?.();
    }
  }

  // Loads the accounts too, as they may have failed along with the person.
  function retry() {
    person.retry();
    accounts.retry();
  }

  // Only the person holds back the whole form; the pickers show their own loader for the accounts.
  if (person.status === 'loading') return <Loader />;
  // The platform may not return the record, of somebody who has left networking for one. That stops a new request only.
  const attendee =
    person.value ?? meeting?.meetingPersons?.find((participant) => isPerson(participant, personId))?.person;
  // A failed load gets the default error text, while a load that returned nobody says that the
  // person was not found.
  if (!attendee && !meeting) {
    const textKey = person.status === 'error' ? undefined : 'persondetail.usernotfound';
    return <ErrorState i18n={textKey} onRetry={retry} />;
  }

  // This branch has no `LeaveGuard`, so closing doesn't ask about edits that can no longer be
  // sent.
  if (decided) {
    return (
      <ModalWithFooter className="businessmeetingrequest">
        <ModalContent>
          {attendee && <Attendee person={attendee} />}
          <Decision meeting={decided} />
        </ModalContent>
        <ModalFooter>
          <button type="button" onClick={() => onCompleted()}>
            <AppTextLabel i18n="actions.close" />
          </button>
        </ModalFooter>
      </ModalWithFooter>
    );
  }

  // The attendee's answer is the note of the first participant without an exhibitor account; it is
  // shown only for a declined meeting.
  const notes = meeting?.meetingPersons?.find(({ exhibitorAccountId }) => !exhibitorAccountId)?.notes;
  // The guard watches `request` alone, so choosing a slot doesn't count as an edit. With a
  // meeting, title and description are read-only, which leaves the team and the slot to change. If
  // the accounts fail to load, only the pickers give way to an error, and the rest of the form
  // stays usable.
  return (
    <ModalWithFooter className="businessmeetingrequest">
      <LeaveGuard when={request !== initialRequest} />
      <ModalContent inert={isSending}>
        {attendee && <Attendee person={attendee} />}
        {meeting?.status === 'Declined' && notes && <AttendeeAnswer notes={notes} />}
        <Field label={translate('businessmeetings.request.message')} required={!meeting}>
          {(control) => (
            <VelMarInput
              {...control}
              readOnly={Boolean(meeting)}
              value={request.title}
              onChange={({ target }) => change({ title: target.value })}
            />
          )}
        </Field>
        <Field label={translate('businessmeetings.request.description')}>
          {(control) => (
            <textarea
              {...control}
              readOnly={Boolean(meeting)}
              value={meeting?.description ?? request.description ?? ''}
              onChange={({ target }) => change({ description: target.value })}
            />
          )}
        </Field>
        {proposal && <Proposal proposal={proposal} selected={slot} onSelect={setSlot} />}
        {accounts.status === 'error' ? (
          <ErrorState onRetry={accounts.retry} />
        ) : (
          memberGroups.map(({ isOptional, textKey }) => (
            <BusinessMeetingsPartnerPersonsPicker
              key={textKey}
              i18nTitle={textKey}
              accounts={accounts}
              request={request}
              value={memberIds(request.exhibitorAccounts, isOptional)}
              onChange={(ids) =>
                change({ exhibitorAccounts: withMembers(request.exhibitorAccounts, isOptional, ids) })
              }
            />
          ))
        )}
      </ModalContent>
      <ModalFooter>
        <button type="button" className="lightbtn" onClick={() => onCompleted()}>
          <AppTextLabel i18n="actions.cancel" />
        </button>
        <AsyncButton disabled={!canSend(request, meeting, slot)} onClick={send}>
          <AppTextLabel i18n="actions.validate" />
        </AsyncButton>
      </ModalFooter>
    </ModalWithFooter>
  );
}

/**
 * Job title and company are joined only if present, so a person with just one of them gets no
 * stray separator.
 */
function Attendee({ person }: { person: Person }) {
  return (
    <div className="attendee">
      <AppTextLabel component="div" className="caption" i18n="businessmeetings.request.participant.detail" />
      <PersonBubble person={person} />
      <div>
        <div className="name">{nameOrMail(person)}</div>
        <div className="job bloc-lighttext">
          {[person.jobTitle, person.company].filter(Boolean).join(' · ')}
        </div>
      </div>
    </div>
  );
}
