/** Visual states by name, each with the widths in pixels at which it is active. */
export type SizeQuery = Record<string, { minWidth?: number; maxWidth?: number }>;

/** The app's own visual states. */
export const mediaquery = {
  XXXXS: { minWidth: 0 },
  XXXS: { minWidth: 320 },
  XXS: { minWidth: 375 },
  XS: { minWidth: 425 },
  S: { minWidth: 768 },
  M: { minWidth: 1024 },
  L: { minWidth: 1366 },
  XL: { minWidth: 1600 },
  XXL: { minWidth: 1900 },
  XXXXXXL: { minWidth: 3840 },
} satisfies SizeQuery;

/** Returns the states active at a size. The height is accepted but unused. */
export function getActiveVisualStates(width: number, _height: number, query: SizeQuery): string[] {
  return Object.entries(query)
    .filter(
      ([, { minWidth = 0, maxWidth = Number.POSITIVE_INFINITY }]) => width >= minWidth && width <= maxWidth,
    )
    .map(([name]) => name);
}
