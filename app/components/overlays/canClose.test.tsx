// @vitest-environment jsdom
import { useContext, useEffect } from 'react';
import { expect, it } from 'vitest';
import { createTestRoot } from '#app/testing/testRoot.ts';
import { CanCloseContext, type CanCloseGuards } from './CanCloseContext.ts';
import { CanCloseHandler } from './CanCloseHandler.tsx';

function Editor({ isSaved }: { isSaved: boolean }) {
  const register = useContext(CanCloseContext)?.register;
  useEffect(() => register?.(async () => isSaved), [register, isSaved]);
  return null;
}

it('closes when nothing inside objects any more', async () => {
  const { draw } = createTestRoot();
  const handler: { current: Pick<CanCloseGuards, 'canClose'> | null } = { current: null };
  const answers: (boolean | undefined)[] = [];
  for (const saved of [[true, false], [true, true], [false], []]) {
    await draw(
      <CanCloseHandler ref={handler}>
        {saved.map((isSaved, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they never change places
          <Editor key={index} isSaved={isSaved} />
        ))}
      </CanCloseHandler>,
    );
    answers.push(await handler.current?.canClose());
  }
  expect(answers).toEqual([false, true, false, true]);
});
