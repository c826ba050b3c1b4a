/*
 * Checks how the stored keys of select fields become labels or entries, and when a localizable
 * text is translated.
 */
import { expect, test } from 'vitest';
import type { Label } from '#app/types/texts.ts';
import { getEntityFieldValues } from './entityFieldValues.ts';

/**
 * Stands only in the list of another entry, so finding key 2 also covers the nested search.
 */
const nested = { key: '2', labels: { en: 'Two' } };
const valuesList = [{ key: 'one', labels: { en: 'One' }, valuesList: [nested] }];
const translator = { translateBag: (bag?: Label | null) => (typeof bag === 'object' && bag?.en) || '' };

// Keys are compared as text, so the number 2 finds "2", but in exact case, so "ONE" stays as it
// is.
test.each([
  [{ type: 'SelectList' }, 2, translator, 'Two'],
  [{ type: 'SelectList' }, '2', undefined, nested],
  [{ type: 'SelectList' }, 'ONE', translator, 'ONE'],
  [{ type: 'MultiSelectList' }, ['one', 'gone', '2'], translator, ['One', undefined, 'Two']],
  [{ type: 'MultiSelectList' }, 'one', translator, 'one'],
  [{ type: 'Text', isLocalizable: true }, { en: 'Hello' }, translator, 'Hello'],
  [{ type: 'Text', isLocalizable: true }, { en: 'Hello' }, undefined, { en: 'Hello' }],
])('a field %j with the value %j', (field, value, i18n, expected) => {
  const record = { details: { value } };
  expect(getEntityFieldValues({ key: 'details.value', valuesList, ...field }, record, i18n)).toEqual(
    expected,
  );
});
