import type { CSSProperties } from 'react';
import { seen, textOn } from '#app/components/theme/contrast.ts';
import { pageGround } from '#app/components/theme/themeColours.ts';
import { hexToRgb, styleObject, textColorFor } from '#app/helpers/utils.ts';
import type { VisualConfiguration } from '#app/types/config.ts';

/** The colours of the header or the footer: its own style, or the event's main colour. */
export function getBarStyle(
  visualConfiguration: VisualConfiguration | null | undefined,
  bar: 'appHeader' | 'appFooter',
): CSSProperties {
  const own = visualConfiguration?.[bar]?.style;
  const mainColor = visualConfiguration?.global?.mainColor;
  const style = styleObject(own ?? (mainColor ? { backgroundColor: mainColor } : {}));
  // Parts of the bar repeat its background, which would add up if it were translucent.
  const background = seen(style.backgroundColor, pageGround(visualConfiguration ?? {}), style.color);
  if (background) style.backgroundColor = background;
  if (typeof background !== 'string' || style.color) return style;
  const color = hexToRgb(background) ? textColorFor(background) : String(textOn(background));
  // The accent colour is chosen for pages and may be unreadable on the main colour.
  return own ? { color, ...style } : ({ ...style, color, '--bloc-accent--color': color } as CSSProperties);
}
