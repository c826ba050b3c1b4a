/** Up to this many pages, all have a link. */
const maxPlainPages = 9;

/** Returns the page indexes that a pager shows, with a name for each gap. */
export function formatPager(pageCount: number, selected: number): (number | 'gap-before' | 'gap-after')[] {
  const count = Math.ceil(pageCount);
  if (count <= maxPlainPages) return Array.from({ length: count }, (_, index) => index);
  const current = selected >= 0 && selected < count ? selected : 0;
  return [
    ...(current > 3 ? ([0, 'gap-before'] as const) : []),
    ...[current - 2, current - 1, current, current + 1].filter((index) => index >= 0 && index < count),
    ...(current < count - 3 ? (['gap-after', count - 1] as const) : []),
  ];
}
