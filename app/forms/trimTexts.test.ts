/*
 * Checks that invisible characters are removed from addresses and Latin texts but kept where other
 * scripts or emojis need them.
 */
import { expect, it } from 'vitest';
import { visibleText } from '#app/helpers/texts/typedText.ts';
import { trimText } from './trimTexts.ts';

// An ordinary space inside an address is kept, so that typing mistake stays visible.
it.each([
  ['\u200bada@rive.example\u202a', 'ada@rive.example'],
  ['ada\u200b@rive\u00a0.example ', 'ada@rive.example'],
  ['ada b@rive.example', 'ada b@rive.example'],
  ['A\u200bB-12\ufeff ', 'AB-12'],
  [' Zoë\u200b\u00a0Kervadou', 'Zoë\u00a0Kervadou'],
  ['👩\u200d🚀', '👩\u200d🚀'],
  ['نمی\u200cخواهم ', 'نمی\u200cخواهم'],
  [12, 12],
])('sends %j as %j', (typed, sent) => {
  expect(trimText(typed)).toBe(sent);
});

it('reads a code as it looks', () => {
  expect(visibleText('\u00a0SPRING\u00a0SA\u200bLE\u202c ')).toBe('SPRING SALE');
});
