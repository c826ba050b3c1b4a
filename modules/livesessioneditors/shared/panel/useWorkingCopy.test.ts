// @vitest-environment jsdom
import { act, renderHook } from '@testing-library/react';
import { expect, it } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { useWorkingCopy } from './useWorkingCopy.ts';

/**
 * Nested on purpose: edits can meet in a field, in the list, or in one language of an item.
 */
const stored = { title: 'Poll', items: [{ en: 'Yes', fr: 'Oui' }] };
/**
 * The props are the hook's `record`, so `rerender` plays the part of a reload that brings a new
 * record.
 */
const open = () => renderHook(useWorkingCopy<typeof stored>, { initialProps: stored });

it('shows its edits over a new record, and sends them over the latest one', async () => {
  const { result, rerender } = open();
  rerender({ ...stored, title: 'Reloaded' });
  expect(result.current).toMatchObject({ value: { title: 'Reloaded' }, isChanged: false });
  act(() => result.current.change({ ...stored, title: 'Typed' }));
  const items = [...stored.items, { en: 'No', fr: 'Non' }];
  rerender({ title: 'Reloaded again', items });
  // The edited title stays over "Reloaded again", while the untouched items follow the record.
  expect(result.current).toMatchObject({ value: { title: 'Typed', items }, isChanged: true });
  const sent: object[] = [];
  // Differs from the last rendered record in both fields, which shows that the changes are laid
  // over what `send` passes in: the title is replaced, and the shorter list is kept.
  const latest = { title: 'Newer', items: items.slice(1) };
  await act(() => result.current.save(async (withChanges) => sent.push(withChanges(latest))));
  expect(sent).toEqual([{ title: 'Typed', items: latest.items }]);
});

it('has nothing to save after a report that changes nothing', () => {
  const { result } = open();
  // A new but equal array, a null and an undefined property all count as no change.
  const withoutValues = { ...stored, items: [...stored.items], style: null, config: undefined };
  act(() => result.current.change(withoutValues));
  expect(result.current).toMatchObject({ value: stored, isChanged: false });
});

it('merges two reports that were built from the same rendered copy', () => {
  const { result } = open();
  // One `act` keeps a render from coming between the reports. The second still says "Yes", as the
  // rendered copy does, so it does not undo "Sure" and adds only the French text.
  act(() => {
    result.current.change({ ...stored, items: [{ en: 'Sure', fr: 'Oui' }] });
    result.current.change({ ...stored, items: [{ en: 'Yes', fr: 'Bien sûr' }] });
  });
  expect(result.current.value).toEqual({ title: 'Poll', items: [{ en: 'Sure', fr: 'Bien sûr' }] });
});

it.each([
  [undefined, { value: { title: 'Sent' }, isChanged: false }],
  ['Typed on', { value: { title: 'Typed on' }, isChanged: true }],
])('settles only the copy that was sent (typed meanwhile: %s)', async (title, expected) => {
  const { result, rerender } = open();
  const response = withResolvers<void>();
  act(() => result.current.change({ ...stored, title: 'Sent' }));
  // Not awaited yet: the save stays pending until `response` resolves, so the next change falls in
  // the middle of it.
  const saved = result.current.save(() => response.promise);
  if (title) act(() => result.current.change({ ...stored, title }));
  response.resolve();
  await act(() => saved);
  // The record now holds what was sent. Text typed meanwhile still differs from it and remains an
  // unsaved edit.
  rerender({ ...stored, title: 'Sent' });
  expect(result.current).toMatchObject(expected);
});
