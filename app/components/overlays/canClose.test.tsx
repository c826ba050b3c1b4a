// @vitest-environment jsdom
import { useContext, useEffect } from 'react';
import { expect, it } from 'vitest';
import { createTestRoot } from '#app/testing/testRoot.ts';
import { CanCloseContext, type CanCloseGuards } from './CanCloseContext.ts';
import { CanCloseHandler } from './CanCloseHandler.tsx';

/**
 * The effect returns what `register` returns, which React runs as the cleanup before the effect
 * runs again and at unmount.
 */
function Editor({ isSaved }: { isSaved: boolean }) {
  const register = useContext(CanCloseContext)?.register;
  useEffect(() => register?.(async () => isSaved), [register, isSaved]);
  return null;
}

it('may close once no descendant vetoes it', async () => {
  const { render } = createTestRoot();
  const handler: { current: Pick<CanCloseGuards, 'canClose'> | null } = { current: null };
  const results: (boolean | undefined)[] = [];
  // All four rounds use one mounted handler. From the first to the second, the editor with key 1
  // registers again with its new answer. The third unmounts it and turns editor 0 to false. The
  // last has no editors, so nothing vetoes.
  for (const saved of [[true, false], [true, true], [false], []]) {
    await render(
      <CanCloseHandler ref={handler}>
        {saved.map((isSaved, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the order never changes
          <Editor key={index} isSaved={isSaved} />
        ))}
      </CanCloseHandler>,
    );
    results.push(await handler.current?.canClose());
  }
  expect(results).toEqual([false, true, false, true]);
});
