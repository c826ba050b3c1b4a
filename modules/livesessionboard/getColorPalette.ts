import type { VisualConfiguration } from '#app/types/config.ts';

/** The event's colours, which the editors offer as presets. */
export function getColorPalette(visualconfig: VisualConfiguration | null | undefined): string[] {
  const { mainColor, colorPalette } = visualconfig?.global ?? {};
  return [...(mainColor ? [mainColor] : []), ...(colorPalette ?? []).map(({ colorCode }) => colorCode)];
}
