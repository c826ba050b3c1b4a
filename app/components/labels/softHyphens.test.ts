/*
 * Checks where a long word may break, and that short words, URLs, mail addresses and host names
 * stay whole.
 */
import { expect, it } from 'vitest';
import { withSoftHyphens } from './softHyphens.ts';

it.each([
  ['Übernachtungsmöglichkeiten', 'Über|nach|tungs|möglich|keiten'],
  ['Der Hallenplan', 'Der Hallenplan'],
  ['https://saar.example/freundschaftsgesellschaft', 'https://saar.example/freundschaftsgesellschaft'],
  ['freundschaftsgesellschaft@saar.example', 'freundschaftsgesellschaft@saar.example'],
  ['freundschaftsgesellschaft.example', 'freundschaftsgesellschaft.example'],
])('%s may break as %s', (text, expected) => {
  // Soft hyphens are invisible, so a bar stands for each.
  expect(withSoftHyphens(text).replaceAll('\u00ad', '|')).toBe(expected);
});
