/*
 * Lists the saves of Noé in the exhibitor's workspace and of Inès as a speaker. A row is put
 * together by spreading: `byNoe` or `byInes` gives the user and path, and `sharedRecord` gives the
 * colleague's change and the way to read the result. The page's edit comes first, then the
 * colleague's change, then the save, and `expected` joins both. Most of the work is in picking
 * fields that would reveal a lost change, such as two languages of one title.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { LanguageBag } from '#app/types/texts.ts';
import { noe, personId } from '#sandbox/demo/people.ts';
import { guid } from '#sandbox/demo/random.ts';
import { showcaseExhibitorId } from '#sandbox/demo/templates/workspace.ts';
import type { EventStore } from '#sandbox/store.ts';
import { button } from '../browser.ts';
import type { SaveCase } from './saveCase.ts';

/** What exhibitors and speakers save, while a colleague works on the same record. */

const press = (name: string | RegExp) => (page: Page) => button(page, name).click();
const fill = (page: Page, name: string, text: string) => page.getByRole('textbox', { name }).fill(text);

/**
 * A view of the fields that the changes below read. Records are cast to it unchecked, so a change
 * may use just the fields that its kind of record has: spreading a missing list into an array
 * would throw.
 */
interface SharedFields {
  title: LanguageBag;
  tagline: LanguageBag;
  eventThemes: object[];
  meetingPersons: object[];
}

/** A record that a colleague changes meanwhile. */
const sharedRecord = (kind: string, id: string, change: (before: SharedFields) => object) => ({
  // Reads the record at the moment of the change, after the page has made its edit, and passes on
  // the id and the changed fields.
  elsewhere: (event: EventStore) =>
    event.put(kind, { id, ...change(event.get(kind, id) as unknown as SharedFields) }),
  stored: (event: EventStore) => event.get(kind, id),
});

const byNoe = (subPath: string) => ({
  user: 'Noé',
  path: `partner-workspace/${showcaseExhibitorId}/${subPath}`,
});

const byInes = { user: 'Inès', path: 'me' };
const openSpeakerSpace = (page: Page) => page.getByRole('link', { name: 'Speaker access' }).click();

/**
 * A team member has an account id besides the person id: `accountId('maelle')` is the guid of
 * `account:maelle:Seconde Poutre`, while `personId('maelle')` names the person.
 */
const accountId = (key: string) => guid(`account:${key}:Seconde Poutre`);
const themeId = (key: string) => guid(`eventtheme:${key}`);

/**
 * The colleague adds Maëlle and the page adds Noé through `addNoe`, while `staff` has to be in the
 * meeting already. All three must be there afterwards, in any order. The title must match the demo
 * meeting exactly, as its guid is made from it.
 */
const meetingWithMore = (title: string) => ({
  ...sharedRecord('meeting', guid(`meeting:${title}`), ({ meetingPersons }) => ({
    meetingPersons: [
      ...meetingPersons,
      {
        id: 'added',
        personId: personId('maelle'),
        exhibitorAccountId: accountId('maelle'),
        isOptional: false,
      },
    ],
  })),
  expected: {
    meetingPersons: expect.arrayContaining(
      ['staff', 'noe', 'maelle'].map((key) =>
        expect.objectContaining({ exhibitorAccountId: accountId(key) }),
      ),
    ),
  },
});

/**
 * The panel goes away after the choice. Waiting for that keeps the following Confirm from being
 * clicked while the picker is still open.
 */
async function addNoe(page: Page) {
  await button(page, /^Optional team members/).click();
  await button(page.locator('.pickerpanel'), /^Noé/).click();
  await page.locator('.pickerpanel').waitFor({ state: 'detached' });
}

const arrivalMail = (page: Page) => page.getByLabel('when a guest arrived');
const meetingCard = (page: Page, title: string) => page.locator('.partnermeeting', { hasText: title });

const memberId = personId('maelle');

