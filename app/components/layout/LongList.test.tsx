// @vitest-environment jsdom
import { act } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { LongList } from './LongList.tsx';

/** Tells a block whether it is near the screen, by the block's element. */
const reports = new Map<Element, (isNear: boolean) => void>();

beforeEach(() => {
  // The stub never reports by itself, so no block counts as near the screen until `move` says so.
  // Without this global, `Block` would render all its items at once.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(private report: (entries: object[]) => void) {}
      observe(element: Element) {
        reports.set(element, (isIntersecting) => this.report([{ isIntersecting }]));
      }
      disconnect() {}
    },
  );
});
afterEach(() => {
  vi.unstubAllGlobals();
  reports.clear();
});

const numbers = Array.from({ length: 600 }, (_, index) => index);
const blocks = () => [...document.querySelectorAll('.block')];
const counts = () => blocks().map(({ children }) => children.length);

async function move(index: number, isNear: boolean): Promise<void> {
  await act(async () => reports.get(blocks()[index] as Element)?.(isNear));
}

/**
 * Brings a block near, waits for its 60 items, then moves it away again. The items come two at a
 * time over the coming frames, so the loop looks again after each frame and gives up after five
 * seconds, leaving the expectation to fail.
 */
async function readBlock(index: number): Promise<void> {
  await move(index, true);
  const deadline = performance.now() + 5000;
  while (counts()[index] !== 60 && performance.now() < deadline) {
    await act(async () => void (await new Promise(requestAnimationFrame)));
  }
  expect(counts()[index]).toBe(60);
  await move(index, false);
}

const list = (listId: string) => (
  <LongList items={numbers} listId={listId} blockSize={60} itemHeight={10}>
    {(shown, frame) => (
      <div className="block" {...frame}>
        {shown.map((number) => (
          <button type="button" key={number}>
            {number}
          </button>
        ))}
      </div>
    )}
  </LongList>
);

test('renders the blocks near the screen, keeps the place of the others, and prints all', async () => {
  await renderInApp(list('a'));
  expect(counts()).toEqual([24, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
  expect((blocks()[9] as HTMLElement).style.minHeight).not.toBe('');

  for (const index of [9, 1, 2, 3]) await readBlock(index);
  // The 24 items of block 0 and four times 60 make 264, more than the 240 that are kept, so block
  // 0, which was the first to wait, is emptied.
  expect(counts()).toEqual([0, 60, 60, 60, 0, 0, 0, 0, 0, 60]);

  const lastBlock = blocks()[9] as HTMLElement;
  lastBlock.querySelector('button')?.focus();
  // Another 60 items make 300 and block 9 is now the oldest, but the focused button inside it
  // keeps it rendered.
  await readBlock(4);
  expect(counts()[9]).toBe(60);

  await act(async () => void dispatchEvent(new Event('beforeprint')));
  expect(counts()).toEqual(Array(10).fill(60));
});
