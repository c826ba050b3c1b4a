// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { fontName, usedFonts } from './fontNames.ts';

it.each([
  ['lato', true],
  ['"Gill Sans"', true],
  ['"playfair display"', true],
  ['Display', false],
  ['"ſegoe UI"', true],
  ['Gifts', false],
])('finds the font %s where the page names it: %s', (font, isUsed) => {
  document.head.innerHTML = `<style>
    :root { --title: Futura, "Gill Sans" } h1 { font: 700 1em / 1.5 "Playfair Display", serif }</style>`;
  document.body.innerHTML = '<p style="font-family: Lato, \'Segoe UI\'"></p>';
  expect(usedFonts(document.querySelectorAll('*')).has(fontName(font))).toBe(isUsed);
});
