/*
 * Tests the validation rules from the single value up to nested groups. The first table feeds one
 * field at a time to `validateField` and compares error codes, the second tries addresses on
 * `mailPattern` alone, and the last test runs `validateEntity` over merged groups with conditions.
 */
import { expect, test } from 'vitest';
import { getMergedTemplate } from '../templates/mergeTemplates.ts';
import { mailPattern } from './mailPattern.ts';
import { validateEntity, validateField } from './validation.ts';

const isMandatory = true;
const isLocalizable = true;

test.each([
  ['text', { isMandatory, min: 5 }, '', ['required']],
  ['text', { min: 5 }, '', []],
  ['text', { isMandatory }, '  ', ['required']],
  ['text', { isMandatory, isLocalizable }, { en: 'a', fr: ' ' }, ['required']],
  ['Text', { min: 5 }, 'abc', ['bellowmin']],
  ['multilinetext', { max: 2 }, 'abc', ['abovemax']],
  ['text', { min: 5, regex: '^a' }, 'abc', []],
  ['text', { regex: '(' }, 'abc', []],
  ['regex', { regex: '^a' }, 'abc', ['invalid']],
  ['mail', { regex: '^a' }, 'abc', []],
  ['mail', {}, 'abc', ['invalid']],
  ['mail', {}, ' ada@example.org ', []],
  ['number', { min: 5, max: 100 }, '12', []],
  ['number', { min: 5 }, 0, ['numberbellowmin']],
  ['number', { max: 5 }, '12', ['numberabovemax']],
  ['number', { requiredValue: 12 }, '12', []],
  ['bool', { requiredValue: true, isMandatory }, false, ['requiredvalue']],
  ['bool', { requiredValue: true, isMandatory }, undefined, ['requiredvalue', 'required']],
  ['bool', { isMandatory }, false, []],
  ['bool', { isMandatory }, null, ['required']],
  ['multiselectlist', { isMandatory }, [], ['required']],
  ['text', { isMandatory, isLocalizable }, { en: 'a', fr: null }, ['required']],
  ['text', { isMandatory, isLocalizable }, { en: 'a' }, []],
  ['regex', { isLocalizable }, { en: '1', fr: '2' }, []],
  ['regex', { isLocalizable }, { en: '1', fr: 'b' }, ['invalid']],
])('a %s field with %j holding %j gives %j', (type, rules, value, codes) => {
  // Each row gets the digits pattern as the entity field's `value`, but only the type `regex`
  // reads it. It also wins over the descriptor's `regex`: `abc` fits `^a`, yet that row expects
  // `invalid`.
  const errors = validateField({ a: value }, { key: 'a', type, value: '^\\d+$' }, { key: 'a', ...rules });
  expect(errors.map(({ error }) => error)).toEqual(codes);
});

test.each([
  ['Zoé.o’hara+fair@Été.example.org.', true],
  ['"ada \\" l"@a-1.fr', true],
  ['ada@localhost', false],
  ['ada@example.fr2', false],
  ['ada..l@example.fr', false],
  ['ada@-example.fr', false],
  // Would take years with nested repetitions in the pattern.
  [`x@${'a.'.repeat(80)}1`, false],
])('%s is an e-mail address: %s', (text, isValid) => {
  expect(mailPattern.test(text)).toBe(isValid);
});

// The entity is empty and each field is mandatory, so a field that is validated shows up as an
// error.
test('hidden fields and groups raise nothing, but a reCAPTCHA always does, once', () => {
  const template = { fields: ['a', 'b', 'c', 'd', 'robot'].map((key) => ({ key, isMandatory })) };
  // The data context passed below is `{}`, so this condition fails wherever it is used: on the
  // entry `b`, on the nested group of `c` and on the whole group of `d`.
  const showIf = [{ name: 'never', op: 'eq', val: 1 }];
  const groups = getMergedTemplate(template, [
    {
      fields: [{ key: 'a' }, { key: 'b', showIf }, { key: 'robot', type: 'recaptcha', isMandatory, showIf }],
      groups: [{ showIf, fields: [{ key: 'c' }] }],
    },
    { showIf, fields: [{ key: 'd' }] },
  ]);
  // `robot` is reported although its own condition fails, since `validateEntityFormGroup` does not
  // test the condition of a `recaptcha` entry.
  expect(validateEntity({}, template, groups, {}).map(({ field }) => field)).toEqual(['a', 'robot']);
});
