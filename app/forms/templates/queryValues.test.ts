import { expect, test } from 'vitest';
import { parseQuery } from '#app/helpers/queryString.ts';
import { fieldValuesFromQuery } from './queryValues.ts';

const types = { topics: 'MultiSelectList', again: 'Bool', rating: 'number', name: 'text', cv: 'file' };
const fields = Object.entries(types).map(([key, type]) => ({ key, type }));
const format = { keyOf: (key: string) => `s_${key}`, listSeparator: ',', trueTexts: ['1', 'true'] };

test.each([
  ['s_topics=a, b,c', { topics: ['a', 'b', 'c'] }],
  ['s_again=1&s_rating=3.5', { again: true, rating: 3.5 }],
  ['s_again=yes&s_rating=0', { again: false, rating: 0 }],
  ['s_name=Ada&s_name=Eve', { name: 'Ada' }],
  ['rating=2&s_name=&s_rating=many&s_cv=x&s_other=1', {}],
])('the query %s gives %j', (search, values) => {
  expect(fieldValuesFromQuery(parseQuery(search), fields, format)).toEqual(values);
});
