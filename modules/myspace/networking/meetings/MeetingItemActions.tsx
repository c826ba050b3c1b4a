/*
 * Chooses what a user can do with a meeting, according to its state and to who asked for it. While
 * the request is pending, its sender sees the proposed slots as plain text and the recipient gets
 * Answer, with buttons to accept or deny. Afterwards, those who may update the meeting get a
 * button that opens its details, and others see nothing. Accepting and declining go through the
 * store as dispatched actions.
 */
import { useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { WithPopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { Meeting } from '#app/types/records.ts';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import {
  BusinessMeetingsTimeslotsPicker,
  type MeetingModeProps,
} from '#modules/networking/shared/BusinessMeetingsTimeslotsPicker.tsx';
import {
  ExhibitorAccountSelect,
  useExhibitorAccounts,
} from '#modules/networking/shared/ExhibitorAccountSelect.tsx';
import { networkingActions } from '#modules/networking/shared/networkingActions.ts';
import { slotKey } from '#modules/networking/shared/timeslots.ts';
import { acceptMeeting, declineMeeting } from './answerMeeting.ts';
import { canUpdate, isBusinessMeeting, isPending, proposedSlots } from './meetingRules.ts';
import { ProposedSlots } from './ProposedSlots.tsx';

/**
 * Shared with the card and the list, which pass these props down unchanged.
 */
export interface MeetingItemProps {
  meeting: Meeting;
  /** The meeting is listed among the user's own requests. */
  isOwner: boolean;
  datacontext?: PageDataContext | undefined;
}

/** The part of a meeting's card in which the user answers the request, or opens the accepted meeting. */
export function MeetingItemActions({ meeting, isOwner, datacontext }: MeetingItemProps) {
  const dispatch = useAppDispatch();
  const texts = useI18nResource();
  const userId = useAppSelector(({ user }) => user.currentUser?.detail.id);
  // Pending is tested before the right to update, so an unanswered request does not show the
  // update button. This return must stay below the hooks, which have to run in the same order on
  // every render.
  if (isPending(meeting, userId)) {
    return isOwner ? (
      <ProposedSlots slots={proposedSlots(meeting)} />
    ) : (
      <WithPopoverManager>
        {(popovermgr) => <Answer meeting={meeting} popovermgr={popovermgr} />}
      </WithPopoverManager>
    );
  }
  if (!canUpdate(meeting, userId)) return null;
  return (
    <div className="actions">
      <AsyncButton
        className="lightbtn"
        onClick={() => dispatch(networkingActions.showMeetingDetail(texts, meeting, datacontext))}
      >
        <AppTextLabel i18n="actions.update" />
      </AsyncButton>
    </div>
  );
}

/**
 * Holds the recipient's choices until they accept: the account to answer for and the slot.
 * Business meetings take their slot from a modal, other meetings from the proposed slots.
 */
function Answer({ meeting, popovermgr }: { meeting: Meeting; popovermgr: PopoverManagerHandle }) {
  const dispatch = useAppDispatch();
  const eventId = useAppSelector(({ event }) => event.detail?.id ?? 'ukn');
  const accounts = useExhibitorAccounts();
  // Starts with the first account, or null without one. The select appears only for several
  // accounts and a meeting that is not a business one; otherwise this initial value is what gets
  // sent.
  const [accountId, setAccountId] = useState(accounts[0]?.id ?? null);
  // A key, because every sync replaces the slots.
  const [chosenKey, setChosenKey] = useState<string>();
  const slots = proposedSlots(meeting);
  // A single slot needs no click. Among several, the chosen key is looked up in the current slots,
  // so if a sync removes that slot, nothing is selected and the accept button of an ordinary
  // meeting is disabled again.
  const selected = slots.length === 1 ? slots[0] : slots.find((slot) => slotKey(slot) === chosenKey);
  const isBusiness = isBusinessMeeting(meeting);

  // For a business meeting this waits until the modal closes, and the slot picked there replaces
  // any selection in the card.
  async function accept() {
    const slot = isBusiness
      ? await popovermgr.modalPortal<MeetingModeProps>(
          BusinessMeetingsTimeslotsPicker,
          { meeting },
          `meetings-timeslots-picker-modal event-${eventId}`,
        )
      : selected;
    // Closing the modal without a slot leaves the request unanswered.
    if (slot) await dispatch(acceptMeeting(meeting, slot, accountId));
  }
  return (
    <>
      {!isBusiness && accounts.length > 1 && (
        <ExhibitorAccountSelect value={accountId} onChange={setAccountId} />
      )}
      <ProposedSlots slots={slots} selected={selected} onSelect={(slot) => setChosenKey(slotKey(slot))} />
      {isBusiness && slots.length === 0 && (
        <AppTextLabel component="p" className="notice bloc-lighttext" i18n="meeting.noselectedtimeslots" />
      )}
      <div className="actions">
        <AsyncButton disabled={!isBusiness && !selected} onClick={accept}>
          <AppTextLabel i18n="actions.accept" />
        </AsyncButton>
        <AsyncButton className="lightbtn" onClick={() => dispatch(declineMeeting(meeting))}>
          <AppTextLabel i18n="actions.deny" />
        </AsyncButton>
      </div>
    </>
  );
}
