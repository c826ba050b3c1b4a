/*
 * Describes two saves made offline, each with the steps to edit and save in the page, the
 * competing change to the store, and the result expected there.
 */
import { personId } from '#sandbox/demo/people.ts';
import { guid } from '#sandbox/demo/random.ts';
import { button } from '../browser.ts';
import type { SaveCase } from './saveCase.ts';

const newcomer = personId('gwenaelle');
const lead = guid('lead:2');

/** Saves without a connection, each followed by a later change `elsewhere`. That one holds, and no text is lost. */
export const lateSaves: (SaveCase & Required<Pick<SaveCase, 'save'>>)[] = [
  {
    what: 'a consent to networking',
    user: 'Gwenaëlle',
    path: 'me',
    // Nothing is edited here; the tap that follows is itself the save.
    edit: (page) => button(page, 'Join networking').waitFor(),
    save: (page) => button(page, 'Join networking').tap(),
    // The tap asks for networking and this later refusal wins.
    elsewhere: (event) => event.put('person', { id: newcomer, allowNetworking: false }),
    stored: (event) => event.get('person', newcomer),
    expected: { allowNetworking: false },
  },
  {
    what: 'a note on a lead',
    user: 'Noé',
    path: 'scans',
    async edit(page) {
      await page.locator('.leaditem button').nth(1).click();
      await page.getByRole('textbox', { name: 'Notes' }).fill('Call back');
    },
    save: (page) => button(page, 'Confirm').click(),
    // Text is joined rather than replaced: the later note comes first, the offline one on the next
    // line.
    elsewhere: (event) => event.put('scan', { id: lead, notes: 'Wants forty doors' }),
    stored: (event) => event.get('scan', lead),
    expected: { notes: 'Wants forty doors\nCall back' },
  },
];
