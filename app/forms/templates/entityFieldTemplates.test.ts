/*
 * Runs the template helpers on small hand-written fields, entries and records, and pins the
 * results that callers rely on. The descriptor tests compare a field rendered alone with the same
 * field merged with a form entry, and then check which entries survive a merge. Later tests cover
 * kinds, defaults, computed assignments and values lists. The helpers keep no state that one test
 * could leave for the next, so the tests can run in any order.
 */
import { expect, test } from 'vitest';
import type { ComputedAssignment } from '#app/types/formTemplates.ts';
import {
  checkIfIsApplicable,
  checkIfIsMandatory,
  getComputedProperties,
  getDefaultValues,
  getFieldLabel,
  getFieldValue,
  getMergedTemplate,
  mergeEntityFieldTemplateToExtendedFieldsFormFieldTemplate as merge,
  mergeEntityWithDefaultValues,
  transformEntityFieldTemplateToExtendedFieldsFormFieldTemplate as transform,
} from './entityFieldTemplates.ts';
import { sortValuesList } from './valuesLists.ts';

// Alone, `defaultDisplay` is tried before the entity type; an entry of type "field" ignores it, so
// the same `bool` gives "yesno" and "checkbox". A type in neither map, such as "colour", gives
// undefined instead of falling back to text.
test.each([
  [{ type: 'MultiLineText' }, 'textArea', 'textArea'],
  [{ type: 'multiselectlist' }, 'dropdownmultiple', 'dropdownmultiple'],
  [{ type: 'recaptcha' }, 'recaptcha', undefined],
  [{ type: 'colour' }, undefined, undefined],
  [{ type: 'bool', defaultDisplay: 'YesNo' }, 'yesno', 'checkbox'],
  [{ type: 'text', defaultDisplay: 'textArea' }, 'textArea', 'text'],
])('%j is edited as %s alone and as %s in a form', (field, alone, inForm) => {
  expect(transform({ key: 'a', ...field })?.type).toBe(alone);
  expect(merge({ key: 'a', ...field }, { key: 'a', type: 'Field' })?.type).toBe(inForm);
});

test('an entry overrides what it sets, but cannot relax the entity field', () => {
  const field = {
    key: 'cv',
    type: 'file',
    value: '.pdf',
    min: 2,
    max: 9,
    isMandatory: true,
    isReadOnlyOnUpdate: true,
  };
  // The entry's `min` of 0 is falsy, so the field's 2 stays, while 5 replaces 9. For
  // `isMandatory`, false || true remains true.
  const merged = merge(field, { key: 'cv', type: 'field', min: 0, max: 5, isMandatory: false });
  expect(merged).toMatchObject({ min: 2, max: 5, isMandatory: true, fileTypes: '.pdf', mimeTypes: '.pdf' });
  expect(merged).not.toHaveProperty('isReadOnlyOnUpdate');
  expect(transform(field)).toMatchObject({ isReadOnlyOnUpdate: true, mimeTypes: '.pdf' });
});

test('merging drops the entries without an entity field, except texts and reCAPTCHAs', () => {
  // Keys are matched exactly, so "Name" finds no entity field and is dropped, whereas the type
  // "Display" is recognised in any case.
  const fields = [
    { key: 'Name', type: 'field' },
    { key: 'name', type: 'field', showIf: [{ name: 'entity.age', op: 'gt', val: 17 }] },
    { key: 'intro', type: 'Display' },
    { key: 'robot', type: 'recaptcha' },
  ];
  const [group] = getMergedTemplate({ fields: [{ key: 'name' }] }, [{ groups: [{ fields }] }]);
  const merged = group?.groups?.[0]?.fields;
  expect(merged?.map(({ key }) => key)).toEqual(['name', 'intro', 'robot']);
  // The condition is strict: 17 fails `gt` 17 and 18 passes.
  expect([17, 18].map((age) => merged?.[0]?.isApplicable({ entity: { age } }))).toEqual([false, true]);
});

