import type { CSSProperties } from 'react';
import { styleObject, textColorFor } from '#app/helpers/utils.ts';
import type { VisualConfiguration } from '#app/types/config.ts';

/** The colours of the header or the footer: its own style, or the event's main colour. */
export function getBarStyle(
  visualConfiguration: VisualConfiguration | null | undefined,
  bar: 'appHeader' | 'appFooter',
): CSSProperties {
  const own = visualConfiguration?.[bar]?.style;
  const mainColor = visualConfiguration?.global?.mainColor;
  const style = styleObject(own ?? (mainColor ? { backgroundColor: mainColor } : {}));
  const background = style.backgroundColor;
  if (typeof background !== 'string' || style.color) return style;
  const color = textColorFor(background);
  // The accent colour is chosen for pages and may be unreadable on the main colour.
  return own ? { color, ...style } : ({ ...style, color, '--bloc-accent--color': color } as CSSProperties);
}
