import { expect } from 'vitest';
import type { NetworkingPreferences } from '#app/types/records.ts';
import { camille } from '#sandbox/demo/people.ts';
import type { EventStore } from '#sandbox/store.ts';
import type { SaveCase } from './saveCase.ts';

const me = (event: EventStore) => event.get('person', camille);
const changeMe = (changes: object) => (event: EventStore) =>
  event.put('person', { ...me(event), ...changes });

export const ownSettings: SaveCase[] = [
  {
    what: 'a notification switch',
    user: 'Camille',
    path: 'me',
    edit: async () => {},
    elsewhere: changeMe({
      notificationPreferences: {
        allowMailAlerts: true,
        notifyOnMessage: false,
        allowMailWhenInvitedHasAttended: false,
      },
    }),
    save: (page) => page.getByText('Receive notifications by email').tap(),
    stored: (event) => me(event)?.notificationPreferences,
    expected: { allowMailAlerts: false, notifyOnMessage: false, allowMailWhenInvitedHasAttended: false },
  },
  {
    what: 'an interest',
    user: 'Camille',
    path: 'me',
    async edit(page) {
      await page.getByRole('button', { name: 'Edit: My interests' }).tap();
      await page.getByRole('button', { name: "I'm looking for: Rainwater" }).tap();
    },
    elsewhere: changeMe({ preferences: { themes: [{ eventThemeId: 'elsewhere', search: ['mud'] }] } }),
    save: (page) => page.getByRole('button', { name: 'Save' }).tap(),
    stored: (event) =>
      (me(event)?.preferences as NetworkingPreferences | undefined)?.themes?.flatMap(({ search }) => search),
    expected: expect.arrayContaining(['mud', 'rain']),
  },
];