export const workspaceSaves: SaveCase[] = [
  {
    what: 'a company profile',
    request: `partner/${showcaseExhibitorId}/front$`,
    ...byNoe('profile'),
    // The page changes the English tagline and adds `water`; the colleague changes the French one
    // and adds `together`. The expected themes are a plain array, so exactly `reuse`, `water` and
    // `together` must be stored, in that order.
    async edit(page) {
      await fill(page, 'In a few words en', 'Second-hand beams');
      await button(page, /^Themes/).click();
      await button(page, 'Water in the city').click();
      await page.keyboard.press('Escape');
    },
    ...sharedRecord('exhibitor', showcaseExhibitorId, ({ tagline, eventThemes }) => ({
      tagline: { ...tagline, fr: 'Des poutres' },
      eventThemes: [...eventThemes, { id: themeId('together') }],
    })),
    save: press('Save'),
    expected: {
      tagline: { en: 'Second-hand beams', fr: 'Des poutres' },
      eventThemes: ['reuse', 'water', 'together'].map((key) => ({ id: themeId(key) })),
    },
  },
  {
    what: "a team member's details",
    request: '/updateperson/',
    ...byNoe('contacts'),
    async edit(page) {
      await button(page, /^Maëlle/).click();
      await fill(page, 'Job title', 'Carpenter');
      await page.getByRole('checkbox', { name: 'Show as a company contact' }).check();
    },
    // The details are spread over two records, so the colleague changes both: the roles in the
    // account and the company in the person.
    elsewhere(event) {
      event.put('exhibitor/account', { id: accountId('maelle'), roles: ['WITHBADGE'] });
      event.put('person', { id: memberId, company: 'Third Beam' });
    },
    save: press('Save'),
    // Joins the two records again for one comparison. `WITHBADGE` comes from the colleague and
    // `ISPUBLICCONTACT` from the checkbox.
    stored: (event) => ({
      ...event.get('person', memberId),
      roles: event.get('exhibitor/account', accountId('maelle'))?.roles,
    }),
    expected: { jobTitle: 'Carpenter', company: 'Third Beam', roles: ['WITHBADGE', 'ISPUBLICCONTACT'] },
  },
  {
    what: "an exhibitor's session",
    request: `front/${guid('session:staircase-demonstration')}`,
    ...byNoe('sessions'),
    // The colleague leaves Maëlle as the sole speaker while Noé is chosen on the page, so the
    // merged list must be Noé followed by Maëlle.
    async edit(page) {
      await button(
        page.locator('.inlinesessionitem', { hasText: 'a staircase in one hour' }),
        'Edit',
      ).click();
      await fill(page, 'Title en', 'A staircase');
      await button(page, /^Speakers/).click();
      await button(page.locator('.partnersessionspeakerpicker'), /^Noé/).click();
    },
    ...sharedRecord('draftsession', guid('session:staircase-demonstration'), ({ title }) => ({
      title: { ...title, fr: 'Un escalier' },
      speakers: [{ id: memberId }],
    })),
    save: press('Save'),
    expected: { title: { en: 'A staircase', fr: 'Un escalier' }, speakers: [{ id: noe }, { id: memberId }] },
  },
  {
    what: "an exhibitor's task with a preselected answer",
    request: '/edit',
    ...byNoe('tasks'),
    // The page touches just the overnight box. The power shown as preselected is not Noé's choice
    // and must not replace the colleague's `high`.
    async edit(page) {
      await button(page, /^Order your power supply/).click();
      await page.getByLabel('Keep it on overnight').check();
    },
    ...sharedRecord('exhibitortask', guid('exhibitortask:power'), () => ({ power: 'high' })),
    save: press('Save'),
    expected: { power: 'high', overnight: true, isCompleted: true },
  },
  {
    what: 'a choice of mails about guests',
    request: '/notificationconfig',
    ...byNoe('invitations'),
    // Waits for the box, so that the page has its settings before the colleague changes them; the
    // change itself belongs to `save`, as it is saved at once.
    edit: (page) => arrivalMail(page).waitFor(),
    ...sharedRecord('person', noe, () => ({
      notificationPreferences: { allowMailWhenInvitedIsRegistered: false },
    })),
    // `uncheck` does nothing on a box that is already unchecked. The test saves again after a
    // refusal and expects another request, so a refused change has to leave the box checked.
    save: (page) => arrivalMail(page).uncheck(),
    expected: {
      notificationPreferences: {
        allowMailWhenInvitedIsRegistered: false,
        allowMailWhenInvitedHasAttended: false,
      },
    },
  },
  {
    what: 'the lead form',
    reading: '/exhibitorscantemplate',
    ...byNoe('scans'),
    async edit(page) {
      await button(page, 'Edit form').click();
      await button(page, 'Edit “Interest”').click();
      await page.getByRole('textbox', { name: 'Label en' }).fill('Need');
      await button(page.locator('.leadfieldmodal'), 'Save').click();
    },
    // Copies the fields of the event's template into a new array before adding `budget`, so the
    // template itself stays as it was.
    elsewhere(event) {
      const fields = [...(event.fieldTemplates.ExhibitorScan?.fields ?? []), { key: 'budget', type: 'Text' }];
      event.put('exhibitorscantemplate', { id: showcaseExhibitorId, template: { fields, scopes: {} } });
    },
    // Both dialogs have a Save button. The one in the field dialog was pressed during the edit;
    // this one belongs to the whole form.
    save: (page) => button(page.locator('.leadformmodal'), 'Save').click(),
    stored: (event) => event.get('exhibitorscantemplate', showcaseExhibitorId)?.template,
    expected: {
      fields: [
        { key: 'interest', labels: { en: 'Need', fr: 'Intérêt' } },
        { key: 'notes' },
        { key: 'budget' },
      ],
    },
  },
  {
    what: 'the team of a meeting',
    request: `businessmeeting/${guid('meeting:Quarante portes coupe-feu')}`,
    ...byNoe('meetings'),
    async edit(page) {
      await button(meetingCard(page, 'Quarante portes'), 'Edit').click();
      await addNoe(page);
    },
    ...meetingWithMore('Quarante portes coupe-feu'),
    save: press('Confirm'),
  },
  {
    what: 'the team of an accepted request',
    request: '/accept',
    ...byNoe('meetings'),
    // Accepting needs a time slot as well as the team, so the slot is chosen before `addNoe` and
    // the shared Confirm.
    async edit(page) {
      await button(meetingCard(page, 'une médiathèque'), 'Accept').click();
      await button(page, /15:30 - 16:00/).click();
      await addNoe(page);
    },
    ...meetingWithMore('Des poutres pour une médiathèque'),
    save: press('Confirm'),
  },
  {
    what: 'a booked slot',
    request: '/timeslots',
    ...byNoe('partnerbusinessmeetings'),
    // The pattern takes the hour with or without a leading zero.
    async edit(page) {
      await button(page, /^Time slots chosen/).click();
      await button(page, /^9:00|^09:00/).click();
    },
    // Empties the stored slots, so the 9:00 slot in the result can come from nowhere but this
    // save, and it must be the single one.
    elsewhere: (event) => event.put('partnertimeslots', { id: showcaseExhibitorId, timeslots: [] }),
    save: press('Confirm'),
    stored: (event) => event.get('partnertimeslots', showcaseExhibitorId),
    expected: { timeslots: [{ startDate: expect.stringContaining('T09:00') }] },
  },
  {
    what: 'the answers of a lead',
    user: 'Noé',
    path: 'scans',
    // The first lead on the screen must be the one with the guid of `lead:0`, or the notes and the
    // colleague's `interest` would land in different records.
    async edit(page) {
      await page.locator('.leaditem button').first().click();
      await fill(page, 'Notes', 'Call back');
    },
    ...sharedRecord('scan', guid('lead:0'), () => ({ interest: 'curious' })),
    save: press('Confirm'),
    expected: { notes: 'Call back', interest: 'curious' },
  },
  {
    what: "a speaker's session",
    request: `front/${guid('session:1-1')}`,
    ...byInes,
    // Inès starts on her own page, so the edit first has to follow the link to the speaker's
    // screens.
    async edit(page) {
      await openSpeakerSpace(page);
      await button(page.locator('.inlinesessionitem', { hasText: 'The river was here' }), 'Edit').click();
      await fill(page, 'Title en', 'Pavements');
    },
    ...sharedRecord('session', guid('session:1-1'), ({ title }) => ({
      title: { ...title, fr: 'Trottoirs' },
      spoken: 'fr',
    })),
    save: press('Save'),
    expected: { title: { en: 'Pavements', fr: 'Trottoirs' }, spoken: 'fr' },
  },
  {
    what: "a speaker's task with a preselected answer",
    request: `answer/${guid('speakertaskanswer:slides')}`,
    sendsFile: true,
    ...byInes,
    async edit(page) {
      await openSpeakerSpace(page);
      await button(page, /^Send your slides/).click();
      await page
        .getByRole('dialog')
        .getByLabel('Slides')
        .setInputFiles({ name: 'talk.pdf', mimeType: 'application/pdf', buffer: Buffer.from('Slides') });
      // The file has to be uploaded before the task is saved. Its content is made in memory, and
      // the result is compared by name.
      await page.getByText('Upload completed!').waitFor();
    },
    ...sharedRecord('speakertaskanswer', guid('speakertaskanswer:slides'), () => ({ ratio: 'classic' })),
    save: press('Save'),
    expected: { ratio: 'classic', slides: { name: 'talk.pdf' } },
  },
];
