/*
 * Tests the predicates, the conversion of legacy filters and the fluent builders, mostly as tables
 * in which each row is one case. Predicate rows run against one shared record, while the other
 * tables compare the produced query objects. The builders are imported through the re-export in
 * filterExpressions.ts, so that path is exercised too.
 */
import { describe, expect, it } from 'vitest';
import type { FilterExpression } from '#app/types/filters.ts';
import { expressionBuilder, getPredicate, order } from './filterExpressions.ts';
import { convertFromOldFormat } from './legacyFilterConverter.ts';

/**
 * Rows depend on details here: `none` is null while `missing` is absent, `empty` has only falsy
 * members, and `timeslots` has one item, so that timeslots[1] reads as undefined.
 */
const record = {
  a: 1,
  b: 2,
  count: 3,
  flag: true,
  none: null,
  title: 'The KEYNOTE of the day',
  empty: { fr: '', en: null },
  kinds: ['Attendee', 'Speaker'],
  end: '2030-05-01T10:00:00',
  timeslots: [{ start: '2030-05-01T09:00:00' }],
};

/**
 * Without `op` the entry names no operator, which a predicate treats as always matching.
 */
const leaf = (name: string, op?: string, val?: unknown): FilterExpression => ({ name, op, val });

describe('a predicate', () => {
  // The first element is the expected result and the rest are entries that must all hold, so
  // [true] alone tests an empty list. Several rows rest on the coercion of ==: 'true' becomes NaN
  // and differs from true, while '1' becomes 1 and equals it. ['Speaker'] becomes 'Speaker' and is
  // found, but two items become 'Speaker,Attendee', which equals no single kind.
  it.each<[boolean, ...FilterExpression[]]>([
    [true],
    [true, leaf('a', 'eq', 1), leaf('b', 'eq', 2)],
    [false, leaf('a', 'eq', 1), leaf('b', 'eq', 1)],
    [true, leaf('count', 'eq', '3')],
    [false, leaf('flag', 'eq', 'true')],
    [true, leaf('flag', 'eq', '1')],
    [true, leaf('missing', 'eq', null)],
    [false, leaf('a', 'neq', '1')],
    // null and undefined fail every ordering comparison, although JavaScript coerces null to 0.
    [false, leaf('missing', 'gt', 0)],
    [false, leaf('none', 'lt', 1)],
    [false, leaf('title', 'gt', 5)],
    [true, leaf('count', 'gte', '3')],
    [true, leaf('end', 'gt', { name: 'timeslots[0].start' })],
    [false, leaf('end', 'lt', { name: 'timeslots[1].start' })],
    [true, leaf('none', 'isnull'), leaf('a.b.c', 'isnull'), leaf('', 'isnull'), leaf('a', 'isnotnull')],
    [true, leaf('kinds', 'all', ['Speaker', 'Attendee']), leaf('missing', 'all', [])],
    [false, leaf('kinds', 'all', ['Speaker', 'Staff'])],
    [true, leaf('kinds', 'some', 'Speaker'), leaf('kinds', 'withsome', ['Speaker'])],
    [false, leaf('kinds', 'some', ['Speaker', 'Attendee'])],
    [true, leaf('empty', 'isempty'), leaf('missing', 'isempty')],
    [false, leaf('kinds', 'isempty')],
    [true, leaf('title', 'contains', 'Keynote'), leaf('kinds', 'contains', 'Speaker')],
    [false, leaf('missing', 'contains', 'a')],
    // Server-only operators match every record.
    [true, leaf('a', 'in', [9]), leaf('a'), { name: 'kinds', any: leaf('a', 'eq', 9) }],
    [true, { or: [] }, { or: [leaf('a', 'eq', 9), leaf('b', 'eq', 2)] }],
    [false, { not: { and: [leaf('a', 'eq', 1), leaf('b', 'eq', 2)] } }],
  ])('returns %s for %j', (matches, ...expressions) => {
    // toBe accepts only a real boolean, so a predicate that returned a merely truthy value would
    // fail.
    expect(getPredicate(expressions)(record)).toBe(matches);
  });
});

