/*
 * Renders the notification panel with its sync, close and clear-all buttons. Two loads run side by
 * side: the user's notifications from local storage, and the component that draws the rows, which
 * comes with the networking module. The body shows a loading state until that component is there,
 * and then either the rows or a text for an empty list. The component is kept at module level, so
 * that later openings can draw the rows at once. Dismissing goes through the action queue, and its
 * failures are logged rather than shown.
 */
import './AppHeaderNotifs.css';
import type { ComponentType } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { useVisualConfiguration } from '#app/components/theme/VisualConfiguration.tsx';
import { actions as eventActions } from '#app/core/event/eventService.ts';
import { actions as userActions } from '#app/core/user/userService.ts';
import { actions as queueActions } from '#app/data/queue/actionQueueService.ts';
import { getNotifications } from '#app/data/storage/notificationsDb.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { networkingModule } from '#app/pages/loading/moduleLoader.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { PageInputs } from '#app/types/pages.ts';
import type { Notification } from '#app/types/records.ts';

export interface AppHeaderNotifsProps extends Pick<PageInputs, 'i18n' | 'event' | 'user'> {
  /** Closes the panel. */
  onHide(): void;
}

/**
 * The contract between this panel and the networking module: the panel passes its own props on,
 * together with the prepared list and the bound queue actions.
 */
export interface NotificationRowsProps extends AppHeaderNotifsProps {
  /** Newest first. */
  notifications: Notification[];
  actionQueueActions: { dismissNotification(ids: string[]): Promise<unknown> };
}

const logger = getLogger('Data');

/**
 * Shared by every instance of the panel and kept after it unmounts. It stays undefined when
 * loading fails, so the load is still enabled the next time the panel opens.
 */
let networkingRows: ComponentType<NotificationRowsProps> | undefined;

/** Loads the networking module on first open, since it knows where a notification leads. */
const useNetworkingRows = () =>
  useAsync(
    async () => {
      const { AppHeaderNotifsItems } = await networkingModule();
      // Assigned before the async function settles, so the render that follows a finished load
      // already finds the component. Setting this variable alone wouldn't cause a render.
      networkingRows = AppHeaderNotifsItems as ComponentType<NotificationRowsProps>;
    },
    [],
    {
      enabled: !networkingRows,
      onError: (error) => logger.error('the rows of the notifications cannot be loaded', error),
    },
  );

/**
 * A notification without a date counts as 0 and so goes to the end of the list. With times 200,
 * none and 300, the order becomes 300, 200, none.
 */
const time = ({ messageDate }: Notification) => (messageDate ? new Date(messageDate).getTime() : 0);

/** The server also returns dismissed notifications. */
const getShownNotifications = (all: readonly Notification[]): Notification[] =>
  all.filter(({ dismissed }) => dismissed !== true).sort((a, b) => time(b) - time(a));

/** Reloads whenever the user's data changes, which includes dismissing a notification. */
function useNotifications({ event, user }: AppHeaderNotifsProps): Notification[] {
  const { eventid } = event;
  const { currentUser } = user;
  const { value } = useAsync(
    async () => {
      // Without an event or a user there is nothing to look up, so the list is empty and the
      // storage isn't read.
      if (!eventid || !currentUser) return [];
      const { notifications } = await getNotifications(eventid, currentUser.detail.id);
      // The filter creates a new array before the sort, so the order of the stored list isn't
      // changed.
      return getShownNotifications(notifications.data);
    },
    [eventid, currentUser],
    { keepPrevious: true, onError: (error) => logger.error('the notifications cannot be read', error) },
  );
  // A missing value counts as an empty list, so callers never have to deal with undefined.
  return value ?? [];
}

/** The notification panel that the header's bell opens. */
export function AppHeaderNotifs(props: AppHeaderNotifsProps) {
  const { event, onHide } = props;
  const notifications = useNotifications(props);
  const loading = useNetworkingRows();
  // Read after the hook and on each render, so that a component loaded in the meantime is picked
  // up.
  const Rows = networkingRows;
  const actionQueueActions = useBoundActions(queueActions);
  const { translate } = useI18nResource();
  const theme = useVisualConfiguration()?.global?.notifPanelTheme;
  const clearAll = () => {
    // Dismisses exactly the notifications that this render lists. One that arrives later isn't in
    // the ids and stays.
    actionQueueActions
      .dismissNotification(notifications.map(({ id }) => id))
      .catch((error) => logger.error('the notifications cannot be dismissed', error));
    // The panel closes at once, without waiting for the queue to accept the dismissal.
    onHide();
  };
  return (
    <section className={classNames('notifcenter bloctheme', theme && `bloctheme-${theme}`)}>
      <header className="bloc-accentbg">
        <AppTextLabel i18n="notifcenter.title" component="h3" className="title" />
        <SyncButton eventId={event.eventid} />
        <button
          type="button"
          className="close iconbtn"
          aria-label={translate('actions.close')}
          onClick={onHide}
        >
          <i className="velmar-cancel" />
        </button>
      </header>
      <header className="bloc-lightbg">
        {notifications.length > 0 && (
          <button type="button" className="dismissall clickable bloc-lighttext" onClick={clearAll}>
            <AppTextLabel i18n="notifcenter.clearall" />
          </button>
        )}
      </header>
      <section className="bloc-lightbg">
        {!Rows ? (
          <LoadingState {...loading} />
        ) : notifications.length > 0 ? (
          <Rows {...props} notifications={notifications} actionQueueActions={actionQueueActions} />
        ) : (
          <AppTextLabel i18n="notifcenter.empty" component="section" className="message" />
        )}
      </section>
    </section>
  );
}

/**
 * Either sync in progress, the user's or the event's, spins and disables the button, so a second
 * click can't start another round while the store reports one.
 */
function SyncButton({ eventId }: { eventId: string | null | undefined }) {
  const isSyncing = useAppSelector(({ appMetaData }) =>
    Boolean(appMetaData.usersyncinprogress || appMetaData.eventsyncinprogress),
  );
  const { syncCurrentUser } = useBoundActions(userActions);
  const { syncCurrentEvent } = useBoundActions(eventActions);
  const { translate } = useI18nResource();
  const sync = () => {
    syncCurrentUser(false);
    // Starts without waiting for the user's sync, so the two can overlap.
    syncCurrentEvent(false).catch((error) => {
      // The id may be null, which is turned into undefined for the log context.
      logger.context({ VMEvent: eventId ?? undefined }).error('the event cannot be synced', error);
      // The user asked for this sync, so a failure is also shown as a toast, whereas the panel's
      // other failures go only to the log.
      renderToast(translate('error.dataload'), 'error');
    });
  };
  return (
    <button
      type="button"
      className={classNames('sync iconbtn', isSyncing && 'inprogress')}
      aria-label={translate('page.location.reload')}
      disabled={isSyncing}
      onClick={sync}
    >
      <i className="velmar-sync" />
    </button>
  );
}
