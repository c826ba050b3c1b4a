import { act, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { onTestFinished, vi } from 'vitest';

/** A place in the page for the views of a running test. They leave with it: one left behind outlives the page. */
export function createTestRoot() {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  const host = document.body.appendChild(document.createElement('div'));
  const root = createRoot(host);
  onTestFinished(async () => {
    await act(async () => root.unmount());
    host.remove();
  });
  return {
    host,
    draw: (element: ReactNode) => act(async () => root.render(element)),
    /** For views that are whole after their first drawing. */
    drawNow: (element: ReactNode) => act(() => root.render(element)),
  };
}

export type TestRoot = ReturnType<typeof createTestRoot>;
