/*
 * Checks how a link's query becomes field values, first by conversion alone and then against a
 * form with conditions. The first table uses no groups, so the fields are shown and only the
 * parsing decides. The second uses nested pages, where values that need to be seen are dropped if
 * their field is not shown.
 */
import { expect, test } from 'vitest';
import { parseQuery } from '#app/helpers/urls/queryString.ts';
import type { FormTemplateGroup } from '#app/types/formTemplates.ts';
import { fieldValuesFromQuery } from './queryValues.ts';

const types = { topics: 'MultiSelectList', again: 'Bool', rating: 'number', name: 'text', cv: 'file' };
const fields = Object.entries(types).map(([key, type]) => ({ key, type }));
const format = { keyOf: (key: string) => `s_${key}`, listSeparator: ',', trueTexts: ['1', 'true'] };

// An unlisted text such as "yes" gives false instead of being left out, and a rating of 0 is kept
// because only undefined is dropped. "rating=2" lacks the prefix and is ignored.
test.each([
  ['s_topics=a, b,c', { topics: ['a', 'b', 'c'] }],
  ['s_again=1&s_rating=3.5', { again: true, rating: 3.5 }],
  ['s_again=yes&s_rating=0', { again: false, rating: 0 }],
  ['s_name=Ada&s_name=Eve', { name: 'Ada' }],
  ['rating=2&s_name=&s_rating=many&s_cv=x&s_other=1', {}],
])('the query %s gives %j', (search, values) => {
  expect(fieldValuesFromQuery(parseQuery(search), { entityTemplate: { fields } }, format)).toEqual(values);
});

const when = (name: string) => [{ name: `entity.${name}`, op: 'eq', val: true }];
const pages: FormTemplateGroup[] = [
  {
    fields: [
      { key: 'again', type: 'field' },
      { key: 'late', type: 'field', showIf: when('again') },
      { key: 'secret', type: 'field', isHidden: true },
      { key: 'note', type: 'display' },
      { key: 'staff', type: 'field' },
    ],
  },
  {
    groups: [
      { fields: [{ key: 'meals', type: 'field' }], showIf: when('late') },
      { fields: [{ key: 'badge', type: 'field' }], showIf: when('secret') },
    ],
  },
];

// In the second row `late` falls first, as `again` is not true; the next pass then drops `meals`,
// whose group depended on `late`. The hidden `campaign` is kept because it is plain text.
test.each([
  ['again=true&late=true&meals=true', ['again', 'late', 'meals']],
  ['late=true&meals=true', []],
  ['secret=true&badge=true', []],
  ['note=true&staff=true&absent=true', []],
  ['campaign=spring&status=2&kinds=vip&consent=yes', ['campaign']],
])('the query %s fills %j: what the form hides only if it grants nothing', (search, keys) => {
  const bools = ['again', 'late', 'secret', 'note', 'meals', 'badge', 'absent'];
  const entityTemplate = {
    fields: [
      ...bools.map((key) => ({ key, type: 'bool' })),
      { key: 'staff', type: 'bool', applyTo: ['staff'] },
      { key: 'campaign', type: 'text' },
      { key: 'consent', type: 'NullableBool' },
      { key: 'status', type: 'number' },
      { key: 'kinds', type: 'multiselectlist' },
    ],
  };
  const form = { entityTemplate, groups: pages, applyFor: ['visitor'] };
  const values = fieldValuesFromQuery(parseQuery(search), form, { ...format, keyOf: (key) => key });
  // The keys follow the order of the entity's fields, not that of the query.
  expect(Object.keys(values)).toEqual(keys);
});
