/*
 * Compares saving and loading the event as many pieces with doing so as one text. The pieces and
 * the text are made once at load. Each case runs through benchBlocking, which takes the longest
 * task of every sample from longestTask and prints the median at the end.
 */
import { bench, describe } from 'vitest';
import { parsePieces, parseText, toPieces, toText } from '#app/data/storage/databaseFormat.ts';
import { largeEvent } from './largeEvent.ts';

/**
 * Pieces exist to keep tasks short, so each case also prints how long it blocked the event loop. `structuredClone`
 * replaces IndexedDB, which copies each value in a task of its own; a browser's disk access is not measured.
 */

const collections = Object.entries(largeEvent).map(([name, data]) => ({ name, data }));
const pieces = await toPieces(collections);
const text = toText(pieces);

const nextTask = () => new Promise((resolve) => setImmediate(resolve));

async function copyInTurn<T>(values: T[]): Promise<T[]> {
  const copies: T[] = [];
  for (const value of values) {
    // Waiting before each copy gives it a task of its own, so other work can run in between.
    await nextTask();
    copies.push(structuredClone(value));
  }
  return copies;
}

async function longestTask(work: () => Promise<unknown>): Promise<number> {
  let isDone = false;
  let longest = 0;
  // The work starts one task later, when the loop below is already measuring, so its synchronous
  // beginning counts too.
  const done = nextTask()
    .then(work)
    .finally(() => {
      isDone = true;
    });
  // Each turn measures how long the event loop took to come round. Gaps of 3, 48 and 2 ms give 48.
  while (!isDone) {
    const start = performance.now();
    await nextTask();
    longest = Math.max(longest, performance.now() - start);
  }
  // Passes on a failure of the work, which would otherwise end the loop like a success.
  await done;
  return longest;
}

function benchBlocking(name: string, work: () => Promise<unknown>): void {
  const samples: number[] = [];
  bench(name, async () => void samples.push(await longestTask(work)), {
    time: 2000,
    teardown(_task, mode) {
      const median = samples.sort((one, other) => one - other)[samples.length >> 1];
      if (mode === 'run') console.log(`${name}: longest task ${median?.toFixed(0)} ms (median)`);
      // Teardown also follows the warm-up, whose samples must not mix with those of the run.
      samples.length = 0;
    },
  });
}

const size = `${(text.length / 1e6).toFixed(1)} MB`;

describe(`saving an event of ${size}`, () => {
  benchBlocking('saved in pieces', async () => copyInTurn(await toPieces(collections)));
  benchBlocking('yardstick: saved as one text', async () => structuredClone(JSON.stringify({ collections })));
});

describe(`loading an event of ${size}`, () => {
  benchBlocking('loaded in pieces', async () => parsePieces(await copyInTurn(pieces)));
  benchBlocking('yardstick: loaded as one text', async () => parseText(structuredClone(text)));
});
