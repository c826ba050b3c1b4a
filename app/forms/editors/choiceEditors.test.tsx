// @vitest-environment jsdom
import { cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, describe, expect, test } from 'vitest';
import { click, press, textsOf } from '#app/testing/interactions.ts';
import type { FormFieldTemplate } from '#app/types/formTemplates.ts';
import { entry, field, renderForm, values } from '../fakeForm.tsx';

// The tests query the whole document, so a form left from one test would be found by the next.
afterEach(cleanup);

/** The entity type "object" keeps the form's cleaning out of the way. */
function renderChoice(formEntry: Partial<FormFieldTemplate>, value?: unknown, forceReadOnly = false) {
  const choice = field('choice', 'object', { valuesList: values('a', 'b', 'c') });
  const form = renderForm([choice], [entry('choice', formEntry)], {
    entityValue: { choice: value },
    forceReadOnly,
  });
  // A function, so that a test reads the report after its clicks. It gives undefined as long as no
  // change is reported, even if the field started with a value.
  return () => form.reported().entity?.choice;
}

test('a drop-down falls back to the default language, then to the key, and stores null when emptied', () => {
  // The first entry has no English label, the second has no label at all and the third is a group.
  const valuesList = [
    { key: 'a', labels: { fr: 'Eau' } },
    { key: 'b' },
    { key: 'g', labels: { en: 'Group' }, valuesList: values('c') },
  ];
  const reported = renderChoice({ type: 'dropdown', valuesList }, { key: 'c' });
  // The child selector skips the option inside the group, which the next line checks.
  expect(textsOf('select > option')).toEqual(['', 'Eau (not translated)', 'b']);
  expect(textsOf('optgroup[label=Group] > :checked')).toEqual(['c']);
  fireEvent.change(screen.getByRole('combobox'), { target: { value: '' } });
  expect(reported()).toBeNull();
});

test.each(['radio', 'dropdown', 'multiselect'])(
  'a choice without a label in the language keeps another one: %s',
  (type) => {
    // The checkboxes get no nested group, because MultiSelectEditor lists its options flat.
    const nested = [{ key: 'b', labels: { it: 'Fiume' } }];
    const valuesList = [{ key: 'a', labels: { it: 'Acqua' } }];
    const group = { key: 'g', labels: { it: 'Gruppo' }, valuesList: nested };
    renderChoice({ type, valuesList: type === 'multiselect' ? valuesList : [...valuesList, group] });
    // Covers the labels of radio buttons and checkboxes as well as the options, minus the blank
    // one.
    expect(textsOf('.forcheckbox, option:not([value=""])')).toEqual(
      type === 'multiselect' ? ['Acqua'] : ['Acqua', 'Fiume'],
    );
    // Radio buttons show the group's label in a heading, a drop-down in the label attribute of an
    // optgroup.
    if (type !== 'multiselect')
      expect(document.querySelector('h3')?.textContent ?? document.querySelector('optgroup')?.label).toBe(
        'Gruppo',
      );
  },
);

test.each([
  ['radio', 'selectlist', 3],
  ['dropdown', 'selectlist', 3],
  ['multiselect', 'multiselectlist', [3]],
])('a %s editor shows a choice whose key is stored as a number', (type, fieldType, choice) => {
  // The keys are strings while the stored choice is the number 3, alone or in an array.
  const valuesList = values('1', '3');
  renderForm([field('choice', fieldType, { valuesList })], [entry('choice', { type })], {
    entityValue: { choice },
  });
  expect(document.querySelectorAll(':checked')).toHaveLength(1);
});

test.each([
  [1, 'select > option[value=a]'],
  [2, 'optgroup > option[value=a]'],
])('a drop-down lists %i old-style groups as %s', (count, selector) => {
  // Each group offers the key a, so the selector finds one option per group: directly in the
  // select for one group, inside optgroups for two.
  const groups = Array.from({ length: count }, () => ({ values: { a: { en: 'A' }, unset: null } }));
  const form = renderForm([field('choice', 'selectlist')], [entry('choice', { groups })]);
  expect(textsOf(selector)).toHaveLength(count);
  fireEvent.change(screen.getByRole('combobox'), { target: { value: 'a' } });
  expect(form.reported().entity).toEqual({ choice: 'a' });
});

