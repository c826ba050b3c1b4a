/** Where a popover's box goes next to the element that opened it. Pixels of the window throughout. */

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

const share = (keyword: string | undefined) => ({ center: 0.5, bottom: 1, right: 1 })[keyword ?? ''] ?? 0;

/** The box at its anchor, wherever the window ends. */
export function getposition(
  box: Pick<Rectangle, 'width' | 'height'>,
  target: Rectangle,
  { placement: [vertical, horizontal], targetPlacement, offset }: PlacementOptions,
): Rectangle {
  const [offsetX, offsetY] = typeof offset === 'number' ? [offset, offset] : offset;
  const anchorTop = target.top + target.height * share(targetPlacement[0]);
  const anchorLeft = target.left + target.width * share(targetPlacement[1]);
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

const overlapsAcross = (box: Rectangle, target: Rectangle) =>
  box.left <= target.left + target.width && target.left <= box.left + box.width;

const overlapsDown = (box: Rectangle, target: Rectangle) =>
  box.top < target.top + target.height && target.top < box.top + box.height;

interface Frame {
  width: number;
  height: number;
  border: number;
  offsetX: number;
}

/** Beside the target when the box would cover it and there is room; inside the window in any case. */
function sideStep(box: Rectangle, target: Rectangle, { width, border, offsetX }: Frame): Rectangle {
  let left = Math.max(box.left, border);
  if (overlapsAcross({ ...box, left }, target) && overlapsDown(box, target)) {
    const right = target.left + target.width;
    if (right + box.width + border < width) left = right + border;
    else if (target.left - box.width - border > 0) left = target.left - box.width - border - offsetX;
  }
  left = Math.max(left, border);
  return { ...box, left: left + box.width + 2 * border > width ? width - box.width - border : left };
}

/** Above the target when the box would leave the window below, or as low as it can stand. */
function keepInHeight(box: Rectangle, target: Rectangle, { height, border }: Frame): Rectangle {
  const top = Math.max(box.top, border);
  if (top + box.height + 2 * border <= height) return { ...box, top };
  const above = target.top - (box.height + 2 * border);
  return { ...box, top: above > 0 ? above : height - box.height - border };
}

/** The style of the box, which is measured at its natural size. With `autoHeight` it keeps its own height. */
export function position(
  element: HTMLElement,
  target: Element | Rectangle,
  options: PlacementOptions,
  autoHeight = false,
): BoxStyle {
  element.style.width = '';
  element.style.height = '';
  const natural = element.getBoundingClientRect();
  const targetBox = target instanceof Element ? target.getBoundingClientRect() : target;
  const { innerWidth, innerHeight } = element.ownerDocument.defaultView ?? window;
  const { borderOffset: border, offset, minWidth } = options;
  const frame: Frame = {
    width: innerWidth,
    height: innerHeight,
    border,
    offsetX: typeof offset === 'number' ? offset : offset[0],
  };
  const size = {
    width: Math.min(natural.width, innerWidth - 2 * border),
    height: Math.min(natural.height, innerHeight - 2 * border),
  };
  const first = sideStep(getposition(size, targetBox, options), targetBox, frame);
  const placed = sideStep(keepInHeight(first, targetBox, frame), targetBox, frame);
  const { height, ...style } = placed;
  return { ...style, ...(!autoHeight && { height }), ...(minWidth && { minWidth }) };
}
