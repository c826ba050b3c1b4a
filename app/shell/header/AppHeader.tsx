import './AppHeader.css';
import type { ComponentType } from 'react';
import { useSelector } from 'react-redux';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { SimpleFadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { SideModal } from '#app/components/overlays/Modal.tsx';
import { useRouter } from '#app/components/router.tsx';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { ActionAnchor } from '#app/pages/links/ActionAnchor.tsx';
import { replaceable } from '#app/pages/replaceable.tsx';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { PageInputs } from '#app/types/pages.ts';
import type { AppState } from '#app/types/state.ts';
import { AppHeaderNotifs } from '../notifications/AppHeaderNotifs.tsx';
import { AppHeaderContent } from './AppHeaderContent.tsx';
import { AppHeaderSearch } from './AppHeaderSearch.tsx';
import type { MenuTemplate } from './BarLinks.tsx';
import { getBarStyle } from './barStyle.ts';

export interface AppHeaderProps extends PageInputs {
  headerTemplate?: MenuTemplate | null | undefined;
  isRootWebsite?: boolean | undefined;
  className?: string | undefined;
  /** Drawn after the header's own content. */
  customContent?: ComponentType<AppHeaderProps> | undefined;
}

/** The bar at the top of an event or a root website. */
export function AppHeaderControl(props: AppHeaderProps) {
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

export const [AppHeader, hookAppHeader] = replaceable(AppHeaderControl);

export function AppHeaderWrapperComponent(props: AppHeaderProps) {
  const { event, user, i18n } = props;
  const showsNotifications = useSelector(({ appMetaData }: AppState) => appMetaData.showNotificationCenter);
  const { notifCenter } = useBoundActions(metadataActions);
  const goBack = useGoBack();
  const hasBell = Boolean(user.currentUser && event.detail?.configuration);
  const hide = () => notifCenter(false);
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
        <SideModal
          className={`notifcentermodal bloctheme event-${event.detail?.id}`}
          show={showsNotifications}
          onhide={hide}
        >
          <AppHeaderNotifs i18n={i18n} event={event} user={user} onHide={hide} />
        </SideModal>
      )}
    </div>
  );
}

/** Only the phone shell's own history knows whether something lies behind. */
export function useGoBack(): (() => void) | undefined {
  const { history } = useRouter();
  const isBehind = isInShell() && 'index' in history && Number(history.index) > 0;
  return isBehind ? () => history.back() : undefined;
}

export const BackButton = ({ goBack }: { goBack(): void }) => (
  <button type="button" className="app-backbutton clickable" onClick={goBack}>
    <i className="velmar-chevron-left" />
    <AppTextLabel i18n="router.back" className="label" />
  </button>
);

const mostShown = 9;

function Bell({ unread, onClick }: { unread: number; onClick(): void }) {
  return (
    <ActionAnchor className="messages" onClick={onClick}>
      <i className="velmar-bell" />
      <AppTextLabel i18n="notifcenter.title" className="visually-hidden" />
      {unread > 0 && <span className="badge">{unread > mostShown ? `${mostShown}+` : unread}</span>}
    </ActionAnchor>
  );
}
