import type { CSSProperties } from 'react';
import { styleObject, textColorFor } from '#app/helpers/utils.ts';
import type { VisualConfiguration } from '#app/types/config.ts';

/** The colours of the header or the footer: its own style, or the event's main colour. */
export function getBarStyle(
  look: VisualConfiguration | null | undefined,
  bar: 'appHeader' | 'appFooter',
): CSSProperties {
  const own = look?.[bar]?.style;
  const mainColor = look?.global?.mainColor;
  const style = styleObject(own ?? (mainColor ? { backgroundColor: mainColor } : {}));
  const ground = style.backgroundColor;
  if (typeof ground !== 'string' || style.color) return style;
  const color = textColorFor(ground);
  // Accents are made for the event's pages and can vanish on its colour.
  return own ? { color, ...style } : ({ ...style, color, '--bloc-accent--color': color } as CSSProperties);
}
