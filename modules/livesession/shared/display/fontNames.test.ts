// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { fontName, usedFonts } from './fontNames.ts';

it.each([
  ['lato', true],
  ['"ſtand-in"', true],
  ['Futura', true],
  ['"Gill Sans"', true],
  ['"playfair display"', true],
  ['Display', false],
  ['Roboto', false],
  ['Gifts', false],
])('finds the font %s where the page names it before its own: %s', (font, isUsed) => {
  document.head.innerHTML = `<style>
    @font-face { font-family: Lato; src: url(lato.woff2) } @font-face { font-family: Stand-in; src: local(Arial) }
    :root { --title: Futura, "Gill Sans" } h1 { font: 700 1em / 1.5 "Playfair Display", serif }</style>`;
  // Reading this list stops at Lato, which the page brings itself, so Roboto doesn't count as
  // used.
  document.body.innerHTML = '<p style="font-family: Lato, Stand-in, Roboto"></p>';
  expect(usedFonts(document.querySelectorAll('*')).has(fontName(font))).toBe(isUsed);
});
