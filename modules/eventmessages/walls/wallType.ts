import type { ElementSize } from '#app/components/layout/useElementSize.ts';

/** How large the type of a wall is, in pixels: so that messages as long as most forms allow fill its screen. */

const longMessage = 140;
const smallest = 16;

/** The estimated height of a long message, with its author and the card around them. */
function heightOf(type: number, width: number): number {
  const lines = (longMessage * 0.52 * type) / (width - 2 * type) + 1;
  return (1.3 * lines + 4.2) * type;
}

/** For a column in which messages follow one another. */
export function columnType({ width, height }: ElementSize, space: number): number {
  const usual = Math.min(56, Math.max(smallest, width * 0.064));
  const roomLeft = (type: number) => (height + space) % (heightOf(type, width) + space);
  const types = Array.from({ length: 16 }, (_none, step) => Math.max(smallest, usual * (1.1 - step * 0.02)));
  return types.reduce((best, type) => (roomLeft(type) < roomLeft(best) ? type : best));
}

export interface BoardLayout {
  columns: number;
  rows: number;
  type: number;
}

const typesOfBoard = Array.from({ length: 60 }, (_none, step) => 80 * 0.97 ** step);

/** The arrangement of `count` messages with the largest type. */
function arrange({ width, height }: ElementSize, count: number, space: number): BoardLayout {
  return Array.from({ length: count }, (_none, index) => {
    const columns = index + 1;
    const rows = Math.ceil(count / columns);
    const cell = {
      width: (width + space) / columns - space,
      height: (height + space) / rows - space,
    };
    const type = typesOfBoard.find(
      (size) => cell.width > 12 * size && heightOf(size, cell.width) <= cell.height,
    );
    return { columns, rows, type: type ?? 0 };
  }).reduce((best, layout) => (layout.type > best.type ? layout : best));
}

/** Messages that would be too small to read from the back of a hall take turns, in pages of about the same size. */
export function boardLayout(size: ElementSize, count: number, space: number): BoardLayout {
  const readable = Math.max(smallest, Math.min(size.width, size.height) / 50);
  for (let pages = 1; ; pages++) {
    const perPage = Math.ceil(count / pages);
    const layout = arrange(size, perPage, space);
    if (layout.type >= readable || perPage === 1) return { ...layout, type: Math.max(smallest, layout.type) };
  }
}
