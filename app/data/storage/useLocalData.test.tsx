// @vitest-environment jsdom
import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { legacy_createStore } from 'redux';
import { expect, it, onTestFinished, vi } from 'vitest';
import { useEventData, useUserData } from './useLocalData.ts';

// `stateOf` puts the slice where the hook reads it. Without a slice there is no database, so the
// hook returns undefined and doesn't run the query.
it.each([
  ['event', useEventData, (slice?: object) => ({ event: slice ?? {} })],
  ['user', useUserData, (slice?: object) => ({ user: { currentUser: slice } })],
])('queries the %s database again only when its stamp changes', (_name, useData, stateOf) => {
  const store = legacy_createStore((_state, { slice }: { type: string; slice?: object }) => stateOf(slice));
  const setSlice = (slice: object) => act(() => store.dispatch({ type: 'set', slice }));
  // The two answers differ, so an unwanted second run would show up as `second` too early.
  const query = vi.fn().mockReturnValueOnce('first').mockReturnValueOnce('second');
  const { result, rerender, unmount } = renderHook(() => useData(() => query(), []), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  onTestFinished(unmount);
  expect(result.current).toBeUndefined();

  const slice = { data: {}, stamp: new Date() };
  setSlice(slice);
  // The copy is a new object with the same `data` and `stamp`, which must not run the query again.
  setSlice({ ...slice });
  rerender();
  expect(result.current).toBe('first');
  // The database is the same object; the new `Date` object alone triggers the query.
  setSlice({ ...slice, stamp: new Date() });
  expect(result.current).toBe('second');
});
