import {
  type CSSProperties,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import './Popover.css';
import { classNames } from '#app/helpers/classNames.ts';
import { CSSTransition } from '../motion/CSSTransition.tsx';
import { applyTheme, themeColours } from '../theme/themeColours.ts';
import { useVisualConfiguration } from '../theme/VisualConfiguration.tsx';
import { type PopoverLayoutProps, PopoverWrapper } from './PopoverWrapper.tsx';

/** Duration of the exit transition in milliseconds. */
const exitDuration = 1000;

export interface PopoverOperations {
  hide(result?: unknown): void;
  refresh(): void;
}

export interface PopoverProps extends PopoverLayoutProps {
  ref?: Ref<PopoverOperations>;
  show?: boolean | undefined;
  /** Requests closing, with the content's result if there is one. */
  onhide?: ((result?: unknown) => void) | undefined;
  className?: string | undefined;
  transitionName?: string | undefined;
  /** Classes set on the body while the popover is shown; each gets an "-active" variant a tick later. */
  addClassNamesToBody?: readonly string[] | undefined;
  /** The content; a component gets `popover` and `onCompleted` to close itself. */
  children?: ReactNode;
}

/** Appends a portal host element to the body for as long as it is needed. */
function useHost(isNeeded: boolean): HTMLElement | null {
  const [host, setHost] = useState<HTMLElement | null>(null);
  useLayoutEffect(() => {
    if (!isNeeded) return undefined;
    const block = document.createElement('div');
    block.className = 'popover-wrapper';
    document.body.append(block);
    setHost(block);
    return () => {
      block.remove();
      setHost(null);
    };
  }, [isNeeded]);
  return host;
}

/** True while shown and during the exit transition. */
function useDelayedUnmount(show: boolean): boolean {
  const [isMounted, setMounted] = useState(show);
  if (show && !isMounted) setMounted(true);
  useEffect(() => {
    if (show || !isMounted) return undefined;
    const timer = setTimeout(() => setMounted(false), exitDuration);
    return () => clearTimeout(timer);
  }, [show, isMounted]);
  return isMounted;
}

function useBodyClasses(names: readonly string[], show: boolean, isMounted: boolean): void {
  const list = names.join(' ');
  useEffect(() => {
    if (!list || !isMounted) return undefined;
    document.body.classList.add(...list.split(' '));
    return () => document.body.classList.remove(...list.split(' '));
  }, [list, isMounted]);
  useEffect(() => {
    if (!list || !show) return undefined;
    const active = list.split(' ').map((name) => `${name}-active`);
    const timer = setTimeout(() => document.body.classList.add(...active));
    return () => {
      clearTimeout(timer);
      document.body.classList.remove(...active);
    };
  }, [list, show]);
}

/** The event's popover colours, set inline because the portal is outside the scope of the event's style sheet. */
export function usePopoverColours(): CSSProperties {
  const visualConfiguration = useVisualConfiguration();
  return useMemo(() => {
    const { blocThemes, defaultTheme, global } = visualConfiguration ?? {};
    const theme = blocThemes?.find(({ id }) => id === global?.popoverTheme) ?? defaultTheme;
    return theme && visualConfiguration ? themeColours(applyTheme(theme, visualConfiguration)) : {};
  }, [visualConfiguration]);
}

const noNames: readonly string[] = [];

/** A floating box above the app, positioned next to its anchor or by its class. */
export function Popover({
  ref,
  show = false,
  onhide,
  className,
  transitionName = 'popovertransition',
  addClassNamesToBody = noNames,
  children,
  ...layout
}: PopoverProps) {
  const wrapper = useRef<{ refresh(): void }>(null);
  const hide = (result?: unknown) => onhide?.(result);
  useImperativeHandle(ref, () => ({ hide, refresh: () => wrapper.current?.refresh() }));

  const isMounted = useDelayedUnmount(show);
  const host = useHost(isMounted);
  const colours = usePopoverColours();
  useBodyClasses(addClassNamesToBody, show, isMounted);
  if (!host) return null;

  const classes = classNames(
    'popover-shell',
    !show && 'dismiss',
    layout.useOverlay !== false && 'with-overlay',
    className,
  );
  return createPortal(
    <div className={classes} style={colours}>
      <CSSTransition in={show} appear classNames={transitionName} timeout={exitDuration}>
        <PopoverWrapper {...layout} ref={wrapper} dismiss={!show} hidePopover={hide}>
          {children}
        </PopoverWrapper>
      </CSSTransition>
    </div>,
    host,
  );
}
