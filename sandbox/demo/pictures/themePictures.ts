/** One picture for each theme of the event. */
import type { Theme } from '../themes.ts';
import { circle, path, picture, rect, times } from './svg.ts';

const glass = '#33447a';
const ink = '#1d2433';
const brick = '#d9573f';
const sun = '#f6c25b';
const skins = ['#f6d3bd', '#8f5a3b', '#d99f73', '#6b4230', '#eebd98'];
const cloths = [sun, '#2440d0', '#2f7d6b', '#ffffff', '#ee8a68'];

const sea = (colour: string, tint: string) => {
  // Row 0 starts at y = 134 with opacity 0.35 and row 3 at 230 with 0.95, so the sea deepens
  // towards the bottom. One curve and eight repeats of 50 run from -40 to 410, past both edges.
  const wave = (row: number) =>
    path(
      `M-40 ${134 + row * 32}q25-26 50 0${'t50 0'.repeat(8)}V260H-40Z`,
      colour,
      ` opacity="${0.35 + row * 0.2}"`,
    );
  const boat =
    path('M150 108h110l-16 30h-78Z', brick) + path('M200 30v70h-44Z', '#fff') + path('M208 48v52h30Z', tint);
  return circle(300, 70, 34, sun) + times(4, wave) + boat;
};

const shop = (colour: string) => {
  // Seven of 38.6 make up the awning's width of 270, from 110 to 380.
  const scallop = (index: number) =>
    path(`M${110 + index * 38.6} 100h38.6v14a19.300 19.300 0 0 1-38.600 0Z`, index % 2 ? '#fff' : colour);
  return [
    circle(76, 70, 40, sun),
    rect(130, 100, 230, 120, '#fff'),
    path('M110 100 140 56h210l30 44Z', colour),
    times(7, scallop),
    rect(160, 150, 50, 70, glass),
    rect(236, 150, 96, 40, glass),
    rect(0, 220, 400, 20, '#e9b89c'),
  ].join('');
};

const seedlings = (colour: string) => {
  // One height for each of the five sprouts drawn below; more sprouts need more heights.
  const heights = [70, 110, 84, 124, 60];
  const sprout = (index: number) => {
    const x = 60 + index * 70;
    const height = heights[index]!;
    const stem = `<path d="M${x} 166v-${height}" stroke="${colour}" stroke-width="6"/>`;
    // The stem ends at 166 - height, and the leaves branch off 24 and 10 below that, the second
    // one on the other side.
    const leaves = `M${x} ${190 - height}c-34 0-38-26-38-36 26 0 38 12 38 36Zm0-14c34 0 38-26 38-36-26 0-38 12-38 36Z`;
    return stem + path(leaves, index % 2 ? '#7fae6a' : colour);
  };
  // Remainders scatter the stones without chance: offsets of 0, 7, 14 and 5 in height, radii of 5,
  // 6, 7 and 5.
  const stone = (index: number) =>
    circle(90 + index * 80, 200 + ((index * 7) % 16), 5 + (index % 3), '#a4775a');
  return (
    rect(0, 170, 400, 70, '#7a5238') + rect(0, 164, 400, 12, colour) + times(5, sprout) + times(4, stone)
  );
};

const wall = (colour: string) => {
  const bricks = [colour, '#c98a4b', '#e0b66c', '#b4472b'];
  // The top course stops after four bricks, at x = 260, which leaves room for the hammer. Odd
  // courses shift by 36, about half the step of 74, so the joints don't line up.
  const course = (row: number) =>
    times(row ? 6 : 4, (column) =>
      rect(
        -30 + column * 74 + (row % 2) * 36,
        104 + row * 34,
        68,
        28,
        bricks[(row + column) % 4]!,
        ' rx="3"',
      ),
    );
  // The head turns about its own centre, (362, 21), so a head that moves needs a new centre as
  // well.
  const hammer =
    path('M300 96 352 26l14 10-52 70Z', '#5f3a2d') +
    rect(334, 6, 56, 30, '#3c4a63', ' rx="4" transform="rotate(36 362 21)"');
  return times(4, course) + hammer;
};

const bicycle = (colour: string, tint: string) =>
  [
    rect(0, 196, 400, 44, colour),
    times(6, (index) => rect(index * 70, 214, 40, 5, '#fff')),
    `<g fill="none" stroke="${ink}" stroke-width="8"><circle cx="130" cy="154" r="40"/><circle cx="270" cy="154" r="40"/></g>`,
    `<path d="M130 154 168 88h76l26 66M168 88l36 66h-74m74 0 40-66m-8-22h26" fill="none" stroke="${brick}" stroke-width="9" stroke-linejoin="round" stroke-linecap="round"/>`,
    rect(143, 77, 46, 10, ink, ' rx="5"'),
    circle(278, 52, 12, sun),
    circle(296, 54, 10, '#ee8a68'),
    path('M250 60h58v34h-46Z', tint, ` stroke="${ink}" stroke-width="4"`),
  ].join('');

const neighbours = (colour: string) => {
  const window = (index: number) => {
    const [column, row] = [index % 4, Math.floor(index / 4)];
    const [x, y] = [72 + column * 68, 48 + row * 62];
    // Leaves four of the twelve windows dark and empty, along diagonals.
    if ((row + column) % 3 === 2) return rect(x, y, 48, 46, glass, ' rx="3"');
    const head = circle(x + 24, y + 20, 9, skins[(row * 3 + column * 2) % 5]!);
    const shoulders = path(`M${x + 8} ${y + 46}a16 16 0 0 1 32 0Z`, cloths[(row * 2 + column) % 5]!);
    return rect(x, y, 48, 46, '#fdf3dc', ' rx="3"') + head + shoulders;
  };
  return rect(50, 30, 300, 210, colour) + times(12, window);
};

/**
 * The keys are those of the themes; a theme without a drawing gets a plain field of its tint.
 */
const drawings: Record<string, (colour: string, tint: string) => string> = {
  water: sea,
  shade: shop,
  soil: seedlings,
  reuse: wall,
  streets: bicycle,
  together: neighbours,
};

export const themePicture = ({ key, colour, tint }: Theme): string =>
  picture(400, 240, rect(0, 0, 400, 240, tint) + (drawings[key]?.(colour, tint) ?? ''));
