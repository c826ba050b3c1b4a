/** The rules of a swipe. A position is counted in view widths; it grows as the finger moves left. */

/** Touch slop in pixels: smaller moves decide nothing. */
const slop = 3;
/** How far a slow swipe must go, in widths. */
const switchDistance = 0.6;
const resistanceRate = 0.7;

/** Whether a move is a horizontal swipe; undefined while it is too short to tell. */
export function isHorizontal(dx: number, dy: number): boolean | undefined {
  const [across, down] = [Math.abs(dx), Math.abs(dy)];
  return across > slop || down > slop ? across > down : undefined;
}

export interface Release {
  position: number;
  settled: number;
  /** Pixels per frame, positive to the right. */
  velocity: number;
}

/** Where a released swipe comes to rest, before bounds apply. */
export function releaseTarget(
  { position, settled, velocity }: Release,
  threshold: number,
  overshoot = 1,
): number {
  // From a whole position, a flick leads to the neighbour.
  if (Math.abs(velocity) > threshold)
    return velocity > 0 ? Math.ceil(position) - 1 : Math.floor(position) + 1;
  return Math.abs(position - settled) > switchDistance ? Math.round(position) * overshoot : settled;
}

/** Grows with the distance, ever more slowly, and stays below 1. */
const resisted = (distance: number) => 1 - Math.exp(-resistanceRate * distance);

export interface DisabledSides {
  /** No move to the previous page. */
  disableRight?: boolean | undefined;
  disableLeft?: boolean | undefined;
}

export const isTowardsDisabledSide = (position: number, { disableRight, disableLeft }: DisabledSides) =>
  Boolean(position < 0 ? disableRight : disableLeft);

/** A page dragged towards a disabled side follows for at most a quarter of its width. */
export function pageDragPosition(position: number, sides: DisabledSides): number {
  if (!isTowardsDisabledSide(position, sides)) return position;
  return (Math.sign(position) * resisted(Math.abs(position))) / 4;
}

export const clampToPanels = (position: number, last: number) => Math.max(0, Math.min(last, position));

export function panelDragPosition(position: number, last: number, hasResistance: boolean): number {
  const bound = clampToPanels(position, last);
  const excess = position - bound;
  return hasResistance ? bound + Math.sign(excess) * resisted(Math.abs(excess)) : bound;
}
