/*
 * Checks the sequence of pauses at both ends of the jitter, with `Math.random` pinned to 1 and to
 * 0.
 */
import { expect, it, vi } from 'vitest';
import { reconnectBackoff } from './reconnectBackoff.ts';

it.each([
  { random: 1, seconds: [1, 2, 4, 8, 16, 32, 60, 60, 1, 2] },
  { random: 0, seconds: [0.5, 1, 2, 4, 8, 16, 30, 30, 0.5, 1] },
])(
  'grows to a minute, and starts over once a connection has lasted (jitter $random)',
  ({ random, seconds }) => {
    vi.spyOn(Math, 'random').mockReturnValue(random);
    const pauseAfter = reconnectBackoff();
    // 20 seconds is under the minute that starts over, so the fourth pause still doubles, from 4
    // to 8.
    const connections = [0, 0, 0, 20_000, 0, 0, 0, 0, 60_000, 0];
    expect(connections.map((lasted) => pauseAfter(lasted) / 1000)).toEqual(seconds);
  },
);
