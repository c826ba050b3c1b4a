// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { builtInEditors } from './builtInEditors.ts';
import { EntityForm, type EntityFormElement } from './EntityForm.tsx';
import { entry, field, InEnglish, renderForm, values } from './fakeForm.tsx';
import type { EntityFormProps, FieldEditor, FieldEditorProps } from './formTypes.ts';

// Several tests query the whole document, so a form left mounted would answer the next test's
// selectors.
afterEach(cleanup);

const isMandatory = true;
const whenTicked = [{ name: 'box', op: 'eq', val: true }];
/**
 * A showIf condition reads the data context, where the entity sits under "entity"; the condition
 * in whenTicked names the field directly.
 */
const showIf = [{ name: 'entity.box', op: 'eq', val: true }];
const tick = () => click('[name=box]');

/** A custom editor for the field "probe", through which a test calls the form's handlers. */
function probe() {
  const Editor = vi.fn((_props: FieldEditorProps) => null);
  return {
    customFormComponent: { probe: Editor },
    // Reads the props of the latest render at each call, so a test calls it anew after a change
    // instead of keeping old handlers.
    props: () => Editor.mock.lastCall?.[0] as Required<FieldEditorProps>,
  };
}

test('cleans the entity of values that no list offers, but not the patch', async () => {
  const valuesList = values('a');
  // For "own", the entry's list with "b" takes the place of the field's list with "a". The number
  // 3 matches the key "3" and "A" the key "a", while "x" matches no key and goes.
  const form = renderForm(
    [
      field('gone', 'selectlist', { valuesList }),
      field('listless', 'selectlist'),
      field('many', 'multiselectlist', { valuesList: values('a', '3') }),
      field('numbered', 'selectlist', { valuesList: values('3') }),
      field('own', 'selectlist', { valuesList }),
    ],
    [entry('own', { valuesList: values('b') })],
    {
      entityValue: { gone: 'x', listless: 'x', many: ['A', 'x', { key: 'a' }, 3], numbered: 3 },
      defaultValues: { gone: 'x' },
    },
  );
  fireEvent.change(screen.getByLabelText('own'), { target: { value: 'b' } });
  expect(form.reported().entity).toEqual({
    gone: null,
    many: ['A', { key: 'a' }, 3],
    numbered: 3,
    own: 'b',
  });
  // "gone" is null in the entity, yet its default "x" stays in the patch; the stored values,
  // cleaned or kept, do not enter it.
  expect(form.reported().patch).toEqual({ gone: 'x', own: 'b' });
});

const town = 'Nantes';
const box = true;
const noBox = { box: false };
/**
 * Needs a ticked box at the start, since the town is asked under that condition alone, and ends
 * with the box unticked.
 */
const takenBack = async () => {
  await fill('[name=town]', 'Lyon{Enter}');
  await tick();
};

// Each row holds the record, the edits, extra props, and the expected entity and patch. In the
// second row, unticking the box hides the town and sets it to null, which no longer equals
// "Nantes", so the quay is emptied in turn; "more" has no field and stays out of the patch.
test.each<[string, OpenRecord, () => Promise<unknown>, Partial<EntityFormProps>, OpenRecord, OpenRecord]>([
  ['is left out', {}, () => tick().then(takenBack), {}, noBox, noBox],
  [
    'is emptied in a record that holds it, with what depends on it',
    { box, town, quay: 'B', more: { a: 1 } },
    tick,
    {},
    { ...noBox, town: null, quay: null, more: { a: 1 } },
    { ...noBox, town: null, quay: null },
  ],
  [
    'is emptied where an earlier save may have stored it',
    {},
    () => tick().then(takenBack),
    { hasUnsavedChanges: () => true },
    { ...noBox, town: null },
    { ...noBox, town: null },
  ],
  [
    'leaves the value that the record had without being asked',
    { ...noBox, town },
    () => tick().then(takenBack),
    {},
    { ...noBox, town },
    { ...noBox, town },
  ],
  [
    'returns with its question',
    { box, town },
    () => takenBack().then(tick),
    {},
    { box, town: 'Lyon' },
    { box, town: 'Lyon' },
  ],
])('an answer without its question %s', async (_case, entityValue, edit, props, entity, patch) => {
  const form = renderForm(
    [field('box', 'bool'), field('town'), field('quay')],
    [
      entry('box'),
      entry('town', { showIf }),
      entry('quay', { showIf: [{ name: 'entity.town', op: 'eq', val: town }] }),
    ],
    { entityValue, ...props },
  );
  await edit();
  // Strict equality tells a missing key from one that holds undefined: the first row must report
  // no town at all, the third an explicit null.
  expect([form.reported().entity, form.reported().patch]).toStrictEqual([entity, patch]);
});

