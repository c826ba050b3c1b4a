/*
 * Runs `getExhibitorAccount` on a table of configurations and ids, with one fixed list of
 * accounts.
 */
import { expect, it } from 'vitest';
import type { ExhibitorAccount } from '#app/types/records.ts';
import { getExhibitorAccount } from './scanAccess.ts';

/**
 * The reader may not scan and stands first, so a result that took the first account without
 * checking its roles would fail. The other two may scan, hence the 2 choices expected below.
 */
const accounts: ExhibitorAccount[] = [
  { id: '1', exhibitorId: 'reader', roles: ['READER'] },
  { id: '2', exhibitorId: 'admin', roles: ['ADMIN'] },
  { id: '3', exhibitorId: 'scanner', roles: ['ALLOWSCAN'] },
];
const staff = { exhibitors: { allowExhibitorScan: true } };
const own = { registered: { allowRegisteredScan: true } };

// Each row holds a name, the configuration, the ids and the expected exhibitor, number of choices
// and `noaccess`. For a chosen `reader`, the filter leaves `admin` and `scanner`, so `admin` is
// taken.
it.each([
  ['the first account that may scan', staff, {}, ['admin', 2, false]],
  ['the chosen one', staff, { chosen: 'scanner' }, ['scanner', 2, false]],
  ['not a chosen one that may no longer scan', staff, { chosen: 'reader' }, ['admin', 2, false]],
  [
    'that of the URL, without a picker',
    staff,
    { fromRoute: 'scanner', chosen: 'admin' },
    ['scanner', 0, false],
  ],
  ['none for a URL without the role', staff, { fromRoute: 'reader' }, [undefined, 0, true]],
  [
    'the own name for such a URL, if allowed',
    { ...staff, ...own },
    { fromRoute: 'reader' },
    [undefined, 0, false],
  ],
  ['the own name when exhibitors may not scan', own, {}, [undefined, 0, false]],
  ['none when nobody may scan', {}, {}, [undefined, 0, true]],
])('takes %s', (_name, configuration, ids, expected) => {
  const { account, choices, noaccess } = getExhibitorAccount(configuration, accounts, ids);
  expect([account?.exhibitorId, choices.length, noaccess]).toEqual(expected);
});
