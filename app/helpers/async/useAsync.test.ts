// @vitest-environment jsdom
import { act, renderHook } from '@testing-library/react';
import { expect, it, onTestFinished, vi } from 'vitest';
import { latestOnly } from './latestOnly.ts';
import { type AsyncOptions, useAsync } from './useAsync.ts';

/**
 * Renders the hook with loads that the test settles by hand, in any order: each load adds its
 * `resolve` and `reject` to `requests`, so `requests[1]` belongs to the second one.
 */
function renderLoading(options?: AsyncOptions) {
  const requests: { resolve(value: string): void; reject(error: unknown): void }[] = [];
  const load = (_id: number) => new Promise<string>((resolve, reject) => requests.push({ resolve, reject }));
  const rendered: string[] = [];
  const hook = renderHook(
    (id) => {
      const state = useAsync(() => load(id), [id], options);
      // Records each render, since `result.current` shows only the last one and would hide a stale
      // value that was rendered briefly.
      rendered.push(`${id} ${state.status} ${state.value}`);
      return state;
    },
    { initialProps: 1 },
  );
  onTestFinished(hook.unmount);
  return { ...hook, requests, rendered };
}

it('never renders the value of earlier dependencies, even when it arrives last', async () => {
  const { requests, rerender, rendered } = renderLoading();
  await act(async () => requests[0]!.resolve('one'));
  rerender(2);
  rerender(3);
  // The third load settles before the second. When `two` arrives, the effect that asked for it has
  // been cleaned up, so it causes no render.
  await act(async () => requests[2]!.resolve('three'));
  await act(async () => requests[1]!.resolve('two'));
  expect(rendered).toEqual([
    '1 loading undefined',
    '1 success one',
    '2 loading undefined',
    '3 loading undefined',
    '3 success three',
  ]);
});

it('reports a failure and retries, keeping the previous value on request', async () => {
  const onError = vi.fn();
  const { requests, rerender, result } = renderLoading({ keepPrevious: true, onError });
  await act(async () => requests[0]!.resolve('one'));
  rerender(2);
  await act(async () => requests[1]!.reject('offline'));
  // The value `one` was loaded for the id 1. It outlives the failure for the id 2 because the
  // error outcome takes over the previous value.
  expect(result.current).toMatchObject({ status: 'error', error: 'offline', value: 'one' });
  expect(onError).toHaveBeenCalledExactlyOnceWith('offline');
  // A retry makes a new request object, so the status is `loading` at once, before the third load
  // has settled.
  act(result.current.retry);
  expect(result.current).toMatchObject({ status: 'loading', value: 'one' });
  await act(async () => requests[2]!.resolve('two'));
  expect(result.current).toMatchObject({ status: 'success', value: 'two' });
});

it('loads again when the network returns, only after a failure', async () => {
  const { requests, result } = renderLoading();
  const reconnect = () => act(async () => window.dispatchEvent(new Event('online')));
  // The first load is still pending and nothing listens for `online` yet, so this must not start
  // another.
  await reconnect();
  await act(async () => requests[0]!.reject('offline'));
  // The failure has registered the listener, which makes this event start the second load.
  await reconnect();
  expect(requests).toHaveLength(2);
  await act(async () => requests[1]!.resolve('one'));
  // Success has removed the listener again, so the count stays at two.
  await reconnect();
  expect(requests).toHaveLength(2);
  expect(result.current).toMatchObject({ status: 'success', value: 'one' });
});

it('loads nothing while disabled', () => {
  const { requests, result } = renderLoading({ enabled: false });
  // The effect returns before it calls `load`, hence no request at all.
  expect([result.current.status, requests.length]).toEqual(['idle', 0]);
});

it('latestOnly reports only the most recent task', async () => {
  const report = vi.fn();
  const latest = latestOnly();
  // All three tasks start before any of them settles, so the rejection of the first and the value
  // of the second both come too late to be reported.
  latest.run(() => Promise.reject('first'), report, report);
  latest.run(async () => 'second', report, report);
  latest.run(async () => 'third', report, report);
  await vi.waitFor(() => expect(report.mock.calls).toEqual([['third']]));
});
