const maxColumns = 10;
const maxLines = 4;
/** The width of an average character in em, at the size of the titles below columns. */
const characterWidth = 0.45;

/** Whether columns can stand above their titles in a chart that is `width` em wide. */
export function hasRoomForColumns(titles: string[], width: number): boolean {
  const lineLength = width / titles.length / characterWidth;
  return (
    titles.length <= maxColumns &&
    titles.every(
      (title) =>
        title.length <= lineLength * maxLines && title.split(/\s/).every((word) => word.length <= lineLength),
    )
  );
}
