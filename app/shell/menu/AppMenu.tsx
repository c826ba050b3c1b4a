import './AppMenu.css';
import { Activity, type MouseEvent, memo, useEffect, useRef, useState } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { whenIdle } from '#app/helpers/async/whenIdle.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { burgerId } from '../header/BurgerButton.tsx';
import { useSwipeAway } from '../notifications/useSwipeAway.ts';
import { useCloseOnNavigation } from '../useCloseOnNavigation.ts';
import { AppMenuItems } from './AppMenuItems.tsx';
import type { AppMenuProps } from './menuTypes.ts';

/** Moves focus into the menu when it opens, and back to the burger button when it closes. */
function useMenuFocus(isOpen: boolean) {
  const drawer = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const focus = (element: HTMLElement | null | undefined) => element?.focus({ preventScroll: true });
    if (isOpen) focus(drawer.current?.querySelector<HTMLElement>('#appmenu-links :is(a, button)'));
    else if (drawer.current?.contains(document.activeElement)) focus(document.getElementById(burgerId));
  }, [isOpen]);
  return drawer;
}

/** Whether the browser has been idle since the first render. */
function useIdleBrowser(): boolean {
  const [isIdle, setIdle] = useState(false);
  useEffect(() => whenIdle(() => setIdle(true)), []);
  return isIdle;
}

function Drawer(props: AppMenuProps) {
  const { className, onHide } = props;
  const isOpen = useAppSelector(({ appMetaData }) => Boolean(appMetaData.showMenu));
  const [wasOpened, setWasOpened] = useState(isOpen);
  if (isOpen && !wasOpened) setWasOpened(true);
  // React renders a hidden activity last, after the page.
  const isNeeded = useIdleBrowser() || wasOpened;
  const drawer = useMenuFocus(isOpen);
  useSwipeAway(drawer, onHide);
  useCloseOnNavigation(isOpen, onHide);
  const closeByOverlay = (event: MouseEvent) => {
    claimClick(event);
    onHide();
  };
  return (
    <div
      ref={drawer}
      className={classNames('bloctheme appmenu', className, isOpen && 'expanded', !wasOpened && 'unopened')}
    >
      {/* biome-ignore lint/a11y: the keyboard closes the menu with Esc */}
      <div className="appmenu-overlay" onClick={closeByOverlay} />
      <Activity mode={isNeeded ? 'visible' : 'hidden'}>
        <AppMenuItems {...props} />
      </Activity>
    </div>
  );
}

/** The navigation drawer. Memoised, so that a page change alone doesn't re-render it. */
export const AppMenu = memo(
  Drawer,
  (before, after) =>
    before.isRootWebsite === after.isRootWebsite &&
    before.event === after.event &&
    before.i18n === after.i18n &&
    before.menuTemplate === after.menuTemplate &&
    before.user.currentUser === after.user.currentUser,
);