// "unasked" is the value reported once the box is unticked again, "shown" the one that appears
// with the first tick. With an id the record counts as stored, and there a missing answer stays
// empty instead of taking the default "one".
test.each<[string, OpenRecord, string | undefined, string]>([
  ['goes with its question in a new record', { seats: 'one' }, undefined, 'one'],
  ['appears with its question in a new record that comes back without it', {}, undefined, 'one'],
  ['is a stored record’s own', { id: '1', seats: 'one' }, 'one', 'one'],
  ['is not for a stored record that lacks it', { id: '1' }, undefined, ''],
])('a default %s', async (_case, entityValue, unasked, shown) => {
  const form = renderForm(
    [field('box', 'bool'), field('seats')],
    [entry('box'), entry('seats', { showIf, defaultValues: 'one' })],
    { entityValue },
  );
  await tick();
  expect(screen.getByLabelText('seats')).toHaveProperty('value', shown);
  expect(form.reported().entity?.seats ?? '').toBe(shown);
  await fill('[name=seats]', 'three{Enter}');
  await tick();
  expect(form.reported().entity?.seats).toBe(unasked);
  // The third tick asks the question again, and "three" comes back in each row, ahead of the
  // default and of a stored "one".
  await tick();
  expect(form.reported().entity).toMatchObject({ box, seats: 'three' });
});

test('lays a computed text over what is typed, which returns when the condition ends', async () => {
  const form = renderForm([field('box', 'bool'), field('room')], undefined, {
    computedProperties: [{ when: whenTicked, set: [{ name: 'room', val: 'A' }] }],
    applyComputedProperties: true,
  });
  const room = screen.getByLabelText('room');
  await tick();
  expect(room).toHaveProperty('value', 'A');
  // "Z" is typed while "A" lies over it: after the blur the input and the entity hold "A" again,
  // and "Z" is kept beneath until the box is unticked.
  fireEvent.change(room, { target: { value: 'Z' } });
  fireEvent.blur(room);
  expect([room, form.reported().entity]).toMatchObject([{ value: 'A' }, { room: 'A' }]);
  await tick();
  expect([room, form.reported().entity]).toMatchObject([{ value: 'Z' }, { room: 'Z' }]);
});

test('forgets a change that the caller refuses', async () => {
  const onValueChanged = vi.fn();
  const entityTemplate = { fields: ['a', 'b', 'c'].map((key) => field(key, 'bool')) };
  // This caller hears of the changes but passes no entityValue back, which is how it refuses them;
  // a form that kept them would also report a and b at the end.
  render(<EntityForm entityTemplate={entityTemplate} onValueChanged={onValueChanged} />, {
    wrapper: InEnglish,
  });
  for (const key of ['a', 'b', 'c']) await click(`[name=${key}]`);
  expect(onValueChanged.mock.lastCall?.[0]).toEqual({ c: true });
});

test('validates with the computed properties, which keep their identity', async () => {
  const form = renderForm(
    [field('box', 'bool'), field('other', 'bool'), field('kind', 'text', { isMandatory })],
    [entry('box'), entry('other'), entry('kind', { isHidden: true })],
    {
      computedProperties: [{ when: whenTicked, set: [{ name: 'kind', val: 'vip' }] }],
      applyComputedProperties: true,
    },
  );
  // A hidden entry is validated too, so the empty mandatory "kind" makes the form invalid before
  // any edit.
  expect(form.validated()).toMatchObject({ isValid: false, isDirty: false });
  await tick();
  const first = form.reported();
  expect(first).toMatchObject({ state: { isValid: true, isDirty: true }, patch: { box: true, kind: 'vip' } });
  expect(document.querySelector('input[type=hidden]')).toHaveProperty('value', 'vip');
  // The second box changes the entity but not the outcome of the rule, so the very same computed
  // object must be reported, not an equal copy.
  await click('[name=other]');
  expect(form.reported().computed).toBe(first.computed);
});

