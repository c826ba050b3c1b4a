/*
 * Covers two registration forms, one filled in by Camille and one by Sacha, whose person record
 * already exists. Meanwhile `change` sets a company and turns networking off in that record, and
 * neither may be reset by the registration.
 */
import { camille, personId } from '#sandbox/demo/people.ts';
import type { EventStore } from '#sandbox/store.ts';
import { button } from '../browser.ts';
import type { SaveCase } from './saveCase.ts';

const sacha = personId('sacha');

/**
 * The id is given again after the stored fields, so the record has one even if `get` finds nothing
 * to spread.
 */
const change = (id: string, changes: object) => (event: EventStore) =>
  event.put('person', { ...event.get('person', id), id, ...changes });

export const registrationSaves: SaveCase[] = [
  {
    what: 'the choice of meals',
    user: 'Camille',
    path: 'registration/meals',
    async edit(page) {
      await page.getByText('Vegetarian').tap();
      await button(page, 'Next').tap();
      // Ends the edit on the step with the Confirm button, so the change from elsewhere comes
      // after the page has got that far.
      await button(page, 'Confirm').waitFor();
    },
    elsewhere: change(camille, { company: 'Elsewhere', allowNetworking: false }),
    save: (page) => button(page, 'Confirm').tap(),
    stored: (event) => event.get('person', camille),
    expected: { meals: 'vegetarian', company: 'Elsewhere', allowNetworking: false },
  },
  {
    what: 'the registration of somebody known',
    user: 'Sacha',
    path: 'registration/volunteer',
    async edit(page) {
      await page.getByLabel('First name').fill('Alexandra');
      await page.getByRole('checkbox', { name: /^I agree/ }).check();
    },
    elsewhere: change(sacha, { company: 'Elsewhere', allowNetworking: false }),
    save: (page) => button(page, 'Count me in').tap(),
    stored: (event) => event.get('person', sacha),
    expected: { firstname: 'Alexandra', company: 'Elsewhere', allowNetworking: false, isRegistered: true },
  },
];
