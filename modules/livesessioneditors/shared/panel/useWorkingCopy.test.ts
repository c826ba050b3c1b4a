// @vitest-environment jsdom
import { act, renderHook } from '@testing-library/react';
import { expect, it } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { useWorkingCopy } from './useWorkingCopy.ts';

const stored = { title: 'Poll', items: [{ en: 'Yes', fr: 'Oui' }] };
const open = () => renderHook(useWorkingCopy<typeof stored>, { initialProps: stored });

it('follows a new record only while nothing is unsaved', () => {
  const { result, rerender } = open();
  rerender({ ...stored, title: 'Reloaded' });
  expect(result.current).toMatchObject({ value: { title: 'Reloaded' }, isChanged: false });
  act(() => result.current.change({ ...stored, title: 'Typed' }));
  rerender({ ...stored });
  expect(result.current).toMatchObject({ value: { title: 'Typed' }, isChanged: true });
});

it('has nothing to save after a report that changes nothing', () => {
  const { result } = open();
  const withoutValues = { ...stored, items: [...stored.items], style: null, config: undefined };
  act(() => result.current.change(withoutValues));
  expect(result.current).toMatchObject({ value: stored, isChanged: false });
});

it('merges two reports that were built from the same rendered copy', () => {
  const { result } = open();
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
  const saved = result.current.save(() => response.promise);
  if (title) act(() => result.current.change({ ...stored, title }));
  response.resolve();
  await act(() => saved);
  rerender({ ...stored, title: 'Sent' });
  expect(result.current).toMatchObject(expected);
});
