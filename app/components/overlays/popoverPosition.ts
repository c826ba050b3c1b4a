/** Positions a popover next to its anchor. All values are viewport pixels. */

export interface Rectangle {
  left: number;
  top: number;
  width: number;
  height: number;
}

export interface PlacementOptions {
  /** The box against the anchor point: "top", "center" or "bottom", then "left", "center" or "right". */
  placement: readonly string[];
  /** The anchor point on the target, in the same words. */
  targetPlacement: readonly string[];
  offset: number | readonly [number, number];
  /** Kept free between the box and the window's edges. */
  borderOffset: number;
  /** None when 0. */
  minWidth: number;
}

export interface BoxStyle {
  left: number;
  top: number;
  width: number;
  height?: number;
  minWidth?: number;
}

const anchorFraction = (keyword: string | undefined) =>
  ({ center: 0.5, bottom: 1, right: 1 })[keyword ?? ''] ?? 0;

/** Returns the box's position at its anchor, ignoring the viewport's edges. */
export function getposition(
  box: Pick<Rectangle, 'width' | 'height'>,
  target: Rectangle,
  { placement: [vertical, horizontal], targetPlacement, offset }: PlacementOptions,
): Rectangle {
  const [offsetX, offsetY] = typeof offset === 'number' ? [offset, offset] : offset;
  const anchorTop = target.top + target.height * anchorFraction(targetPlacement[0]);
  const anchorLeft = target.left + target.width * anchorFraction(targetPlacement[1]);
  const top =
    { bottom: anchorTop - box.height - offsetY, center: anchorTop - box.height / 2 }[vertical ?? ''] ??
    anchorTop + offsetY;
  const left =
    {
      right: anchorLeft - offsetX,
      left: anchorLeft - box.width - offsetX,
      center: anchorLeft - box.width / 2,
    }[horizontal ?? ''] ?? anchorLeft + offsetX;
  return { left: Math.floor(left), top: Math.floor(top), width: box.width, height: box.height };
}

const overlapsHorizontally = (box: Rectangle, target: Rectangle) =>
  box.left <= target.left + target.width && target.left <= box.left + box.width;

const overlapsVertically = (box: Rectangle, target: Rectangle) =>
  box.top < target.top + target.height && target.top < box.top + box.height;

interface Viewport {
  width: number;
  height: number;
  border: number;
  offsetX: number;
}

/** Moves the box beside the target if it would cover it and there is room; always clamps it to the viewport. */
function fitHorizontally(box: Rectangle, target: Rectangle, { width, border, offsetX }: Viewport): Rectangle {
  let left = Math.max(box.left, border);
  if (overlapsHorizontally({ ...box, left }, target) && overlapsVertically(box, target)) {
    const right = target.left + target.width;
    if (right + box.width + border < width) left = right + border;
    else if (target.left - box.width - border > 0) left = target.left - box.width - border - offsetX;
  }
  left = Math.max(left, border);
  return { ...box, left: left + box.width + 2 * border > width ? width - box.width - border : left };
}

/** Flips the box above the target if it would overflow the bottom, or else clamps it to the bottom edge. */
function fitVertically(box: Rectangle, target: Rectangle, { height, border }: Viewport): Rectangle {
  const top = Math.max(box.top, border);
  if (top + box.height + 2 * border <= height) return { ...box, top };
  const above = target.top - (box.height + 2 * border);
  return { ...box, top: above > 0 ? above : height - box.height - border };
}

/** Returns the box's style, measured at its intrinsic size. With `autoHeight` no height is set. */
export function position(
  element: HTMLElement,
  target: Element | Rectangle,
  options: PlacementOptions,
  autoHeight = false,
): BoxStyle {
  element.style.width = '';
  element.style.height = '';
  const intrinsic = element.getBoundingClientRect();
  const targetBox = target instanceof Element ? target.getBoundingClientRect() : target;
  const { innerWidth, innerHeight } = element.ownerDocument.defaultView ?? window;
  const { borderOffset: border, offset, minWidth } = options;
  const viewport: Viewport = {
    width: innerWidth,
    height: innerHeight,
    border,
    offsetX: typeof offset === 'number' ? offset : offset[0],
  };
  const size = {
    width: Math.min(intrinsic.width, innerWidth - 2 * border),
    height: Math.min(intrinsic.height, innerHeight - 2 * border),
  };
  const first = fitHorizontally(getposition(size, targetBox, options), targetBox, viewport);
  const placed = fitHorizontally(fitVertically(first, targetBox, viewport), targetBox, viewport);
  const { height, ...style } = placed;
  return { ...style, ...(!autoHeight && { height }), ...(minWidth && { minWidth }) };
}
