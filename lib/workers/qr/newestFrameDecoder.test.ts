/*
 * Runs the decoder on a fake clock, with a decoding time of 500 ms and the width as each frame's
 * name, and checks the order of the responses.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { newestFrameDecoder } from './newestFrameDecoder.ts';

it('responds to every frame, decodes only the newest, and survives a failure', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  vi.spyOn(console, 'warn').mockReturnValue();
  const texts: unknown[] = [];
  const receive = newestFrameDecoder(
    async ({ width }) => {
      await new Promise((resolve) => setTimeout(resolve, 500));
      if (width === 5) throw new Error('out of memory');
      return `frame ${width}`;
    },
    ({ result }) => texts.push(result.result),
  );
  const send = async (widths: number[], wait: number) => {
    for (const width of widths) receive({ width, height: 1, data: new Uint8ClampedArray() });
    await vi.advanceTimersByTimeAsync(wait);
  };

  // Frame 2 replaces 1 before decoding starts. At 100 ms it is still being decoded, so 3 waits and
  // is replaced by 4.
  await send([1, 2], 100);
  await send([3, 4], 2000);
  await send([5], 2000);
  await send([6], 2000);
  expect(texts).toEqual([undefined, undefined, 'frame 2', 'frame 4', undefined, 'frame 6']);
});
