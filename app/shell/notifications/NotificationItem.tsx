/*
 * Draws one notification as a row and handles the taps on it. With a page URL as target, a tap
 * navigates, starts the row's dismissal and closes the panel; with a function, it closes the panel
 * and runs the function, and the row is kept. Dismissal has two stages: local state first marks
 * the row so that it can animate out, then a timer sends the notification's id to the action queue
 * and tells the parent.
 */
import './NotificationItem.css';
import { type CSSProperties, type MouseEvent, useState } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { Notification } from '#app/types/records.ts';

export interface NotificationItemProps {
  notification: Notification;
  /** A page URL, which also dismisses the notification when opened, or an action, which leaves it. */
  target: string | (() => void) | undefined;
  actionQueueActions: { dismissNotification(ids: string[]): Promise<unknown> };
  /** Closes the panel. */
  onHide(): void;
  onDismiss?: (() => void) | undefined;
  style?: CSSProperties | undefined;
}

/**
 * A notification without `relatedToKind` falls back to the empty string, which is not in the list,
 * and so gets the chat icon.
 */
const getIcon = ({ relatedToKind = '' }: Notification) =>
  ['Person', 'Session'].includes(relatedToKind) ? 'velmar-networking' : 'velmar-chat';

/** In milliseconds: time for the row's exit animation, and for tap feedback before the panel closes. */
const dismissalDelay = 300;
const closingDelay = 150;

/** Keeps the focus in the panel when a row leaves: on the next row, the previous one, or the close button. */
function focusNeighbour(dismissButton: HTMLElement): void {
  const panel = dismissButton.closest('.notifcenter');
  const buttons = [...(panel?.querySelectorAll<HTMLElement>('.notificationitem .dismiss:enabled') ?? [])];
  // With three enabled buttons, index 1 moves the focus to 2, and index 2 finds nothing at 3 and
  // goes back to 1. A single row has no neighbour on either side, which leaves the close button.
  const index = buttons.indexOf(dismissButton);
  (buttons[index + 1] ?? buttons[index - 1] ?? panel?.querySelector<HTMLElement>('.close'))?.focus();
}

/** A notification row. Tapping it opens its target. */
export function NotificationItem({ notification, target, style, ...props }: NotificationItemProps) {
  const { actionQueueActions, onHide, onDismiss } = props;
  const { history } = useRouter();
  const { translate } = useI18nResource();
  const timeZone = useEventTimeZone();
  const [isDismissed, setDismissed] = useState(false);

  // The timer is not cancelled on unmount, so the request still goes out at 300 ms when `open` has
  // already closed the panel at 150 ms.
  const dismiss = (event: MouseEvent) => {
    claimClick(event);
    setDismissed(true);
    setTimeout(() => {
      // `onDismiss` runs without waiting for this promise, and a failure is only logged.
      actionQueueActions
        .dismissNotification([notification.id])
        .catch((error) => getLogger('Data').error('the notification cannot be dismissed', error));
      onDismiss?.();
    }, dismissalDelay);
  };
  const open = (event: MouseEvent) => {
    if (typeof target !== 'string') {
      onHide();
      target?.();
      return;
    }
    history.push(target);
    dismiss(event);
    setTimeout(onHide, closingDelay);
  };
  const { message, messageDate } = notification;
  const detail = (
    <>
      <span className="msgtext">{message}</span>
      {messageDate && (
        <DisplayDate
          date={eventInstant(messageDate, timeZone)}
          format="calendar"
          className="messagedate bloc-lighttext"
        />
      )}
    </>
  );
  return (
    <div
      className={classNames(
        'notificationitem bloc-defaultbg bloc-lightborder',
        isDismissed && 'dismissed',
        target && 'clickable',
      )}
      style={style}
    >
      <div className="icon bloc-accentbg">
        <i className={getIcon(notification)} />
      </div>
      {target ? (
        <button type="button" className="detail plainbtn" onClick={open}>
          {detail}
        </button>
      ) : (
        <div className="detail">{detail}</div>
      )}
      <button
        type="button"
        className="dismiss lightbtn iconbtn"
        aria-label={translate('actions.close')}
        disabled={isDismissed}
        onClick={(event) => {
          // Must run while this button is still enabled: the lookup takes enabled buttons only,
          // and the state set by `dismiss` disables this one at the next render.
          focusNeighbour(event.currentTarget);
          dismiss(event);
        }}
      >
        <i className="velmar-cancel" />
      </button>
      {target && <i className="linkmark velmar-chevron-right" />}
    </div>
  );
}
