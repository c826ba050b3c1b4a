/*
 * Wraps its children in an element that shows a popover once the pointer has rested on it, and
 * hides it shortly after the pointer has left. The anchor is the whole visibility state: an
 * element means shown beside it, null means hidden. One timer serves both directions, so
 * scheduling a show drops a pending hide and the reverse.
 */
import {
  type CSSProperties,
  type ElementType,
  type ReactNode,
  type SyntheticEvent,
  useEffect,
  useRef,
  useState,
} from 'react';
import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { classNames } from '#app/helpers/classNames.ts';

interface TooltipControls {
  onHide(): void;
  /** Positions the tooltip again, after its size has changed. */
  refresh(): void;
}

export interface TooltipProps {
  /** A string is rendered as markup. */
  content: ReactNode | ((props: Omit<TooltipProps, 'content'> & TooltipControls) => ReactNode);
  component?: ElementType;
  className?: string;
  style?: CSSProperties;
  placement?: string;
  popoverClassName?: string;
  /** Replaces the delay before hiding, in milliseconds. */
  debug?: number;
  children?: ReactNode;
}

const showDelay = 500;
/**
 * Gives the pointer time to cross from the element to the tooltip, whose own hover handlers then
 * cancel the hiding.
 */
const hideDelay = 200;

export function Tooltip({ content, ...props }: TooltipProps) {
  const { component: Root = 'span', className, style, placement, popoverClassName, debug, children } = props;
  const [anchor, setAnchor] = useState<Element | null>(null);
  // The number itself has no meaning: refresh raises it so that the popover receives a changed
  // value.
  const [layoutStamp, setLayoutStamp] = useState(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const cancel = () => clearTimeout(timer.current);
  // Clears a pending timer when the component unmounts, so that it does not set state afterwards.
  useEffect(() => () => clearTimeout(timer.current), []);

  function schedule(target: Element | null, delay: number) {
    cancel();
    timer.current = setTimeout(() => setAnchor(target), delay);
  }

  const hover = {
    // While the tooltip is shown, entering only cancels a pending hide. Scheduling here would make
    // the tooltip's own body the anchor as soon as the pointer moved into it.
    onMouseEnter: ({ currentTarget }: SyntheticEvent) =>
      anchor ? cancel() : schedule(currentTarget, showDelay),
    // A debug value of 0 falls back to the usual 200 milliseconds, because || treats 0 as absent.
    onMouseLeave: () => schedule(null, debug || hideDelay),
  };
  const controls = { onHide: () => setAnchor(null), refresh: () => setLayoutStamp((stamp) => stamp + 1) };

  function renderContent() {
    if (typeof content === 'function') return content({ ...props, ...controls });
    return typeof content === 'string' ? <HtmlContent content={content} /> : content;
  }

  return (
    <>
      <Root className={className} style={style} {...hover}>
        {children}
      </Root>
      <Popover
        className={classNames('popovertooltip', popoverClassName && `${popoverClassName}-modal`)}
        show={anchor !== null}
        parent={anchor}
        placement={placement}
        layoutStamp={anchor && layoutStamp}
        useOverlay={false}
        autofocus={false}
        onhide={controls.onHide}
      >
        <div role="tooltip" {...hover}>
          {renderContent()}
        </div>
      </Popover>
    </>
  );
}
