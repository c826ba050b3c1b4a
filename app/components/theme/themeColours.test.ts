// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { BlocTheme } from '#app/types/config.ts';
import { applyTheme, themeColours } from './themeColours.ts';

const navy = '#101830';
const white = '#ffffff';
const blue = '#6aa9ff';
/**
 * The CSS keyword that drops a value in favour of the one from a lower cascade layer, here that of
 * the base styles.
 */
const derived = 'revert-layer';
const style = { backgroundColor: navy, color: white };
/**
 * Matches a colour that CSS computes from the given one. It pins the source and leaves the formula
 * free to change.
 */
const readableOn = (colour: string) => expect.stringContaining(`from ${colour}`);

// Each row has the end of the test's name, a theme, and the colours expected of it, named without
// their `--color-` prefix.
it.each<[string, BlocTheme, Record<string, unknown>]>([
  [
    'all that it gives',
    {
      style,
      accent: { color: blue },
      accentBg: { backgroundColor: blue, color: navy },
      lightText: { color: '#aab' },
      lightBg: { backgroundColor: '#223' },
      border: { borderColor: '#334' },
    },
    {
      bg: navy,
      text: white,
      primary: blue,
      'on-primary': navy,
      'text-light': '#aab',
      'bg-light': '#223',
      line: '#334',
    },
  ],
  [
    'the colours that the base styles derive from the others',
    { style, accent: { color: blue } },
    { 'on-primary': readableOn(blue), 'bg-light': derived, line: derived },
  ],
  ['its text colour for links and buttons without an accent', { style }, { primary: white }],
  ['its accent background as the accent', { style, accentBg: { backgroundColor: blue } }, { primary: blue }],
  [
    'named colours without a style',
    { colors: { bgColor: navy, defaultColor: white } },
    { bg: navy, text: white },
  ],
  ['a readable text on a background alone', { style: { backgroundColor: navy } }, { text: readableOn(navy) }],
  [
    'no text colour that was chosen for another background than the accent',
    { accent: { color: blue }, accentBg: { backgroundColor: navy, color: white } },
    { 'on-primary': readableOn(blue) },
  ],
])('a theme has %s', (_what, theme, expected) => {
  const colours = themeColours(applyTheme(theme, {}));
  // Picks out the expected names alone, so a row says nothing about other colours. With `{
  // primary: white }`, just `--color-primary` is read; if it were absent, it would be undefined
  // and the row would fail.
  expect(Object.fromEntries(Object.keys(expected).map((name) => [name, colours[`--color-${name}`]]))).toEqual(
    expected,
  );
});
