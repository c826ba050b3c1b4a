/** The town on its river, by day and in the evening. */
import { randomFor } from '../random.ts';
import { circle, path, picture, rect, times } from './svg.ts';

export interface Sky {
  sky: string;
  far: string;
  water: string;
  ripple: string;
  sun: string;
  /** How strongly the sky's colour tints the houses. */
  dusk: number;
  /** How many windows are lit. */
  lit: number;
}

export const day: Sky = {
  sky: '#2440d0',
  far: '#4059dd',
  water: '#1a2f9f',
  ripple: '#5c74ea',
  sun: '#f6c25b',
  dusk: 0,
  lit: 0.2,
};

export const evening: Sky = {
  sky: '#4a2f5e',
  far: '#5f4072',
  water: '#33203f',
  ripple: '#8a6a9c',
  sun: '#f08a5d',
  dusk: 0.45,
  lit: 0.5,
};

const walls = ['#f7f1e3', '#ee8a68', '#f3d9a4', '#ffffff', '#d9573f', '#c9d3fb', '#f1b79b', '#e9e3d3'];
const roofs = ['#8c3b2d', '#3c4a63', '#5f3a4a', '#2d3a55'];
const awnings = ['#2440d0', '#2f7d6b', '#d9573f', '#e0a234'];
const leaves = ['#2f7d6b', '#3f9079', '#25675a', '#7fae6a'];
const glass = '#33447a';
/**
 * The ground line as a y coordinate: houses, skyline and trees rise from it, the river goes down
 * from it. The crane and spire paths spell out 380 themselves, so they must change together with
 * this value.
 */
const QUAY = 380;

/**
 * Needs the full six-digit form: a short '#fff' would give NaN for blue, as no digits are left
 * from position 5.
 */
const channels = (colour: string) =>
  [1, 3, 5].map((start) => Number.parseInt(colour.slice(start, start + 2), 16));

/** Blends a colour with another one. */
function mixed(colour: string, over: string, amount: number): string {
  const above = channels(over);
  // Moves a channel towards the other colour, so 0 keeps it and 1 replaces it. A white wall in the
  // evening has 255 + (74 - 255) * 0.45 = 173.55 for red, rounded to 174, or "ae".
  const mix = (value: number, index: number) => Math.round(value + (above[index]! - value) * amount);
  return `#${channels(colour)
    .map((value, index) => mix(value, index).toString(16).padStart(2, '0'))
    .join('')}`;
}

/** One house on the quay: a wall, one of three roof shapes, rows of windows and a shop. */
function house(x: number, index: number, { sky, dusk, lit }: Sky): { svg: string; width: number } {
  // The seed holds the index but not the sky, so day and evening show the same buildings. Each
  // draw moves the sequence on: adding or reordering one changes what follows it. A window lit at
  // 0.2 also stays lit at 0.5, because the same draw is compared with a higher limit.
  const random = randomFor(`house:${index}`);
  const dim = (colour: string) => mixed(colour, sky, dusk);
  const floors = random.int(3, 5);
  const columns = random.int(2, 4);
  const width = columns * 26 + 16;
  const height = floors * 38 + 14;
  const top = QUAY - height;
  const roof = dim(random.pick(roofs));
  const gable = path(`M${x - 3} ${top}l${width / 2 + 3}-34 ${width / 2 + 3} 34Z`, roof);
  const mansard = path(`M${x - 2} ${top}l8-26h${width - 12}l8 26Z`, roof);
  const flat = rect(x - 3, top - 6, width + 6, 8, roof) + rect(x + width - 24, top - 22, 10, 18, roof);
  // One row fewer than there are floors, since the shop fills the ground floor. With 3 columns,
  // window 4 falls in column 1 of row 1, at x + 39 and top + 52.
  const windows = times((floors - 1) * columns, (window) => {
    const left = x + 13 + (window % columns) * 26;
    const up = top + 14 + Math.floor(window / columns) * 38;
    return rect(left, up, 12, 20, random.chance(lit) ? '#f6c25b' : dim(glass), ' rx="1.5"');
  });
  const shop = rect(x + 8, QUAY - 30, width - 16, 30, dim(glass));
  const awning = path(`M${x + 5} ${QUAY - 34}h${width - 10}l4 12h-${width - 2}Z`, dim(random.pick(awnings)));
  // Steps of 3 through 8 colours visit them all before one repeats: 0, 3, 6, 1, 4, 7, 2, 5.
  // Neighbours therefore differ without using up a random draw.
  const wall = rect(x, top, width, height, dim(walls[(index * 3) % walls.length]!));
  return { svg: wall + random.pick([gable, mansard, flat]) + windows + shop + awning, width };
}

