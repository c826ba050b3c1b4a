/*
 * Draws the top bar with its back button, content, search and bell, and the notification center
 * that the bell opens. Whether the center is open is a flag in the store: the bell sets it, and
 * hiding the center or navigating clears it. AppHeaderControl supplies the styled header element
 * around the wrapper component, and the rest of the app gets it as AppHeader, through replaceable.
 * The back button and its hook are exported because the restricted layout uses them too.
 */
import './AppHeader.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { SimpleFadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { onDemand } from '#app/components/onDemand.tsx';
import { useRouter } from '#app/components/router.tsx';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { ActionAnchor } from '#app/pages/links/ActionAnchor.tsx';
import { replaceable } from '#app/pages/replaceable.tsx';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import { isInShell } from '#app/platform/shell.ts';
import { useCloseOnNavigation } from '../useCloseOnNavigation.ts';
import { AppHeaderContent } from './AppHeaderContent.tsx';
import { AppHeaderSearch } from './AppHeaderSearch.tsx';
import { getBarStyle } from './barStyle.ts';
import type { AppHeaderProps } from './headerTypes.ts';

/**
 * The dynamic import lets the bundler split the center from the header's code.
 */
const NotificationCenter = onDemand(
  async () => (await import('../notifications/NotificationCenter.tsx')).NotificationCenter,
);

/** The bar at the top of an event or a root website. */
export function AppHeaderControl(props: AppHeaderProps) {
  // Renamed with a capital, because JSX takes a lower-case name for an HTML tag.
  const { className, visualConfiguration, customContent: CustomContent } = props;
  return (
    <header
      className={classNames('app-header', className)}
      style={getBarStyle(visualConfiguration, 'appHeader')}
    >
      <AppHeaderWrapperComponent {...props} />
      {CustomContent && <CustomContent {...props} />}
    </header>
  );
}

/** @public Another build replaces the component through it. */
export const [AppHeader, hookAppHeader] = replaceable(AppHeaderControl);

export function AppHeaderWrapperComponent(props: AppHeaderProps) {
  const { event, user, i18n } = props;
  const showsNotifications = useAppSelector(({ appMetaData }) => appMetaData.showNotificationCenter);
  const { notifCenter } = useBoundActions(metadataActions);
  const goBack = useGoBack();
  // Decides on the bell, the center and the actions in the content together. After a sign-out the
  // center disappears even if the store still has it open.
  const hasBell = Boolean(user.currentUser && event.detail?.configuration);
  // Serves navigation and the center's own closing. It is also passed as onGiveUp, but just while
  // the center is meant to be open.
  const hide = () => notifCenter(false);
  // The flag is in the store and outlives a change of page, so without this the center would stay
  // open over the next one.
  useCloseOnNavigation(showsNotifications, hide);
  return (
    <div className={classNames('app-header-content', goBack && 'back-button')}>
      {goBack && <BackButton goBack={goBack} />}
      <AppHeaderContent {...props} withActions={hasBell} />
      <AppHeaderSearch {...props} />
      <TransitionGroup className="notif-content">
        {hasBell && (
          <SimpleFadeTransition key="chatmessages">
            <Bell
              unread={user.currentUser?.data.unreadNotifications ?? 0}
              onClick={() => notifCenter(true)}
            />
          </SimpleFadeTransition>
        )}
      </TransitionGroup>
      {hasBell && (
        <NotificationCenter
          show={showsNotifications}
          i18n={i18n}
          event={event}
          user={user}
          onHide={hide}
          onGiveUp={showsNotifications ? hide : undefined}
        />
      )}
    </div>
  );
}

/**
 * Returns undefined when there is no previous entry. Only the phone shell's memory history exposes its index.
 */
export function useGoBack(): (() => void) | undefined {
  const { history } = useRouter();
  // A browser's history has no index, so the check also keeps the button out of the web app. At
  // index 0 nothing comes before the current entry, and after one push the index is 1 and going
  // back is possible. The function returned is new on each render, so an effect that depends on it
  // would run every time.
  const canGoBack = isInShell() && 'index' in history && Number(history.index) > 0;
  return canGoBack ? () => history.back() : undefined;
}

export const BackButton = ({ goBack }: { goBack(): void }) => (
  <button type="button" className="app-backbutton clickable" onClick={goBack}>
    <i className="velmar-chevron-left" />
    <AppTextLabel i18n="router.back" className="label" />
  </button>
);

/**
 * The highest count shown as it is: 9 stays "9", while 10 becomes "9+".
 */
const maxBadgeCount = 9;

/**
 * The badge depends on a comparison and not on the bare count, because React prints the number 0
 * but leaves out false.
 */
function Bell({ unread, onClick }: { unread: number; onClick(): void }) {
  return (
    <ActionAnchor className="messages" onClick={onClick}>
      <i className="velmar-bell" />
      <AppTextLabel i18n="notifcenter.title" className="visually-hidden" />
      {unread > 0 && <span className="badge">{unread > maxBadgeCount ? `${maxBadgeCount}+` : unread}</span>}
    </ActionAnchor>
  );
}
