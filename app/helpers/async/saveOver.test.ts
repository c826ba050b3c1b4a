/*
 * Checks that `saveOver` judges a lost response by loading the record again: it resolves if the
 * change is found there and rejects otherwise.
 */
import { expect, it } from 'vitest';
import { saveOver } from './saveOver.ts';

it.each([
  ['arrived', true],
  ['did not arrive', false],
])(
  "lays a change over a colleague's, and knows that it %s when the response is lost",
  async (_case, arrives) => {
    let stored = { title: 'Old', place: 'Changed by a colleague' };
    const save = saveOver(
      async () => stored,
      (latest) => ({ ...latest, title: 'New' }),
      (changed) => {
        // The send rejects in both cases; only what the second load finds differs.
        if (arrives) stored = changed;
        return Promise.reject(new TypeError('Failed to fetch'));
      },
    );
    expect(
      await save.then(
        () => true,
        () => false,
      ),
    ).toBe(arrives);
    expect(stored).toEqual({ title: arrives ? 'New' : 'Old', place: 'Changed by a colleague' });
  },
);
