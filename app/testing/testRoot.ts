import { act, cleanup, configure, render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { onTestFinished, vi } from 'vitest';

// As long as `expect.poll` waits: a query may have to wait for a module to be transformed.
configure({ asyncUtilTimeout: 10_000 });

/** Creates a React root for the running test, and unmounts it when the test ends. */
export function createTestRoot() {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  const { container: host, rerender } = render(null);
  onTestFinished(() => act(async () => cleanup()));
  return {
    host,
    render: (element: ReactNode) => act(async () => rerender(element)),
    /** For components that are complete after their first render. */
    renderSync: (element: ReactNode) => rerender(element),
  };
}

export type TestRoot = ReturnType<typeof createTestRoot>;
