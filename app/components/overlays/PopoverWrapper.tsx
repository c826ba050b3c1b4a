/*
 * Lays out an open popover and decides when it closes. Escape, the back button, clicks and the
 * content itself go through the dismiss manager's `close`, which may ask the can-close handlers
 * and then calls `hidePopover`; the owner answers by setting `dismiss`. The manager lives as long
 * as the component, while its functions are replaced after each render, so listeners and content
 * reach the current props through it. Dismissal removes the listeners and leaves the popover stack
 * at once, though the markup stays for the exit transition.
 */
import {
  type MouseEvent,
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { CloseOnNavigation } from './CloseOnNavigation.tsx';
import { PopoverContent } from './PopoverContent.tsx';
import { PopoverContext, PopoverDismissManager, PopoverIsClosing } from './PopoverContext.ts';
import { labelDialog, moveFocusInto, trapFocus } from './popoverFocus.ts';
import { position } from './popoverPosition.ts';
import { enterPopoverStack, isTopPopover } from './popoverStack.ts';
import { useCloseByClick } from './useCloseByClick.ts';

export interface PopoverLayoutProps {
  /** The anchor: an element or a selector. */
  parent?: Element | string | null | undefined;
  /** Vertical then horizontal keyword, as in "top center". */
  placement?: string | undefined;
  targetPlacement?: string | undefined;
  offset?: number | readonly [number, number] | undefined;
  borderOffset?: number | undefined;
  minWidth?: number | undefined;
  autoHeight?: boolean | undefined;
  /** False leaves the rest of the page usable. */
  useOverlay?: boolean | undefined;
  closeOnResize?: boolean | undefined;
  /** Changing this value repositions the popover. */
  layoutStamp?: unknown;
  onRefreshLayout?: (() => void) | undefined;
  /** False leaves the focus where it is. */
  autofocus?: boolean | undefined;
  /** The popover is open while the URL says so, and going back closes it without a guard. */
  hasOwnUrl?: boolean | undefined;
}

export interface PopoverWrapperProps extends PopoverLayoutProps {
  ref?: Ref<{ refresh(): void }>;
  show?: boolean | undefined;
  /** True during the exit transition. */
  dismiss?: boolean | undefined;
  hidePopover(result?: unknown): void;
  children?: ReactNode;
}

/** Stops propagation in the React tree only: the DOM event must still reach the external link handler. */
function stopReactPropagation(event: MouseEvent): void {
  // React asks this method before it calls the next handler up the tree, so overriding it ends
  // React's walk without touching the native event.
  event.isPropagationStopped = () => true;
}

export function PopoverWrapper({
  ref,
  show = true,
  dismiss = false,
  hidePopover,
  parent,
  placement = 'top center',
  targetPlacement = 'bottom center',
  offset = 10,
  borderOffset = 10,
  minWidth = 0,
  autoHeight,
  useOverlay = true,
  closeOnResize,
  layoutStamp,
  onRefreshLayout,
  autofocus = true,
  hasOwnUrl,
  children,
}: PopoverWrapperProps) {
  const content = useRef<HTMLDivElement>(null);
  const modal = useRef<HTMLDivElement>(null);
  const [popover] = useState(() => new PopoverDismissManager());
  // Taken during the first render, before the focus effect below moves the focus into the popover.
  const [opener] = useState(() => document.activeElement);
  // During the exit transition this is already false, so a second `close` resolves with false and
  // `hidePopover` isn't called twice.
  const isOpen = show && !dismiss;
  // `CloseOnNavigation` relies on the router, so it is left out where none is injected.
  const isInRouter = useInjected('router', null) !== null;

  // A selector is looked up at each call, so an anchor that has been replaced in the meantime is
  // still found.
  const findTarget = () => (typeof parent === 'string' ? document.querySelector(parent) : (parent ?? null));

  function place() {
    const target = findTarget();
    // Without an anchor no inline position is set, which leaves the placing to the class, and
    // `onRefreshLayout` isn't called either.
    if (!content.current || !target) return;
    const options = {
      placement: placement.split(' '),
      targetPlacement: targetPlacement.split(' '),
      offset,
      borderOffset,
      minWidth,
    };
    // Numbers become CSS lengths: 120 turns into "120px".
    const pixels = Object.entries(position(content.current, target, options, autoHeight)).map(
      ([name, value]) => [name, `${value}px`],
    );
    Object.assign(content.current.style, Object.fromEntries(pixels));
    onRefreshLayout?.();
  }

  async function close(result?: unknown): Promise<boolean> {
    if (!isOpen) return false;
    try {
      // Only a truthy result skips the handlers; false, 0 or an empty string is treated like no
      // result. A handler that throws ends up in the catch below and keeps the popover open.
      if (!result && !(await popover.canClose())) return false;
      hidePopover(result);
      return true;
    } catch (error) {
      getLogger('UI').error('a popover stays open: what it holds cannot tell whether it may close', error);
      return false;
    }
  }

  // Has no dependency list on purpose: `close` and `place` capture the props of their render and
  // would go stale. Layout effects of children run before this one, so on mount they still meet
  // the manager's default `close`, which resolves with false.
  useLayoutEffect(() => {
    popover.close = close;
    popover.refreshLayout = place;
  });
  useImperativeHandle(ref, () => ({ refresh: () => popover.refreshLayout() }), [popover]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: positioned on mount and when layoutStamp changes
  useLayoutEffect(place, [layoutStamp]);

  const onResize = useEffectEvent(() => {
    // Closing on resize calls `hidePopover` directly, so the can-close handlers have no say.
    if (closeOnResize) hidePopover();
    else requestAnimationFrame(() => popover.refreshLayout());
  });
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'Escape') {
      event.preventDefault();
      popover.close();
    } else if (event.key === 'Tab' && useOverlay && autofocus && modal.current) {
      trapFocus(modal.current, event);
    }
  });
  // Depends only on being open: running again at each render would leave and re-enter the stack,
  // and could change which popover is on top.
  useEffect(() => {
    if (!isOpen) return undefined;
    const { id, leave } = enterPopoverStack();
    const resize = () => onResize();
    const keydown = (event: KeyboardEvent) => {
      // Each open popover listens on the document, but only the topmost may react, so one Escape
      // closes one popover.
      if (isTopPopover(id)) onKeyDown(event);
    };
    const backbutton = (event: Event) => {
      event.preventDefault();
      if (isTopPopover(id)) popover.close();
    };
    window.addEventListener('resize', resize);
    document.addEventListener('keydown', keydown);
    document.addEventListener('backbutton', backbutton);
    return () => {
      leave();
      window.removeEventListener('resize', resize);
      document.removeEventListener('keydown', keydown);
      document.removeEventListener('backbutton', backbutton);
    };
  }, [isOpen, popover]);

  const name = useEffectEvent((box: HTMLElement) => labelDialog(box, findTarget(), useOverlay));
  useEffect(() => {
    if (!isOpen || !autofocus || !modal.current) return undefined;
    name(modal.current);
    // The returned function is the effect's cleanup, so it runs when dismissal starts, not after
    // the exit transition.
    return moveFocusInto(modal.current, opener);
  }, [isOpen, autofocus, opener]);

  // The capture handlers below run before the bubbling `closeByClick`, so the press and any click
  // inside the content are recorded by the time it decides. This matters because clicks in the
  // content also bubble up to the container.
  const { rememberPress, rememberClick, closeByClick } = useCloseByClick(content, () => popover.close());

  return (
    <PopoverContext value={popover}>
      <PopoverIsClosing value={dismiss}>
        {/* biome-ignore-start lint/a11y: the keyboard closes it with Esc */}
        <div
          className="popover-wrapper-content"
          onMouseDownCapture={rememberPress}
          onClick={stopReactPropagation}
        >
          <div className="popover-overlay" onClick={closeByClick} />
          <div className="popover-container" onClick={closeByClick}>
            <div className="popover-content" ref={content} onClickCapture={rememberClick}>
              <div className="popover-modal" ref={modal} tabIndex={-1}>
                {isInRouter && <CloseOnNavigation hasOwnUrl={hasOwnUrl} />}
                <PopoverContent popover={popover} isClosing={dismiss}>
                  {children}
                </PopoverContent>
              </div>
            </div>
          </div>
        </div>
        {/* biome-ignore-end lint/a11y: the keyboard closes it with Esc */}
      </PopoverIsClosing>
    </PopoverContext>
  );
}
