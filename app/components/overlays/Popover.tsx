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
import { themeColours } from '../theme/themeStyles.ts';
import { useVisualConfiguration } from '../theme/VisualConfiguration.tsx';
import { type PopoverLayoutProps, PopoverWrapper } from './PopoverWrapper.tsx';

/** Time that a closed popover gets to leave the screen. */
const leavingTime = 1000;

export interface PopoverOperations {
  hide(result?: unknown): void;
  refresh(): void;
}

export interface PopoverProps extends PopoverLayoutProps {
  ref?: Ref<PopoverOperations>;
  show?: boolean | undefined;
  /** Asks to close, with the result of the content when it has one. */
  onhide?: ((result?: unknown) => void) | undefined;
  className?: string | undefined;
  transitionName?: string | undefined;
  /** For the body while the popover shows; each also with "-active" a turn later. */
  addClassNamesToBody?: readonly string[] | undefined;
  /** The content; a component gets `popover` and `onCompleted` to close itself. */
  children?: ReactNode;
}

/** A block of its own at the end of the page, as long as it is needed. */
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

/** True while shown, and until what was shown has left the screen. */
function useStay(show: boolean): boolean {
  const [stays, setStays] = useState(show);
  if (show && !stays) setStays(true);
  useEffect(() => {
    if (show || !stays) return undefined;
    const timer = setTimeout(() => setStays(false), leavingTime);
    return () => clearTimeout(timer);
  }, [show, stays]);
  return stays;
}

function useBodyClasses(names: readonly string[], show: boolean, stays: boolean): void {
  const list = names.join(' ');
  useEffect(() => {
    if (!list || !stays) return undefined;
    document.body.classList.add(...list.split(' '));
    return () => document.body.classList.remove(...list.split(' '));
  }, [list, stays]);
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

/** The colours of the event's popovers: at the end of the page they are out of reach of its style sheet. */
function useColours(): CSSProperties {
  const look = useVisualConfiguration();
  return useMemo(() => {
    const name = look?.global?.popoverTheme;
    const theme = look?.blocThemes?.find(({ id }) => id === name) ?? look?.defaultTheme;
    return theme ? themeColours(theme) : {};
  }, [look]);
}

const noNames: readonly string[] = [];

/** A floating box above the app, next to what it hangs from or where its class puts it. */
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

  const stays = useStay(show);
  const host = useHost(stays);
  const colours = useColours();
  useBodyClasses(addClassNamesToBody, show, stays);
  if (!host) return null;

  const classes = classNames(
    'popover-shell',
    !show && 'dismiss',
    layout.useOverlay !== false && 'with-overlay',
    className,
  );
  return createPortal(
    <div className={classes} style={colours}>
      <CSSTransition in={show} appear classNames={transitionName} timeout={leavingTime}>
        <PopoverWrapper {...layout} ref={wrapper} dismiss={!show} hidePopover={hide}>
          {children}
        </PopoverWrapper>
      </CSSTransition>
    </div>,
    host,
  );
}
