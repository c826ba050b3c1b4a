/*
 * Lists what Camille saves about herself, on the current screens and the older ones. The rows
 * share one person record: `changeMe` alters it after the page has loaded, and `stored` reads it
 * back through `me`. The two changes touch different fields, or different items of one list, so a
 * save that sent the page's outdated copy whole would undo the change from elsewhere and fail the
 * row.
 */
import { expect } from 'vitest';
import type { NetworkingPreferences } from '#app/types/records.ts';
import { camille } from '#sandbox/demo/people.ts';
import { guid } from '#sandbox/demo/random.ts';
import type { EventStore } from '#sandbox/store.ts';
import { button } from '../browser.ts';
import type { SaveCase } from './saveCase.ts';

const me = (event: EventStore) => event.get('person', camille);
/**
 * Reads the person when the returned function runs, not when the row is built. The merge is one
 * level deep: a nested object such as `notificationPreferences` replaces the stored one as a
 * whole.
 */
const changeMe = (changes: object) => (event: EventStore) =>
  event.put('person', { ...me(event), ...changes });

/**
 * Accepts the records in any order, among others and with further fields, whereas a plain array in
 * `toMatchObject` must agree in length and order.
 */
const including = (...records: object[]) =>
  expect.arrayContaining(records.map((record) => expect.objectContaining(record)));

export const ownSettings: SaveCase[] = [
  {
    what: 'a notification switch',
    reading: 'person/front/me',
    user: 'Camille',
    path: 'me',
    // Nothing to prepare, because tapping the switch in `save` is both the change and its saving.
    edit: async () => {},
    elsewhere: changeMe({
      notificationPreferences: {
        allowMailAlerts: true,
        allowNotifications: true,
        notifyOnContactRequest: true,
        notifyOnMessage: false,
        allowMailWhenInvitedHasAttended: false,
      },
    }),
    // The page loaded before `elsewhere` ran, so this tap has to switch off `allowMailAlerts` and
    // leave the two values from elsewhere at false.
    save: (page) => page.getByText('Receive notifications by email').tap(),
    stored: (event) => me(event)?.notificationPreferences,
    expected: { allowMailAlerts: false, notifyOnMessage: false, allowMailWhenInvitedHasAttended: false },
  },
  {
    what: 'an interest',
    reading: 'person/front/me',
    user: 'Camille',
    path: 'me',
    async edit(page) {
      await page.getByRole('button', { name: 'Edit: My interests' }).tap();
      await page.getByRole('button', { name: "I'm looking for: Rainwater" }).tap();
    },
    elsewhere: changeMe({ preferences: { themes: [{ eventThemeId: 'elsewhere', search: ['mud'] }] } }),
    save: (page) => page.getByRole('button', { name: 'Save' }).tap(),
    // Flattens the search words of all themes into one list, so that `mud` from elsewhere and
    // `rain` from the page are found whichever theme holds them.
    stored: (event) =>
      (me(event)?.preferences as NetworkingPreferences | undefined)?.themes?.flatMap(({ search }) => search),
    expected: expect.arrayContaining(['mud', 'rain']),
  },
  {
    what: 'a notification switch of the older screens',
    user: 'Camille',
    path: 'myprofile?current=notifications',
    edit: (page) => page.getByText('Allow notifications for contact requests').tap(),
    elsewhere: changeMe({
      notificationPreferences: {
        allowNotifications: true,
        notifyOnContactRequest: true,
        notifyOnMessage: false,
      },
    }),
    save: (page) => page.locator('.userprofilenotifs [data-role=submit]').tap(),
    stored: (event) => me(event)?.notificationPreferences,
    expected: { notifyOnContactRequest: false, notifyOnMessage: false },
  },
  {
    what: 'an interest of the older screens',
    user: 'Camille',
    path: 'myprofile?current=networking',
    // Adds the shade theme to a list in which `elsewhere` puts the theme `older`; both must be
    // there in the end.
    edit: (page) => page.getByText('Heat and shade').tap(),
    elsewhere: changeMe({
      allowNetworking: false,
      preferences: { themes: [{ eventThemeId: 'older', search: [], propose: [] }] },
    }),
    save: (page) => page.locator('.userfavoritethemes [data-role=submit]').tap(),
    stored: me,
    expected: {
      allowNetworking: false,
      preferences: {
        themes: including({ eventThemeId: 'older' }, { eventThemeId: guid('eventtheme:shade') }),
      },
    },
  },
  {
    what: 'the profile',
    request: 'me/details',
    refusal: 'The changes to your profile were not saved.',
    user: 'Camille',
    path: 'me',
    // The tap adds `nl` to the languages on the page while `elsewhere` stores `fr` and `es`. The
    // result must contain `es` and `nl`, so the list has to be merged and not replaced.
    async edit(page) {
      await button(page, 'Edit: My profile').tap();
      await button(page, 'Dutch').tap();
    },
    elsewhere: changeMe({ company: 'Elsewhere', spokenLanguages: ['fr', 'es'] }),
    save: (page) => button(page, 'Save').tap(),
    stored: me,
    expected: { company: 'Elsewhere', spokenLanguages: expect.arrayContaining(['es', 'nl']) },
  },
  {
    what: 'the profile of the older screens',
    request: 'me/details',
    refusal: 'The changes to your profile were not saved.',
    user: 'Camille',
    path: 'myprofile',
    edit: (page) => button(page, 'German').tap(),
    elsewhere: changeMe({ company: 'Elsewhere again', spokenLanguages: ['en', 'es'] }),
    save: (page) => page.locator('.userprofiledetail [data-role=submit]').tap(),
    stored: me,
    expected: { company: 'Elsewhere again', spokenLanguages: expect.arrayContaining(['es', 'de']) },
  },
];