// Undefined kinds and an empty list differ for the mandatory check: undefined falls back to
// `isMandatory`, while an empty list is compared with `isMandatoryFor` and matches nothing.
test.each([
  [undefined, false, false, true],
  [[], false, false, false],
  [['guest'], false, false, false],
  [['guest', 'speaker'], false, true, true],
  [['guest'], true, true, true],
])(
  'for the kinds %j (switched off: %s), a speaker field applies: %s, is mandatory: %s',
  (kinds, off, applies, isMandatory) => {
    expect(checkIfIsApplicable({ applyTo: ['speaker'] }, kinds, off)).toBe(applies);
    expect(checkIfIsMandatory({ isMandatory: true, isMandatoryFor: ['speaker'] }, kinds, off)).toBe(
      isMandatory,
    );
  },
);

test('a group’s defaults override its nested groups’, and complete an entity only where it lacks them', () => {
  const groups = [
    {
      fields: [
        { key: 'x', defaultValues: 'outer' },
        { key: 'off', defaultValues: false },
      ],
      groups: [
        {
          fields: [
            { key: 'x', defaultValues: 'inner' },
            { key: 'a.b', defaultValues: 1 },
          ],
        },
      ],
    },
  ];
  // The nested group is applied first, so `x` goes from "given" to "inner" to "outer". The dotted
  // key creates the object `a`, and the false default writes nothing.
  expect(getDefaultValues(groups, { x: 'given', y: 2 })).toEqual({ x: 'outer', y: 2, a: { b: 1 } });
  // An own property counts as present even when it is null, so `x` keeps its null and only `a` is
  // added.
  expect(mergeEntityWithDefaultValues({ x: null }, groups)).toEqual({ x: null, a: { b: 1 } });
  const complete = { x: '', a: null };
  // `toBe` requires the same object back, not an equal copy.
  expect(mergeEntityWithDefaultValues(complete, groups)).toBe(complete);
});

const onList = (op: string, ...vals: number[]) => vals.map((val) => ({ name: 'list', op, val }));

// Two pushes onto [0] end as [0, 2], without the 1, whereas distinct pushes build on one another
// to [0, 1, 2]. An assignment that changes nothing adds no property.
test.each<[ComputedAssignment[], object]>([
  [[{ name: 'a.b', value: 'x' }], { a: { b: 'x' } }],
  [[{ name: 'newsletter', val: false }], { newsletter: false }],
  [[{ name: 'list', operator: 'clear' }], { list: null }],
  [onList('push', 1, 2), { list: [0, 2] }],
  [onList('pushDistinct', 1, 2, 1), { list: [0, 1, 2] }],
  [onList('pushDistinct', 0), {}],
  [onList('remove', 0), { list: [] }],
  [onList('remove', 7), {}],
  [onList('shuffle', 1), {}],
])('the assignments %j compute %j', (set, computed) => {
  // The list is frozen, so a helper that pushed onto the record's own array would throw here.
  expect(getComputedProperties({ list: Object.freeze([0]) }, [{ set }])).toEqual(computed);
});

// Null means that no rule matched; a matching rule without any effect gives an empty object, as in
// the table above.
test('nothing is computed when no rule matches', () => {
  expect(getComputedProperties({}, [{ when: [{ name: 'a', op: 'eq', val: 1 }], set: [] }])).toBeNull();
});

test('values are found in any case and at any depth, and sorted without their opening tag', () => {
  const list = [
    { key: 'c', valuesList: [{ key: 'Deep' }] },
    { key: 'z', labels: { en: 'A' } },
    { key: 'y', labels: { en: '<b>b</b>' } },
  ];
  expect(getFieldValue(list, 'dEEP')).toEqual({ key: 'Deep' });
  const sorted = (order: string) =>
    sortValuesList(list, order, 'en')
      .map(({ key }) => key)
      .join('');
  // The texts compared are "a", "b</b>" and, for the entry without labels, its key "c".
  expect(['az', 'za', 'other'].map(sorted)).toEqual(['zyc', 'cyz', 'czy']);
  expect(getFieldLabel('Person', 'jobTitle')).toBe('person.jobtitle');
});