describe('the server format', () => {
  // Each row holds the legacy entries and the expected query. An entry without a condition
  // disappears at the top level, as in { $and: [] }, but leaves null inside an explicit `and`.
  // Dotted names become nested objects except for `count`, which keeps 'a.b' as one key.
  it.each<[FilterExpression[], unknown]>([
    [[leaf('event.startDate', 'gt', 'D')], { event: { startDate: { $greaterThan: 'D' } } }],
    [[leaf('a', 'eq', 1), leaf('b', 'isnull')], { $and: [{ a: { $equal: 1 } }, { b: { $equal: null } }] }],
    [[leaf('tags', 'some', [])], { $and: [] }],
    [[leaf('tags', 'some', ['x'])], { tags: 'x' }],
    [[leaf('tags', 'withsome', ['x', 'y'])], { tags: { $any: { $in: ['x', 'y'] } } }],
    [[leaf('a.b', 'count', 0)], { $or: [{ 'a.b': '' }, { 'a.b': { $size: 0 } }] }],
    [
      [{ ...leaf('title', 'contains', 'ai'), lng: ['fr', 'en'] }],
      { $or: ['fr', 'en'].map((lang) => ({ $meta: { lang, $token: { title: { $contains: 'ai' } } } })) },
    ],
    [[leaf('logo', 'fileisnull')], { $meta: { path: 'url', $token: { logo: { $equal: null } } } }],
    [[leaf('logo', 'fileiseq', 'L')], { $meta: { path: 'Url', $token: { logo: { $eq: 'L' } } } }],
    [
      [{ name: 'tags', selected_values: true, or: [{ val: '"x"' }, { val: 'y' }] }],
      { tags: { $any: { $in: ['x', 'y'] } } },
    ],
    [
      [{ not: { name: 'people', any: leaf('id', 'eq', 1) } }],
      { $not: { people: { $any: { id: { $equal: 1 } } } } },
    ],
    [[{ and: [leaf('a', 'near', 1), leaf('b')] }], { $and: [{ a: { $near: 1 } }, null] }],
  ])('of %j is %j', (expressions, converted) => {
    expect(convertFromOldFormat(expressions)).toEqual(converted);
  });
});

describe('a built expression', () => {
  // Serves both as an expected result and as the finished filter that FromFilter receives.
  const requested = { status: { $eq: 'Requested' } };
  // The builder's type comes from the signature of expressionBuilder, which types the callbacks
  // and admits null. In the date row month 4 is May, and the date is both created and formatted in
  // local time, so the result does not depend on the machine's time zone.
  it.each<[string, Parameters<typeof expressionBuilder>[0], unknown]>([
    ['nothing', null, {}],
    ['an unset date', (e) => e.WithProperty('answerDate').IsNull(), { answerDate: { $eq: null } }],
    ['one of one', (e) => e.And([(f) => f.WithString('status').Equals('Requested')]), requested],
    [
      'two alternatives',
      (e) => e.Or([(f) => f.FromFilter(requested), (f) => f.WithBool('a.b').Is(true)]),
      { $or: [requested, { 'a.b': { $eq: true } }] },
    ],
    [
      'items of a list',
      (e) => e.WithArray('people').Any((f) => f.WithString('id').In(['a', 'b'])),
      { people: { $any: { $and: [{ id: { $in: ['a', 'b'] } }] } } },
    ],
    ['no items', (e) => e.WithArray('tags').Some([]), {}],
    [
      'a local date',
      (e) => e.WithDate('start').LessThan(new Date(2030, 4, 1, 9, 5), true),
      { start: { $lt: '2030-05-01 09:05:00' } },
    ],
    [
      'a text in one language',
      (e) => e.Meta('lang', 'fr').Verify((f) => f.WithString('title').Contains('x')),
      { $meta: { lang: 'fr', $token: { title: { $contains: 'x' } } } },
    ],
  ])('for %s', (_name, builder, filters) => {
    expect(expressionBuilder(builder)).toEqual(filters);
  });

  // Both sort directions appear because each sets its own flag, `asc` or `desc`, and leaves the
  // other one out.
  it('supports sort orders, with at most one meta field', () => {
    const orders = order([(o) => o.By('lastname').Asc(), (o) => o.By('title', { lang: 'fr' }).Desc()]);
    expect(orders).toEqual([
      { value: { lastname: {} }, asc: true },
      { value: { $meta: { lang: 'fr', $token: { title: {} } } }, desc: true },
    ]);
    // The error comes from By while `order` runs the callback, hence the function around the call.
    // toThrow looks for the text anywhere in the message.
    expect(() => order([(o) => o.By('title', { lang: 'fr', path: 'x' }).Asc()])).toThrow('single field');
  });
});
