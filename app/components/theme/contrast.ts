/**
 * Readable colours, worked out when a theme is applied. Organisers may write any CSS colour, so the browser measures
 * them. What it can't tell, such as a variable that no page defines yet, stays as the theme has it.
 */

import type { StyleRecord } from '#app/types/config.ts';

type Colour = StyleRecord[string];

/** Returns the colour as it is on a background in a bloc. */
function compute(colour: string, background = ''): string {
  const probe = document.createElement('i');
  probe.className = 'bloctheme';
  probe.style.setProperty('--color-bg', background);
  probe.style.backgroundColor = colour;
  document.body.append(probe);
  const computed = getComputedStyle(probe).backgroundColor;
  probe.remove();
  return computed;
}

/** The background that the base styles give a card on a background. */
export const surfaceOn = (background: string): string => compute('var(--color-surface)', background);

interface Measure {
  /** WCAG's relative luminance, from 0 for black to 1 for white, with the 0.05 that its ratios add. */
  light: number;
  alpha: number;
}

const measures = new Map<Colour, Measure>();

function measure(colour: Colour): Measure {
  const known = measures.get(colour);
  if (known) return known;
  const computed = compute(`color(from ${colour} xyz x y z / alpha)`);
  const [, y, alpha = 1] = /^color\(\S+ \S+ (\S+) [^ )]+(?: \/ (.+))?\)/.exec(computed) ?? [];
  const result = { light: Number(y) + 0.05, alpha: Number(alpha) };
  if (!String(colour).includes('var(')) measures.set(colour, result);
  return result;
}

/** The WCAG contrast ratio, or NaN if the browser can't tell. */
export function contrast(one: Colour, other: Colour): number {
  const ratio = measure(one).light / measure(other).light;
  return Math.max(ratio, 1 / ratio);
}

const percent = (share: number) => `${Math.floor(1000 * share) / 10}%`;

/** What is seen of a background that may be translucent. */
export function seen(background: Colour, behind: Colour, text?: Colour): Colour {
  const { alpha } = measure(background);
  if (alpha === 1) return background;
  // A text that can't be read on the page was chosen for something else behind it, such as a picture.
  const picture = contrast(text, '#fff') > contrast(text, '#000') ? '#fff' : '#000';
  const base = contrast(text, behind) < 3 ? picture : behind;
  return `color-mix(in srgb, rgb(from ${background} r g b / 1) ${percent(alpha)}, ${base})`;
}

/** White or black, whichever can be read on a fill. */
export const textOn = (fill: Colour): Colour =>
  fill && `oklch(from color(from ${fill} xyz y y y) calc((0.5685 - l) * 999) 0 0)`;

/** Higher than WCAG's 4.5, since a page's tints are closer to its texts than its background. */
export const pageRatio = 5.2;

/** Mixes a colour with as much white or black as it needs on a background, on the same side of it as the text there. */
export function readable(colour: Colour, background: Colour, text?: Colour, ratio = pageRatio): Colour {
  const behind = measure(background).light;
  const isLight = contrast(text, background) >= 3 ? measure(text).light > behind : behind < 0.23;
  const [end, wanted] = isLight ? [1.05, behind * ratio] : [0.05, behind / ratio];
  const share = (end - wanted) / (end - measure(colour).light);
  return share < 1
    ? `color-mix(in xyz, ${colour} ${percent(Math.max(0, share))}, ${isLight ? '#fff' : '#000'})`
    : colour;
}

/** Darkens a fill on which white text can nearly be read. */
export const fillFor = (colour: Colour, ratio = 4.55): Colour =>
  contrast(colour, '#fff') >= 3 && measure(colour).alpha === 1
    ? readable(colour, '#fff', undefined, ratio)
    : colour;
