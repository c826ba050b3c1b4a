// @vitest-environment jsdom
import { screen, within } from '@testing-library/react';
import type { ComponentType } from 'react';
import { expect, it } from 'vitest';
import { click, fill } from '#app/testing/interactions.ts';
import type { LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import type { StepTemplate } from '#modules/livesession/shared/stepDocuments.ts';
import { renderEditor } from '../fakeHost.tsx';
import type { StepFieldEditorProps } from '../shared/editorProps.ts';
import { AnswersEditor } from './AnswersEditor.tsx';
import { MultiselectEditor } from './fieldEditors.tsx';
import { withItems } from './templateEdits.ts';

/**
 * Has no template, so a test that passes none also covers a step whose template is still
 * undefined.
 */
const blankStep: LiveSessionStep = { id: 's1', stepKind: 'ClosedQuestion' };

/**
 * The host keeps the reported step in `host.value`, which lets the tests check the stored data
 * apart from what is on the screen.
 */
const renderStep = (Editor: ComponentType<StepFieldEditorProps>, template?: StepTemplate) =>
  renderEditor<LiveSessionStep>({ ...blankStep, template }, (step, onUpdateStep) => (
    <Editor livesessionstep={step} languages={['en', 'fr']} onUpdateStep={onUpdateStep} />
  ));

/**
 * Finds a row by its accessible name. Listed answers are named by position, so 'Choice 1' is
 * another answer after a move.
 */
const row = (name: string) => within(screen.getByRole('group', { name }));

it('reports a typed answer before "Add", which lists it, even right after the last key, and empties the row', async () => {
  const host = await renderStep(AnswersEditor);
  const [english, french] = row('Add an answer').getAllByRole<HTMLTextAreaElement>('textbox');
  await fill(english!, 'By train');
  await fill(french!, 'En train');
  // The French text has not reached the step at this point. The click on "Add" must still bring it
  // along, or the listed answer would lose its last edit.
  expect(host.value.template?.items).toEqual([{ id: expect.any(String), title: { en: 'By train' } }]);
  // The step already holds the answer, yet it is shown in the add row only, not in the list as
  // well.
  expect(screen.queryByRole('group', { name: 'Choice 1' })).toBeNull();
  await click(screen.getByRole('button', { name: 'Add' }));

  // The colour comes from the position and goes into `itemsColors`; the item itself gets none.
  expect(host.value.template).toEqual({
    items: [{ id: expect.any(String), title: { en: 'By train', fr: 'En train' } }],
    itemsColors: ['#3366cc'],
  });
  expect(row('Choice 1').getByDisplayValue('By train')).toBeTruthy();
  // These are the elements found at the start, so the row has to empty them in place.
  expect([english?.value, french?.value]).toEqual(['', '']);
  // A lone space counts as no title, so the new pending answer stays out of the step and one item
  // remains.
  await fill(english!, ' ');
  expect(host.value.template?.items).toHaveLength(1);
});

it('moves and removes answers; default colours follow the position and the focus follows the row', async () => {
  // Covers the three cases of a colour: missing, set, and an empty string, which counts as
  // missing.
  const items = [{ id: 'a' }, { id: 'b', color: 'transparent' }, { id: 'c', color: '' }];
  const host = await renderStep(AnswersEditor, { items });
  expect(row('Choice 1').queryByRole('button', { name: 'Move up' })).toBeNull();
  expect(row('Choice 3').queryByRole('button', { name: 'Move down' })).toBeNull();

  await click(row('Choice 2').getByRole('button', { name: 'Move up' }));
  // The order is now b, a, c. The set colour moves along with b, while a and c take the defaults
  // of the second and third position.
  expect(host.value.template?.itemsColors).toEqual(['transparent', '#dc3912', '#ff9900']);
  // The moved row is now the first and has no "Move up" any more, so the focus goes to its "Move
  // down". Polling allows for a focus that moves after the click has been handled.
  await expect
    .poll(() => document.activeElement)
    .toBe(row('Choice 1').getByRole('button', { name: 'Move down' }));

  // The second row is a by now, which leaves b and c. As c moves up to the second position, its
  // default colour changes with it.
  await click(row('Choice 2').getByRole('button', { name: 'Delete' }));
  expect(host.value.template).toEqual({
    items: [items[1], items[2]],
    itemsColors: ['transparent', '#dc3912'],
  });
});

it('has no default colour after the twentieth answer', () => {
  const items = Array.from({ length: 21 }, (_, index) => ({ id: `i${index}` }));
  // The slice holds the colours of the twentieth and twenty-first answers: the last default, then
  // null.
  expect(withItems(blankStep, items).template?.itemsColors?.slice(19)).toEqual(['#3b3eac', null]);
});

it('stores the maximum selection as a number, or null for no limit, and keeps it when unticked', async () => {
  const host = await renderStep(MultiselectEditor, { maxSelected: 2 });
  await click(screen.getByRole('checkbox'));
  const maximum = screen.getByRole<HTMLInputElement>('spinbutton');
  expect(maximum.min).toBe('1');
  // Each round first enters 2, so that the null which follows must come from this round's text and
  // not from the one before.
  for (const none of ['', '0', '-3']) {
    await fill(maximum, '2');
    await fill(maximum, none);
    expect(host.value.template).toEqual({ multiselect: true, maxSelected: null });
  }
  await fill(screen.getByRole('spinbutton'), '3');
  await click(screen.getByRole('checkbox'));
  expect(host.value.template).toEqual({ multiselect: false, maxSelected: 3 });
});
