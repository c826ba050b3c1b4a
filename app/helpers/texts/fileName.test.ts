/*
 * Checks toFileName with exact results: ".ics" leaves 251 of the 255 bytes, so 125 two-byte
 * letters fit with one byte unused, or 62 four-byte emoji.
 */
import { expect, it } from 'vitest';
import { toFileName } from './fileName.ts';

it.each([
  ['Leads - 12/06/2026 14:30.xlsx', 'Leads - 12-06-2026 14-30.xlsx'],
  ['R&D: "what?".ics', 'R&D- -what--.ics'],
  [`${'a'.repeat(300)}.ics`, `${'a'.repeat(251)}.ics`],
  // Two and four bytes each.
  [`${'é'.repeat(200)}.ics`, `${'é'.repeat(125)}.ics`],
  [`${'🎉'.repeat(80)}.ics`, `${'🎉'.repeat(62)}.ics`],
  ['No. 5 of the talks', 'No. 5 of the talks'],
])('%s is saved as %s', (text, name) => {
  expect(toFileName(text)).toBe(name);
});
