/*
 * Checks which display shape getProfileValue gives for a field type and a raw value. The rows
 * cover the edges: 0 and false are shown, while an empty text or list gives undefined.
 */
import { expect, test } from 'vitest';
import { getProfileValue } from './profileValue.ts';

/**
 * translate returns its key, which is why false is expected as "actions.no".
 */
const resource = {
  translate: (key: string) => key,
  translateBag: (bag: unknown) => (bag as { en: string }).en,
} as Parameters<typeof getProfileValue>[2];

/**
 * Knows "fr" only, so "gone" in the multi-select row must vanish from the bubbles.
 */
const valuesList = [{ key: 'fr', labels: { en: 'French' } }];

test.each([
  ['text', '', undefined],
  ['number', 0, { text: '0' }],
  ['bool', false, { text: 'actions.no' }],
  ['selectlist', 'fr', { text: 'French' }],
  ['MultiSelectList', ['fr', 'gone'], { bubbles: ['French'] }],
  ['MultiSelectList', [], undefined],
  ['date', '2030-05-01', { date: '2030-05-01', format: 'LL' }],
  ['time', '2030-05-01T18:30:00', { date: '2030-05-01T18:30:00', format: 'LT' }],
  ['time', '18:30', { text: '18:30' }],
  ['file', { name: 'cv.pdf', url: '/cv' }, { text: 'cv.pdf' }],
  ['image', { name: 'me.png', url: '/me' }, { picture: '/me' }],
  ['text', { street: 'Quai Nord' }, undefined],
])('a %s field with %j', (type, value, expected) => {
  expect(getProfileValue({ key: 'value', type, valuesList }, { value }, resource)).toEqual(expected);
});
