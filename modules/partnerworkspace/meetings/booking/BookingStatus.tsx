/*
 * Tells the exhibitor how many invitations and slots remain and, in the mode where it picks its
 * own slots, opens a picker for them. The mode and the status together select the line of text.
 * Saving in the picker posts the slots and then calls back to the owner, which supplies a new
 * status.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { type ExhibitorBusinessMeetingStatus, partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import {
  type BookingModeProps,
  BusinessMeetingsTimeslotsPicker,
} from '#modules/networking/shared/BusinessMeetingsTimeslotsPicker.tsx';
import { useWorkspace } from '../../shell/partnerContext.ts';
import { statusLine } from './attendeeRules.ts';

interface BookingStatusProps {
  status: ExhibitorBusinessMeetingStatus;
  onBooked(): void;
}

/** The invitations and slots that the exhibitor has left and, if it books its own slots, the button for that. */
export function BookingStatus({ status, onBooked }: BookingStatusProps) {
  const { rm, exhibitorId } = useWorkspace();
  const popovermgr = useInjected('popovermgr');
  const event = useAppSelector(({ event }) => event.detail);
  // Another mode, or a configuration that is missing at some level, gives false: no button, and a
  // different text when no slot is free.
  const booksOwnSlots = event?.configuration?.exhibitors?.businessMeetingConfig?.timeslotAssignMode === 1;
  const { textKey, hasError } = statusLine(status, booksOwnSlots);

  async function book() {
    // With finally, the callback runs after a failed save too, so the status is read again in both
    // cases. The rejection still reaches the picker, because finally passes it on.
    const save: BookingModeProps['save'] = (slots) =>
      partnerFrontApi.postPartnerBusinessMeetingTimeslots(rm, exhibitorId, slots).finally(onBooked);
    // The quota from the current status limits how many slots can be selected.
    await popovermgr.modalPortal<BookingModeProps>(
      BusinessMeetingsTimeslotsPicker,
      { exhibitor: { id: exhibitorId }, maxSelectionNb: status.timeslotQuota, save },
      `businessmeetings-timeslots-picker-modal event-${event?.id ?? 'ukn'}`,
    );
  }
  return (
    <div className="bookingstatus">
      <p role="status" className={classNames('status', hasError && 'has-error')}>
        <AppTextLabel i18n={textKey} inject={status} />
      </p>
      {booksOwnSlots && (
        <AsyncButton className="lightbtn" onClick={book}>
          <i className="velmar-calendar" aria-hidden="true" />
          <AppTextLabel i18n="partnerwrk.businessmeetings.grid.timeslots.booked" inject={status} />
        </AsyncButton>
      )}
    </div>
  );
}
