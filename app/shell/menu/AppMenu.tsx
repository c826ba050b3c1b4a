import './AppMenu.css';
import { type ComponentType, type MouseEvent, memo, useEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import { classNames } from '#app/helpers/classNames.ts';
import type { PageInputs } from '#app/types/pages.ts';
import type { AppState } from '#app/types/state.ts';
import type { MenuTemplate } from '../header/BarLinks.tsx';
import { burgerId } from '../header/BurgerButton.tsx';
import { useSwipeAway } from '../notifications/useSwipeAway.ts';
import { AppMenuItems } from './AppMenuItems.tsx';

export interface AppMenuProps extends PageInputs {
  menuTemplate?: MenuTemplate | null | undefined;
  isRootWebsite?: boolean | undefined;
  className?: string | undefined;
  /** Closes the menu. */
  onHide(): void;
}

/** What a module that replaces a part of the menu may add to it. */
export interface MenuPartProps extends AppMenuProps {
  customContent?: ComponentType<AppMenuProps> | undefined;
}

/** The keyboard goes on in the menu while it is open, and from its button afterwards. */
function useMenuFocus(isOpen: boolean) {
  const drawer = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const focus = (element: HTMLElement | null | undefined) => element?.focus({ preventScroll: true });
    if (isOpen) focus(drawer.current?.querySelector<HTMLElement>('#appmenu-links :is(a, button)'));
    else if (drawer.current?.contains(document.activeElement)) focus(document.getElementById(burgerId));
  }, [isOpen]);
  return drawer;
}

function Drawer(props: AppMenuProps) {
  const { className, onHide } = props;
  const isOpen = useSelector(({ appMetaData }: AppState) => Boolean(appMetaData.showMenu));
  const drawer = useMenuFocus(isOpen);
  useSwipeAway(drawer, onHide);
  const closeByOverlay = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    onHide();
  };
  return (
    <div ref={drawer} className={classNames('bloctheme appmenu', className, isOpen && 'expanded')}>
      {/* biome-ignore lint/a11y: the keyboard closes the menu with Esc */}
      <div className="appmenu-overlay" onClick={closeByOverlay} />
      <AppMenuItems {...props} />
    </div>
  );
}

/** The drawer behind the burger button. A new page alone doesn't draw it again. */
export const AppMenu = memo(
  Drawer,
  (before, after) =>
    before.isRootWebsite === after.isRootWebsite &&
    before.event === after.event &&
    before.i18n === after.i18n &&
    before.menuTemplate === after.menuTemplate &&
    before.user.currentUser === after.user.currentUser,
);
