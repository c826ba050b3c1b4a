import type { CSSProperties } from 'react';

export interface StickyState {
  isSticky: boolean;
  wasSticky: boolean;
  distanceFromTop: number;
  distanceFromBottom: number;
  /** The content's height. */
  calculatedHeight: number;
  /** For the content's outermost element. */
  style: CSSProperties;
}

export interface StickyOptions {
  topOffset?: number | undefined;
  bottomOffset?: number | undefined;
  /** Measures against the container's own scrolling instead of the window's. */
  relative?: boolean | undefined;
  disableHardwareAcceleration?: boolean | undefined;
}

/** All in pixels. */
export interface StickyMeasures {
  /** The container's edges in the window. */
  distanceFromTop: number;
  distanceFromBottom: number;
  /** The event came from the container, not from the window. */
  isFromContainer: boolean;
  /** `fixedTop` is the container's top edge as a fixed element's `top` counts it. */
  container: { scrollTop: number; scrollHeight: number; fixedTop: number };
  /** `offset` is the content's natural place, from the start of what the container scrolls. */
  placeholder: { offset: number; left: number; width: number };
  contentHeight: number;
}

export const notSticky: StickyState = {
  isSticky: false,
  wasSticky: false,
  distanceFromTop: 0,
  distanceFromBottom: 0,
  calculatedHeight: 0,
  style: {},
};

export function getStickyState(
  wasSticky: boolean,
  measures: StickyMeasures,
  { topOffset = 0, bottomOffset = 0, relative, disableHardwareAcceleration }: StickyOptions,
): StickyState {
  const { container, placeholder, contentHeight } = measures;
  const distanceFromTop = relative ? placeholder.offset - container.scrollTop : measures.distanceFromTop;
  const bottom = relative ? container.scrollHeight - container.scrollTop : measures.distanceFromBottom;
  const isSticky =
    relative && !measures.isFromContainer
      ? wasSticky
      : distanceFromTop <= -topOffset && measures.distanceFromBottom > -bottomOffset;
  // Once there is no room left, the content slides out with the container's end.
  const roomBelow = measures.distanceFromBottom - bottomOffset - contentHeight;
  const restingTop = relative ? container.fixedTop : 0;
  const fixed: CSSProperties = {
    position: 'fixed',
    top: roomBelow > 0 ? restingTop : roomBelow,
    left: placeholder.left,
    width: placeholder.width,
    ...(!disableHardwareAcceleration && { transform: 'translateZ(0)' }),
  };
  return {
    isSticky,
    wasSticky,
    distanceFromTop,
    distanceFromBottom: bottom - contentHeight,
    calculatedHeight: contentHeight,
    style: isSticky ? fixed : {},
  };
}
