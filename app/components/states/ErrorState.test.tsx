// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { click } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { LoadingState } from './LoadingState.tsx';

/**
 * Shows the loaded text, or in its place the loader or the error with its retry button. Each mock
 * keeps its identity, so `useAsync` sees unchanged dependencies when the part renders again.
 */
function Part({ load }: { load: () => Promise<string> }) {
  const state = useAsync(load, [load]);
  return state.value ?? <LoadingState {...state} />;
}

it('asks again for everything that has failed, and for nothing else', async () => {
  const failing = () =>
    vi.fn().mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValue('here');
  const loads = { one: failing(), other: failing(), loaded: vi.fn().mockResolvedValue('here') };
  await renderInApp(Object.entries(loads).map(([name, load]) => <Part key={name} load={load} />));
  const [retry] = await screen.findAllByRole('button', { name: 'Retry' });
  // Clicks one button of the two failed parts; the other part must recover without a click.
  await click(retry!);
  await vi.waitFor(() => expect(screen.queryByRole('button', { name: 'Retry' })).toBeNull());
  // Two calls are the failure and one retry. The clicked part is reached by `retryAllFailed` and
  // by its own `retry`, and still must not load a third time.
  expect(Object.values(loads).map(({ mock }) => mock.calls.length)).toEqual([2, 2, 1]);
});
