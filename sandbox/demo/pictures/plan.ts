/*
 * Lays out a venue and draws it as one SVG string. floorPlan() takes its positions from the
 * exported boxes, so anything placed by those boxes lines up with the picture. Order is the link:
 * room n names stage n, and stand n goes into standBox(n). Stands beyond the thirtieth are left
 * out, and a stage without a room stays blank.
 */
import { escapeXml } from '../text.ts';
import { lettering, path, rect, times } from './svg.ts';

export interface Stand {
  stand: string;
  colour: string;
}

const blue = '#2440d0';

export type Box = readonly [x: number, y: number, width: number, height: number];

export const planSize = [800, 1060] as const;

/** The largest stage first. */
export const stages: Box[] = [
  [40, 40, 720, 130],
  [40, 186, 352, 90],
  [408, 186, 352, 90],
  [40, 292, 352, 90],
  [408, 292, 352, 90],
];

export const standsOnPlan = 30;

/**
 * Six to a row, with a wider aisle after every second row: index 13 is column 1 of row 2, so x is
 * 162 and y is 420 + 192 + 26 = 638.
 */
export const standBox = (index: number): Box => [
  40 + (index % 6) * 122,
  420 + Math.floor(index / 6) * 96 + Math.floor(index / 12) * 26,
  110,
  80,
];

const label = (x: number, y: number, size: number, colour: string, text: string) =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${colour}">${escapeXml(text)}</text>`;

/** Five stages along the entrance, then the stands in rows of six, then the river. */
export function floorPlan(stands: Stand[], rooms: readonly string[]): string {
  const stage = (index: number) => {
    const [x, y, width, height] = stages[index]!;
    const name = label(x + width / 2, y + height / 2 + 10, 30, blue, rooms[index] ?? '');
    return rect(x, y, width, height, '#dfe4fb', ' rx="12"') + name;
  };
  const booth = (index: number) => {
    const { stand, colour } = stands[index]!;
    const [x, y, width, height] = standBox(index);
    const frame = rect(x, y, width, height, '#fff', ` rx="10" stroke="${colour}" stroke-width="4"`);
    return frame + label(x + 55, y + 51, 32, colour, stand);
  };
  // Later shapes cover earlier ones, so the two backgrounds come first.
  const body = [
    rect(0, 0, 800, 1060, '#f7f5f0'),
    rect(16, 16, 768, 952, '#ece8de', ' rx="22"'),
    times(stages.length, stage),
    times(Math.min(stands.length, standsOnPlan), booth),
    path(`M0 1004q25-16 50 0${'t50 0'.repeat(15)}V1060H0Z`, blue),
  ];
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 1060" text-anchor="middle" font-weight="800" ${lettering}>${body.join('')}</svg>`;
}
