/** The large drawings: the town on its river, one picture for each theme, the plan of the hall, the event's sign. */
import { randomFor } from './random.ts';
import { escapeXml } from './text.ts';
import type { Theme } from './themes.ts';

/**
 * With slice the drawing fills its frame and loses what does not fit. xMidYMax keeps the bottom
 * and the middle, so a very wide frame cuts off the sky and not the foreground.
 */
const svg = (width: number, height: number, body: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" preserveAspectRatio="xMidYMax slice">${body}</svg>`;

/**
 * The text in more is pasted right behind the fill attribute, so it has to start with a space.
 */
const rect = (x: number, y: number, width: number, height: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}"${more}/>`;

/**
 * The colours that change with the time of day. Walls, roofs, trees and boats keep theirs, and
 * nothing here enters a random draw, so day and evening show the same town.
 */
export interface Sky {
  sky: string;
  far: string;
  water: string;
  ripple: string;
  sun: string;
}

export const day: Sky = {
  sky: '#2440d0',
  far: '#4059dd',
  water: '#1a2f9f',
  ripple: '#5c74ea',
  sun: '#f6c25b',
};
export const evening: Sky = {
  sky: '#4a2f5e',
  far: '#644577',
  water: '#33203f',
  ripple: '#8a6a9c',
  sun: '#f08a5d',
};

const walls = ['#f7f1e3', '#ee8a68', '#f3d9a4', '#ffffff', '#d9573f', '#c9d3fb', '#f1b79b', '#e9e3d3'];
const roofs = ['#8c3b2d', '#3c4a63', '#5f3a4a', '#2d3a55'];

/** One house front on the quay: a wall, a roof of one of three shapes, rows of windows, a door. */
function house(x: number, base: number, index: number): { drawn: string; width: number } {
  // The series is named after the index, so a house has its own draws, and a change to them does
  // not disturb those of its neighbours. Within the house the order counts: an added or moved draw
  // alters the ones after it.
  const random = randomFor(`house:${index}`);
  const floors = random.int(3, 5);
  const columns = random.int(2, 4);
  // Three columns and four floors give a front 94 wide and 166 high. The windows below repeat at
  // the same steps of 26 and 38, so these numbers have to change together.
  const width = columns * 26 + 16;
  const height = floors * 38 + 14;
  const top = base - height;
  // Steps of 3 through the eight walls visit 0, 3, 6, 1, 4, 7, 2, 5, so neighbours differ and a
  // colour returns after eight houses. With a number of walls divisible by 3, two thirds of them
  // would never appear.
  const wall = walls[(index * 3) % walls.length]!;
  const roof = random.pick(roofs);
  const shape = random.int(0, 2);
  const parts = [rect(x, top, width, height, wall)];
  if (shape === 0)
    parts.push(`<path fill="${roof}" d="M${x - 3} ${top}l${width / 2 + 3}-34 ${width / 2 + 3} 34Z"/>`);
  if (shape === 1) parts.push(`<path fill="${roof}" d="M${x - 2} ${top}l8-26h${width - 12}l8 26Z"/>`);
  if (shape === 2)
    parts.push(rect(x - 3, top - 6, width + 6, 8, roof), rect(x + width - 24, top - 22, 10, 18, roof));
  // One row fewer than there are floors, because the ground floor belongs to the door and its
  // awning. With four floors the last windows end 110 below the top, and the awning starts at 132.
  for (let floor = 0; floor < floors - 1; floor++) {
    for (let column = 0; column < columns; column++) {
      const lit = random.chance(0.22);
      parts.push(
        rect(x + 13 + column * 26, top + 14 + floor * 38, 12, 20, lit ? '#f6c25b' : '#33447a', ' rx="1.5"'),
      );
    }
  }
  const awning = random.pick(['#2440d0', '#2f7d6b', '#d9573f', '#e0a234']);
  parts.push(
    rect(x + 8, base - 30, width - 16, 30, '#33447a'),
    `<path fill="${awning}" d="M${x + 5} ${base - 34}h${width - 10}l4 12h-${width - 2}Z"/>`,
  );
  // The width depends on a random number of columns, so the caller needs it to know where the next
  // house can start.
  return { drawn: parts.join(''), width };
}

/**
 * The base is the foot of the trunk. For a size of 40 the crown reaches from 22 to 86 above it and
 * covers the top of the trunk, so the ellipse has to come second.
 */
const tree = (x: number, base: number, size: number, fill: string) =>
  `${rect(x - 3, base - size, 6, size, '#5f3a2d')}<ellipse cx="${x}" cy="${base - size * 1.35}" rx="${size * 0.62}" ry="${size * 0.8}" fill="${fill}"/>`;

const barge = (x: number, y: number) =>
  `<g transform="translate(${x} ${y})">${rect(38, -26, 44, 22, '#f3d9a4')}${rect(88, -20, 36, 16, '#ee8a68')}${rect(130, -26, 34, 22, '#c9d3fb')}${rect(186, -40, 40, 36, '#fff')}${rect(194, -32, 24, 12, '#33447a')}<path d="M0-6h250l-18 30H22Z" fill="#d9573f"/><path d="M6 4h238l-3 5H9Z" fill="#fff" opacity=".7"/></g>`;

const sailboat = (x: number, y: number) =>
  `<g transform="translate(${x} ${y})"><path d="M30-86v70H-8Z" fill="#fff"/><path d="M36-70v54h34Z" fill="#f3d9a4"/><path d="M-16-10h94L62 10H2Z" fill="#2d3a55"/></g>`;

/**
 * Paints from back to front, since later shapes cover earlier ones: sky and sun, skyline, houses,
 * trees, quay, water, boats. The houses stand on the line at base, and the other heights are
 * mostly measured from it.
 */
export function town({ sky, far, water, ripple, sun }: Sky): string {
  const base = 380;
  const random = randomFor('town');
  const parts = [rect(0, 0, 1600, 560, sky), `<circle cx="1216" cy="92" r="62" fill="${sun}"/>`];
  // The body moves x on by the width it drew, at least 50, and so ends the loop. A block is one
  // unit wider than its step, so that no seam shows between neighbours.
  for (let x = -20; x < 1600; ) {
    const width = random.int(50, 120);
    const height = random.int(150, 270);
    parts.push(rect(x, base - height, width + 1, height, far));
    x += width;
  }
  parts.push(
    `<path d="M316 380V96h10l96 26v6h-90v252Zm0-250h-46v-10h46Z" fill="${far}"/>`,
    `<path d="M1380 380V150l16-70 16 70v230Z" fill="${far}"/>`,
  );
  for (let x = -12, index = 0; x < 1600; index++) {
    const front = house(x, base, index);
    parts.push(front.drawn);
    x += front.width + (index % 4 === 3 ? 46 : 0);
  }
  // The trees stand 8 below base, and the quay, which is drawn after them, covers their feet.
  for (let x = 40; x < 1600; x += random.int(90, 190)) {
    parts.push(
      tree(x, base + 8, random.int(34, 52), random.pick(['#2f7d6b', '#3f9079', '#25675a', '#7fae6a'])),
    );
  }
  parts.push(rect(0, base, 1600, 16, '#f7f1e3'), rect(0, base + 16, 1600, 26, '#d8cfbb'));
  for (let x = 0; x < 1600; x += 64) parts.push(rect(x, base + 16, 2, 26, '#c4b99f'));
  parts.push(rect(0, base + 42, 1600, 140, water));
  // The ripples fall between 434 and 554, inside the water that starts at 422. Their y is drawn
  // ahead of x and width, so moving that call into rect would reorder the draws and change the
  // picture.
  for (let index = 0; index < 46; index++) {
    const y = base + 54 + random.int(0, 120);
    parts.push(rect(random.int(-20, 1580), y, random.int(26, 120), 3, ripple, ' rx="1.5" opacity=".7"'));
  }
  parts.push(barge(640, base + 92), sailboat(300, base + 110), sailboat(1250, base + 84));
  return svg(1600, 560, parts.join(''));
}

/**
 * Bodies for a picture of 400 by 240, found by the key of the theme. They leave the background to
 * themePicture, and those that have no use for the tint omit the parameter.
 */
const themeDrawings: Record<string, (colour: string, tint: string) => string> = {
  water: (colour, tint) =>
    `<circle cx="300" cy="70" r="34" fill="#f6c25b"/>${[0, 1, 2, 3]
      .map(
        (row) =>
          `<path d="M-40 ${134 + row * 32}q25-26 50 0t50 0 50 0 50 0 50 0 50 0 50 0 50 0 50 0 50 0V260H-40Z" fill="${colour}" opacity="${0.35 + row * 0.2}"/>`,
      )
      .join(
        '',
      )}<path d="M150 108h110l-16 30h-78Z" fill="#d9573f"/><path d="M200 30v70h-44Z" fill="#fff"/><path d="M208 48v52h30Z" fill="${tint}"/>`,
  shade: (colour) =>
    `<circle cx="76" cy="70" r="40" fill="#f6c25b"/>${rect(130, 100, 230, 120, '#fff')}<path d="M110 100 140 56h210l30 44Z" fill="${colour}"/>${[
      0, 1, 2, 3, 4, 5, 6,
    ]
      .map(
        (n) =>
          `<path d="M${110 + n * 38.6} 100h38.6v14a19.3 19.3 0 0 1-38.6 0Z" fill="${n % 2 ? '#fff' : colour}"/>`,
      )
      .join(
        '',
      )}${rect(160, 150, 50, 70, '#33447a')}${rect(236, 150, 96, 40, '#33447a')}${rect(0, 220, 400, 20, '#e9b89c')}`,
  // A stem takes its height from the second list by its index, so both lists need the same length.
  soil: (colour) =>
    `${rect(0, 170, 400, 70, '#7a5238')}${rect(0, 164, 400, 12, colour)}${[60, 130, 200, 270, 340]
      .map((x, index) => {
        const height = [70, 110, 84, 124, 60][index]!;
        return `<path d="M${x} 166v-${height}" stroke="${colour}" stroke-width="6"/><path d="M${x} ${190 - height}c-34 0-38-26-38-36 26 0 38 12 38 36Zm0-14c34 0 38-26 38-36-26 0-38 12-38 36Z" fill="${index % 2 ? '#7fae6a' : colour}"/>`;
      })
      .join(
        '',
      )}<g fill="#a4775a"><circle cx="90" cy="206" r="7"/><circle cx="170" cy="216" r="5"/><circle cx="250" cy="200" r="8"/><circle cx="330" cy="214" r="6"/></g>`,
  // Odd rows shift by 36, about half of the step of 74, as bricks do in a wall. The top row stops
  // after four, which leaves room for the hammer.
  reuse: (colour) =>
    `${[0, 1, 2, 3]
      .map((row) =>
        [0, 1, 2, 3, 4, 5]
          .map((column) =>
            row === 0 && column > 3
              ? ''
              : rect(
                  -30 + column * 74 + (row % 2) * 36,
                  104 + row * 34,
                  68,
                  28,
                  [colour, '#c98a4b', '#e0b66c', '#b4472b'][(row + column) % 4]!,
                  ' rx="3"',
                ),
          )
          .join(''),
      )
      .join(
        '',
      )}<path d="M300 96 352 26l14 10-52 70Z" fill="#5f3a2d"/>${rect(334, 6, 56, 30, '#3c4a63', ' rx="4" transform="rotate(36 362 21)"')}`,
  streets: (colour, tint) =>
    `${rect(0, 196, 400, 44, colour)}<path d="M0 216h40m30 0h40m30 0h40m30 0h40m30 0h40m30 0h40" stroke="#fff" stroke-width="5"/><g fill="none" stroke="#1d2433" stroke-width="8"><circle cx="130" cy="154" r="40"/><circle cx="270" cy="154" r="40"/></g><path d="M130 154 168 88h76l26 66M168 88l36 66h-74m74 0 40-66m-8-22h26" fill="none" stroke="#d9573f" stroke-width="9" stroke-linejoin="round" stroke-linecap="round"/><path d="M148 82h36" stroke="#1d2433" stroke-width="10" stroke-linecap="round"/><path d="M250 60h58v34h-46Z" fill="${tint}" stroke="#1d2433" stroke-width="4"/><circle cx="278" cy="52" r="12" fill="#f6c25b"/><circle cx="296" cy="54" r="10" fill="#ee8a68"/>`,
  // A window stays dark and empty where row plus column leaves 2 when divided by 3, which happens
  // in four of the twelve.
  together: (colour) =>
    `${rect(50, 30, 300, 210, colour)}${[0, 1, 2]
      .map((row) =>
        [0, 1, 2, 3]
          .map((column) => {
            const x = 72 + column * 68;
            const y = 48 + row * 62;
            const skin = ['#f6d3bd', '#8f5a3b', '#d99f73', '#6b4230', '#eebd98'][(row * 3 + column * 2) % 5]!;
            const cloth = ['#f6c25b', '#2440d0', '#2f7d6b', '#fff', '#ee8a68'][(row * 2 + column) % 5]!;
            const someone =
              (row + column) % 3 === 2
                ? ''
                : `<circle cx="${x + 24}" cy="${y + 20}" r="9" fill="${skin}"/><path d="M${x + 8} ${y + 46}a16 16 0 0 1 32 0Z" fill="${cloth}"/>`;
            return `${rect(x, y, 48, 46, someone ? '#fdf3dc' : '#33447a', ' rx="3"')}${someone}`;
          })
          .join(''),
      )
      .join('')}`,
};

/**
 * A theme whose key has no drawing still gets a picture, a plain area in its tint.
 */
export const themePicture = ({ key, colour, tint }: Theme): string =>
  svg(400, 240, rect(0, 0, 400, 240, tint) + (themeDrawings[key]?.(colour, tint) ?? ''));

/** Two banks and the water between them, drawn as an R that leans on an N. */
export function sign(ink: string, wave: string): string {
  // The textLength squeezes or stretches the name to 118 units, from 72 to 190 of the 196,
  // whichever of the fonts is found.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 196 48"><path d="M4 6h17a11 11 0 0 1 3 21.600L33 42H23.500L15.500 28H12v14H4Zm8 7.200v8h8a4 4 0 0 0 0-8Z" fill="${ink}"/><path d="M38 30q6-8 12 0t12 0" fill="none" stroke="${wave}" stroke-width="6"/><text x="72" y="33" fill="${ink}" font-family="Lato,Helvetica Neue,Arial,sans-serif" font-weight="800" font-size="25" textLength="118" lengthAdjust="spacingAndGlyphs">Rive Neuve</text></svg>`;
}

export interface Stand {
  stand: string;
  colour: string;
}

/** The hall from above: five stages along the entrance, then the stands in rows of six, then the river. */
export function plan(stands: Stand[], rooms: string[]): string {
  const places = [
    [40, 40, 720, 130],
    [40, 186, 352, 90],
    [408, 186, 352, 90],
    [40, 292, 352, 90],
    [408, 292, 352, 90],
  ] as const;
  // Names go to the places by position, the first to the wide stage. With fewer than five rooms
  // the remaining stages are drawn without a name, and names beyond the fifth are left out.
  const stages = places.map(
    ([x, y, width, height], index) =>
      `${rect(x, y, width, height, '#dfe4fb', ' rx="12"')}<text x="${x + width / 2}" y="${y + height / 2 + 10}" font-size="30" fill="#2440d0">${escapeXml(rooms[index] ?? '')}</text>`,
  );
  // The floor holds five rows of six, so stands after the thirtieth are not drawn.
  const booths = stands.slice(0, 30).map(({ stand, colour }, index) => {
    const x = 40 + (index % 6) * 122;
    // Rows are 96 apart, with an aisle of 26 more after every two. Index 12 opens the third row at
    // 420 + 192 + 26 = 638, and the fifth row ends at 936, inside the floor that ends at 968.
    const y = 420 + Math.floor(index / 6) * 96 + Math.floor(index / 12) * 26;
    return `${rect(x, y, 110, 80, '#fff', ` rx="10" stroke="${colour}" stroke-width="4"`)}<text x="${x + 55}" y="${y + 51}" font-size="32" fill="${colour}">${stand}</text>`;
  });
  // In a path, t mirrors the curve before it, so crests and troughs alternate. With the first
  // curve these make seventeen of 50, or 850, which passes the width of 800.
  const waves = Array.from({ length: 16 }, () => 't50 0').join('');
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 1060" text-anchor="middle" font-weight="800" font-family="Lato,Helvetica Neue,Arial,sans-serif">${rect(0, 0, 800, 1060, '#f7f5f0')}${rect(16, 16, 768, 952, '#ece8de', ' rx="22"')}${stages.join('')}${booths.join('')}<path d="M0 1004q25-16 50 0${waves}V1060H0Z" fill="#2440d0"/></svg>`;
}