test('explains each error, one of an organiser’s own too', async () => {
  renderForm([field('box', 'bool'), field('code')], [entry('box', { requiredValue: true }), entry('code')], {
    showValidations: true,
    // No text is given for "used", so FieldErrors falls back to the general message for an invalid
    // field.
    customValidationsRules: () => [{ field: 'code', error: 'used' }],
  });
  await screen.findByLabelText('code');
  expect(textsOf('.msg')).toEqual(['This answer is needed to go on', 'This field is invalid']);
});

test('is computing from the first upload to the last, and its end keeps the file and the computed properties', async () => {
  const { customFormComponent, props } = probe();
  const form = renderForm([field('probe')], undefined, {
    customFormComponent,
    computedProperties: [{ set: [{ name: 'kind', val: 'vip' }] }],
  });
  const [failing, succeeding] = [withResolvers<void>(), withResolvers<void>()];
  // The first promise fails while the second is still pending, which must not report the end of
  // computing.
  await act(async () => {
    props().onComputing('probe', failing.promise);
    props().onComputing('probe', succeeding.promise);
    failing.reject(new Error('cut'));
  });
  await act(async () => {
    // The upload ends right after this change, so the report of its end must already carry "blob".
    props().onChange('probe', 'blob');
    succeeding.resolve();
  });
  expect(form.onValueChanged.mock.calls.map(([, state]) => state.isComputing)).toEqual([true, true, false]);
  expect(form.reported()).toMatchObject({ entity: { probe: 'blob' }, computed: { kind: 'vip' } });
});

test('lists the caller’s errors, then the template’s, then the editors’', async () => {
  const { customFormComponent, props } = probe();
  const form = renderForm(
    [field('probe', 'text', { isMandatory })],
    [entry('probe', { validations: { taken: { en: 'Taken' } } })],
    {
      customFormComponent,
      showValidations: true,
      customValidationsRules: () => [{ field: 'probe', error: 'bellowmin', min: 3 }],
    },
  );
  await props().addValidationError('probe', { field: 'probe', error: 'taken' });
  await props().removeValidationError('probe', { field: 'probe', error: 'never added' });
  act(props().checkValidations);
  expect(textsOf('.msg')).toEqual([
    'This field is invalid it must contains at least 3 characters',
    'This field is required',
    'Taken',
  ]);
  await props().removeValidationError('probe', { field: 'probe', error: 'taken' });
  // "extra" has no field in the template and still reaches the patch; the value for "probe"
  // settles the mandatory error, which leaves the caller's alone.
  act(() =>
    props().onChangeMultiple([
      { key: 'probe', value: 'a' },
      { key: 'extra', value: 'b' },
    ]),
  );
  expect(form.reported()).toMatchObject({
    patch: { probe: 'a', extra: 'b' },
    state: { validations: [{ min: 3 }] },
  });
});

test('shows an error only after the field has lost the focus, and ties it to the input', async () => {
  renderForm([field('mail', 'mail', { remarks: { en: 'Private' } })]);
  await fill('[name=mail]', 'ada{Enter}');
  expect(document.querySelector('.has-error')).toBeNull();
  await click('form');
  const input = screen.getByRole('textbox', { name: 'mail', description: 'This field is invalid Private' });
  expect(
    ['aria-invalid', 'type', 'inputmode', 'autocomplete'].map((name) => input.getAttribute(name)),
  ).toEqual(['true', 'mail', 'email', 'email']);
});

