/*
 * Checks both query parsers and the change of a location's query. parseQuery keeps "+", while
 * parseFormQuery turns it into a space unless the pair holds an "@", plain or encoded.
 */
import { expect, test } from 'vitest';
import { parseFormQuery, parseQuery, stringifyQuery, urlWithQuery } from './queryString.ts';

test.each([
  ['', {}],
  ['?track=a+b&page=2', { track: 'a+b', page: '2' }],
  ['q=caf%C3%A9%20cr%C3%A8me&empty=&bare', { q: 'café crème', empty: '', bare: '' }],
  ['q=100%&sum=1=1', { q: '100%', sum: '1=1' }],
  ['id=1&id=2&id=3', { id: ['1', '2', '3'] }],
])('parses "%s"', (search, query) => {
  expect(parseQuery(search)).toEqual(query);
  // The round trip compares values, not strings: "bare" is written back as "bare=", and "a+b" as
  // "a%2Bb".
  expect(parseQuery(stringifyQuery(query))).toEqual(query);
});

test('reads the links of forms and mailing tools', () => {
  expect(parseFormQuery('?first=Marie+Claire&mail=a+b@c.fr&other=a+b%40c.fr&sum=1%2B1')).toEqual({
    first: 'Marie Claire',
    mail: 'a+b@c.fr',
    other: 'a+b@c.fr',
    sum: '1+1',
  });
});

test('changes some keys of a location and keeps the others', () => {
  const location = { pathname: '/sessions', search: '?utm=x&page=1&group=a' };
  expect(urlWithQuery(location, { page: 2, group: undefined, tag: 'R&D' })).toBe(
    '/sessions?utm=x&page=2&tag=R%26D',
  );
});
