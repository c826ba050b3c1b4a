/*
 * Shows the current status on a button that opens a popover with the available choices. The parent
 * holds the chosen status and passes it back as `showStatus`, while the component itself keeps
 * just the popover's anchor and whether it is open.
 */
import './StatusPicker.css';
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';

/** The statuses of contact requests that a user can list. */
export const contactRequestStatuses = [
  { status: 'Requested', textKey: 'networking.contactrequest.requested' },
  { status: 'Accepted', textKey: 'networking.contactrequest.accepted' },
  { status: 'Declined', textKey: 'networking.contactrequest.declined' },
] as const;

/**
 * Generic so that each list can bring its own set of statuses, such as `contactRequestStatuses`.
 */
interface StatusPickerProps<Status> {
  choices: readonly { status: Status; textKey: string }[];
  /**
   * Should be among the choices. Otherwise the button has no text key to show and no entry is
   * marked.
   */
  showStatus: Status;
  className?: string;
  /**
   * `NoInfer` leaves `choices` and `showStatus` to determine the type, so a handler written for
   * other statuses is a type error and does not widen it.
   */
  onChange(status: NoInfer<Status>): void;
}

/** Chooses which requests or meetings a list shows. */
export function StatusPicker<Status extends string>({
  choices,
  showStatus,
  className,
  onChange,
}: StatusPickerProps<Status>) {
  const eventId = useAppSelector(({ event }) => event.eventid);
  // State and not a ref, because setting it renders again and so passes the popover the real
  // element. It is null on the first render.
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button
        ref={setAnchor}
        type="button"
        className={classNames('statuspicker clickable', className)}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => setOpen(true)}
      >
        <AppTextLabel i18n={choices.find(({ status }) => status === showStatus)?.textKey} />
        <i className="velmar-down-arrow" />
      </button>
      <Popover
        show={isOpen}
        onhide={() => setOpen(false)}
        parent={anchor}
        offset={4}
        className={`modal-contactsrequeststatus event-${eventId}`}
      >
        <div className="statuses bloctheme">
          {choices.map(({ status, textKey }) => (
            <button
              key={status}
              type="button"
              className="clickable"
              aria-pressed={status === showStatus}
              onClick={() => {
                // Closes the popover before telling the parent. Picking the status that is already
                // shown also calls `onChange`.
                setOpen(false);
                onChange(status);
              }}
            >
              <AppTextLabel i18n={textKey} />
              {status === showStatus && <i className="velmar-checked bloc-accent" />}
            </button>
          ))}
        </div>
      </Popover>
    </>
  );
}