test('renders exactly what it validates', async () => {
  const form = renderForm([field('box', 'bool'), field('name', 'text', { isMandatory })], undefined, {
    entityFormTemplate: [
      {
        fields: [
          entry('box'),
          entry('robot', { type: 'recaptcha', isMandatory, showIf: [{ name: 'x', op: 'eq', val: 1 }] }),
        ],
      },
      { showIf, fields: [entry('name')] },
    ],
  });
  // The robot entry and the second group do not apply, so they are neither rendered nor validated,
  // and their mandatory fields do not count.
  expect([textsOf('.labeltext'), form.validated()?.isValid]).toEqual([['box'], true]);
  // With a showGroup the index alone decides: group 1 is shown and validated although its own
  // showIf does not hold.
  form.update({ showGroup: 1 });
  expect([textsOf('.labeltext'), form.validated()?.isValid]).toEqual([['name'], false]);
  form.update({ showGroup: null });
  await tick();
  expect([textsOf('.labeltext'), form.reported().state?.isValid]).toEqual([['box', 'name'], false]);
});

test('takes a stored "no" to a mandatory box for an answer, but not a box that was ticked and unticked', async () => {
  const form = renderForm([field('box', 'bool', { isMandatory })], undefined, { entityValue: noBox });
  expect(form.validated()?.isValid).toBe(true);
  // Two ticks bring the box back to unticked, but that "no" is now an edit and no longer satisfies
  // the mandatory field.
  await tick();
  await tick();
  expect(form.reported().state?.isValid).toBe(false);
  // Another form, such as that of the step before, may be opened with what this one has reported.
  form.update({ entityValue: { ...form.reported().entity }, reload: 1 });
  expect(form.validated()?.isValid).toBe(false);
});

test('fillWith shows and validates the values, without touching the patch', () => {
  const form = renderForm([field('name', 'text', { isMandatory })]);
  const element = document.querySelector('form') as EntityFormElement;
  act(() => element.fillWith?.({ name: 'Ada' }));
  expect(screen.getByLabelText('name')).toHaveProperty('value', 'Ada');
  expect(form.reported().state).toMatchObject({ isValid: true, isDirty: false });
  expect(form.reported().patch).toEqual({});
  form.unmount();
  // The cleanup of the form's layout effect deletes the function, so a script that kept the
  // element cannot fill a form that is gone.
  expect(element.fillWith).toBeUndefined();
});

test('strips event handlers from texts and radio labels while scripts are off', () => {
  const labels = { en: '<b>bold</b><img src="x" onerror="steal()">' };
  renderForm(
    [field('pick', 'selectlist', { valuesList: [{ key: 'a', labels }] })],
    [entry('intro', { type: 'display', labels }), entry('pick', { type: 'radio' })],
  );
  expect(textsOf('b')).toEqual(['bold', 'bold']);
  expect(document.querySelector('[onerror]')).toBeNull();
});

/**
 * Shows the box instead of its own field, so it would go stale if it did not render when another
 * field changes.
 */
const Custom: FieldEditor = ({ entityValue }) => <output>{String(entityValue?.box)}</output>;

test('a change renders only the editors whose value, error or visibility changed, and the custom ones', async () => {
  const editor = vi
    .spyOn(builtInEditors as Record<string, (props: FieldEditorProps) => null>, 'number')
    .mockReturnValue(null);
  // The keys n0 to n56, with the box, the custom field and "shown", make 60 fields. The number
  // fields are mandatory and start empty, so fresh but equal errors must not render them again.
  const keys = Array.from({ length: 57 }, (_, index) => `n${index}`);
  renderForm(
    [
      field('box', 'bool'),
      field('custom'),
      ...['shown', ...keys].map((key) => field(key, 'number', { isMandatory })),
    ],
    [entry('box'), entry('custom'), entry('shown', { showIf }), ...keys.map((key) => entry(key))],
    {
      customComponentProvider: ({ key }) => (key === 'custom' ? Custom : null),
      computedProperties: [{ when: whenTicked, set: [{ name: 'n1', val: 1 }] }],
      applyComputedProperties: true,
      customValidationsRules: ({ box }) => (box ? [{ field: 'n2', error: 'invalid' }] : []),
    },
  );
  // Drops the calls of the first render, so those counted below come from the tick alone.
  editor.mockClear();
  await tick();
  // "shown" appears, n1 receives the computed 1 and n2 an error from the caller's rule; the other
  // number fields keep their value and errors.
  expect(editor.mock.calls.map(([props]) => props.entityFieldFormTemplate.key)).toEqual([
    'shown',
    'n1',
    'n2',
  ]);
  expect(textsOf('output')).toEqual(['true']);
});