function houses(sky: Sky): string {
  let svg = '';
  for (let x = -12, index = 0; x < 1600; index++) {
    const next = house(x, index, sky);
    svg += next.svg;
    // Streets open between the rows.
    x += next.width + (index % 4 === 3 ? 46 : 0);
  }
  return svg;
}

function skyline(far: string): string {
  const random = randomFor('skyline');
  let svg = '';
  for (let x = -20; x < 1600; ) {
    const width = random.int(50, 120);
    const height = random.int(150, 270);
    // The extra unit lets each block overlap the next, so no thin line of sky shows between them.
    svg += rect(x, QUAY - height, width + 1, height, far);
    x += width;
  }
  const crane = path('M316 380V96h10l96 26v6h-90v252Zm0-250h-46v-10h46Z', far);
  const spire = path('M1380 380V150l16-70 16 70v230Z', far);
  return svg + crane + spire;
}

function trees(): string {
  const random = randomFor('trees');
  let svg = '';
  for (let x = 40; x < 1600; x += random.int(90, 190)) {
    const size = random.int(34, 52);
    // For a size of 40 the trunk runs from y 348 to 388 and the crown from 302 to 366, which hides
    // the top of the trunk.
    const crown = `cx="${x}" cy="${QUAY + 8 - size * 1.35}" rx="${size * 0.62}" ry="${size * 0.8}"`;
    svg += `${rect(x - 3, QUAY + 8 - size, 6, size, '#5f3a2d')}<ellipse ${crown} fill="${random.pick(leaves)}"/>`;
  }
  return svg;
}

function river({ water, ripple }: Sky): string {
  const random = randomFor('river');
  let svg = rect(0, QUAY, 1600, 16, '#f7f1e3') + rect(0, QUAY + 16, 1600, 26, '#d8cfbb');
  for (let x = 0; x < 1600; x += 64) svg += rect(x, QUAY + 16, 2, 26, '#c4b99f');
  svg += rect(0, QUAY + 42, 1600, 140, water);
  for (let index = 0; index < 46; index++) {
    const [x, y, width] = [random.int(-20, 1580), QUAY + random.int(54, 174), random.int(26, 120)];
    svg += rect(x, y, width, 3, ripple, ' rx="1.5" opacity=".7"');
  }
  return svg;
}

const at = (x: number, y: number, boat: string) => `<g transform="translate(${x} ${QUAY + y})">${boat}</g>`;

const barge = [
  rect(38, -26, 44, 22, '#f3d9a4'),
  rect(88, -20, 36, 16, '#ee8a68'),
  rect(130, -26, 34, 22, '#c9d3fb'),
  rect(186, -40, 40, 36, '#fff'),
  rect(194, -32, 24, 12, glass),
  path('M0-6h250l-18 30H22Z', '#d9573f'),
  path('M6 4h238l-3 5H9Z', '#fff', ' opacity=".7"'),
].join('');

const sailboat = [
  path('M30-86v70H-8Z', '#fff'),
  path('M36-70v54h34Z', '#f3d9a4'),
  path('M-16-10h94L62 10H2Z', '#2d3a55'),
].join('');

/**
 * SVG paints in document order, so this list runs from back to front. The river comes after the
 * trees because its quay wall covers the last 8 units of their trunks, and the boats come last to
 * lie on the water.
 */
export const town = (sky: Sky): string =>
  picture(
    1600,
    560,
    [
      rect(0, 0, 1600, 560, sky.sky),
      circle(1216, 92, 62, sky.sun),
      skyline(sky.far),
      houses(sky),
      trees(),
      river(sky),
      at(640, 92, barge),
      at(300, 110, sailboat),
      at(1250, 84, sailboat),
    ].join(''),
  );
