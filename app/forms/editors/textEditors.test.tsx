// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { advanceTimers, textsOf } from '#app/testing/interactions.ts';
import { entry, field, renderForm } from '../fakeForm.tsx';
import { I18nInput } from '../inputs/I18nInput.tsx';

// The reporting delay runs on a fake clock, so a test can stop one millisecond before it ends.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  // Unmounting comes before the real timers return, so that a timer which an editor clears while
  // it goes away still belongs to the fake clock.
  cleanup();
  vi.useRealTimers();
});

const input = (name = 'name') => screen.getByRole<HTMLInputElement>('textbox', { name });

function type(text: string, name?: string) {
  // A change event alone doesn't move the focus. Without this line, `blur` in a later test would
  // fire nothing, and the text wouldn't count as being typed.
  act(() => input(name).focus());
  fireEvent.change(input(name), { target: { value: text } });
}

// The second change comes at 199 ms and restarts the wait of 200 ms. So nothing is reported at 398
// ms, and one more millisecond brings a single report. The form then holds 'Ada', yet the new
// stamp leaves 'Ada ' in the input, whose four characters fill the limit of 4.
test('reports once per pause in typing, trimmed, and a reload leaves the trailing space', async () => {
  const form = renderForm([field('name')], [entry('name', { autoTrim: true, max: 4 })]);
  type('A');
  await advanceTimers(199);
  type('Ada ');
  await advanceTimers(199);
  expect(form.onValueChanged).not.toHaveBeenCalled();
  await advanceTimers(1);
  expect(form.reported().entity).toEqual({ name: 'Ada' });
  form.update({ datatimestamp: 1 });
  expect([input().value, textsOf('.char-count.max-reached')]).toEqual(['Ada ', ['4 / 4']]);
});

// No test here advances the clock, so a report can only come from the action itself. The mock
// outlives the form, which lets the last case read the report after unmounting.
test.each<[string, (form: ReturnType<typeof renderForm>) => unknown]>([
  ['leaving the input', () => act(() => input().blur())],
  ['Enter', () => fireEvent.keyDown(input(), { key: 'Enter' })],
  ['a click that leaves the focus in the input', () => fireEvent.click(document.body)],
  ['the removal of the editor', (form) => form.update({ entityFormTemplate: [{ fields: [] }] })],
  ['the removal of the form', (form) => form.unmount()],
])('%s sends the pending text at once', (_, action) => {
  const form = renderForm([field('name')]);
  type('Ada');
  action(form);
  expect(form.reported().entity).toEqual({ name: 'Ada' });
});

test.each(['datatimestamp', 'reload'])(
  'only a new %s reloads the text, and not while it is being typed',
  async (stamp) => {
    const form = renderForm([field('name', 'multilinetext')], undefined, { entityValue: { name: 'Ada' } });
    // A new entity without a new stamp must not touch the shown text, so the input still has 'Ada'
    // afterwards.
    form.update({ entityValue: { name: 'Grace' } });
    expect(input().value).toBe('Ada');
    form.update({ [stamp]: 1 });
    expect(input().value).toBe('Grace');

    type('Grace H');
    // This arrives before the 200 ms are over. The typed name must win over 'Synced', while the
    // report must build on the newest entity and so include its city.
    form.update({
      [stamp]: 2,
      entityValue: { name: 'Synced', city: 'Lyon' },
      entityTemplate: { fields: [field('name', 'multilinetext')] },
      displayLanguage: 'fr',
    });
    await advanceTimers(200);
    expect([input().value, form.reported().entity]).toEqual(['Grace H', { name: 'Grace H', city: 'Lyon' }]);
  },
);

test('"read-only once set" locks a field that opened with a value, not one that is being filled', async () => {
  const once = { isReadOnlyOnUpdate: true };
  renderForm([field('name', 'text', once), field('mail', 'mail', once)], undefined, {
    entityValue: { mail: 'a@b.fr' },
  });
  type('Ada');
  await advanceTimers(200);
  // The name was empty when the form opened and stays editable although it holds 'Ada' by now. The
  // mail address was there from the start, so its field is locked.
  expect([input().readOnly, input('mail').readOnly]).toEqual([false, true]);
});

test('a localizable field spreads a plain text over the languages, and reports null for each empty one', async () => {
  const form = renderForm([field('name', 'text', { isLocalizable: true })], undefined, {
    entityValue: { name: 'Hall' },
  });
  // Focusing the French input takes the focus from the English one, whose text is then sent
  // without waiting. That is why the first report still has 'Hall' in French.
  type('', 'name en');
  type('', 'name fr');
  await advanceTimers(200);
  expect(form.onValueChanged.mock.calls.map(([{ name }]) => name)).toEqual([
    { en: null, fr: 'Hall' },
    { en: null, fr: null },
  ]);
});

test('a number field whose text is no number keeps the form invalid', () => {
  const form = renderForm([field('seats', 'number')]);
  const seats = screen.getByRole<HTMLInputElement>('spinbutton');
  // Browsers keep such a text to themselves, which jsdom lacks.
  const validity = { badInput: true };
  // An own property hides the getter of the prototype. The input keeps this very object, so
  // changing `badInput` further down is enough to make the text readable again.
  Object.defineProperty(seats, 'validity', { value: validity });
  fireEvent.input(seats);
  expect(form.validated()?.validations).toEqual([{ field: 'seats', error: 'invalid' }]);
  validity.badInput = false;
  fireEvent.input(seats, { target: { value: '12' } });
  expect(form.reported()).toMatchObject({ entity: { seats: '12' }, state: { isValid: true } });
});

test('a per-language input keeps the languages that it does not show, and takes a rich text at once', async () => {
  const onChange = vi.fn();
  const onEdit = async (text: string) => `<p>${text}</p>`;
  render(
    <I18nInput
      aria-label="name"
      languages={['en']}
      value={{ en: 'Hi', fr: 'Salut' }}
      multiline
      richtext
      onEdit={onEdit}
      onChange={onChange}
    />,
  );
  // The button passes 'Hi' through `onEdit`, and the async `act` waits for its promise. The result
  // is reported before the clock moves, unlike the typed text below, which needs 200 ms.
  await act(async () => screen.getByRole('button').click());
  type('');
  await advanceTimers(200);
  // The empty text stays '' here, since it is the text editor around this input that turns it into
  // null.
  expect(onChange.mock.calls).toEqual([[{ en: '<p>Hi</p>', fr: 'Salut' }], [{ en: '', fr: 'Salut' }]]);
});
