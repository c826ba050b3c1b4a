/*
 * Taps the first exhibitor's favourite button while another favourite is stored for Camille, and
 * expects both to be active afterwards.
 */
import { expect } from 'vitest';
import { camille } from '#sandbox/demo/people.ts';
import { button } from '../browser.ts';
import type { SaveCase } from './saveCase.ts';

/** Each request adds or removes one item. */
export const selections: SaveCase[] = [
  {
    what: 'a favourite exhibitor',
    user: 'Camille',
    path: 'exhibitors',
    edit: async () => {},
    elsewhere: (event) =>
      event.put('favorite-exhibitors', { personId: camille, exhibitorId: 'elsewhere', status: 'Active' }),
    save: (page) => button(page, 'Add to favourites').first().tap(),
    // Returns names, with the id in place of a missing name: no exhibitor is found for
    // `elsewhere`, so it appears as it is beside "Caisse du Grand Port".
    stored: (event) =>
      event
        .all('favorite-exhibitors')
        .filter(({ personId, status }) => personId === camille && status === 'Active')
        .map(({ exhibitorId }) => event.get('exhibitor', String(exhibitorId))?.name ?? exhibitorId),
    expected: expect.arrayContaining(['elsewhere', 'Caisse du Grand Port']),
  },
];