// Each row gives the editor's type, the control to click and the value that an empty field then
// reports.
describe.each([
  ['radio', 'input[value=b]', 'b'],
  ['checkbox', 'input', true],
  ['yesno', '.no input', false],
  ['rating', '.rating-item:nth-child(4)', 4],
  ['multiselect', 'input', ['a']],
  ['tags', '.keywordbubble', ['a']],
])('a %s editor', (type, control, value) => {
  // isLocked combines both flags, so either one must be enough to stop the click.
  test.each([
    ['reports a click', false, false, value],
    ['ignores it in a read-only field', true, false, undefined],
    ['ignores it in a read-only form', false, true, undefined],
  ])('%s', async (_, isReadOnly, forceReadOnly, expected) => {
    const reported = renderChoice({ type, isReadOnly }, undefined, forceReadOnly);
    await click(control);
    expect(reported()).toEqual(expected);
  });
});

// These inputs are read-only instead of disabled. The label query also matches an aria-label,
// which is how the social editors are named.
test.each(['text', 'number', 'github'])('a read-only %s field cannot be typed in', (type) => {
  renderChoice({ type, isReadOnly: true });
  expect(screen.getByLabelText('choice')).toHaveProperty('readOnly', true);
});

test('a read-only pick list does not open', async () => {
  renderChoice({ type: 'dropdownmultiple', isReadOnly: true });
  await click(screen.getByRole('combobox'));
  // queryByRole returns null for a missing element, where getByRole would throw.
  expect(screen.queryByRole('button', { name: 'a' })).toBeNull();
});

test('stars below the minimum cannot be chosen, by click or by key', async () => {
  const reported = renderChoice({ type: 'rating', min: 2 });
  await click('.rating-item');
  expect(reported()).toBeUndefined();
  // Star 3 is chosen, the first key press goes down to 2 and the second stays there, at the
  // minimum. All five stars remain displayed.
  await click('.rating-item:nth-child(3)');
  await press('ArrowLeft');
  await press('ArrowLeft');
  expect([reported(), textsOf('.selected').length, textsOf('.rating-item').length]).toEqual([2, 2, 5]);
});

/**
 * A refused click reports nothing, which differs from reporting an empty list, written '' in the
 * table below.
 */
const refused = undefined;

// Each letter is one key, so 'ca' means c, then a; x is a key that the field does not offer. In
// the last row the form's own list offers only b: the checkboxes drop a, while the tags keep it.
describe.each([
  // Bounds, value, clicked key; then what the drop-down, the checkboxes and the tags report.
  [{ max: 0 }, 'ca', 'b', ['cab', 'cab', 'cab']],
  [{ max: 2 }, 'ca', 'b', [refused, refused, refused]],
  [{ max: 2 }, 'ca', 'c', ['a', 'a', 'a']],
  [{ min: 1 }, 'a', 'a', [refused, refused, refused]],
  [{ min: 3 }, 'ab', 'a', ['b', refused, refused]],
  [{}, 'xa', 'b', ['ab', 'ab', 'xab']],
  [{ min: 1 }, 'xa', 'a', ['', refused, 'x']],
  [{ valuesList: values('b') }, 'a', 'b', ['ab', 'b', 'ab']],
])('with %j and the keys "%s", a click on %s', (bounds, keys, clicked, results) => {
  // The types must stay in the order of the result columns, as the index pairs them.
  test.each(
    ['dropdownmultiple', 'multiselect', 'tags'].map((type, index) => [type, results[index]] as const),
  )('in %s reports %s', async (type, expected) => {
    // Spreading the string gives the array of keys. Bounds may also carry a valuesList, which
    // reaches the form entry.
    const reported = renderChoice({ type, ...bounds }, [...keys]);
    // The choices of the pick list can be clicked only once it is open.
    if (type === 'dropdownmultiple') await click('.pseudoinput');
    await click(await screen.findByRole(type === 'multiselect' ? 'checkbox' : 'button', { name: clicked }));
    expect(reported()).toEqual(expected === refused ? refused : [...expected]);
  });
});
