/** The guests whom Noé's stand has invited. Three more invitations use up its quota. */
import type { DemoEvent, DemoFeature } from '../../feature.ts';
import { defineField } from '../../fields.ts';
import { generatePeople } from '../../people.ts';
import { guid } from '../../random.ts';
import { content, titled } from '../../templates/parts.ts';
import { showcaseExhibitorId, workspacePage } from '../../templates/workspace.ts';
import { bag } from '../../text.ts';

/**
 * Gives the showcase stand six invited guests, with a page to manage them, a form to invite them
 * and the field definitions of an invitation. Three guests are existing attendees and three are
 * newly generated people who have not registered. The guest records and the invitations are built
 * from one list, so position decides who has which answer. This id joins the page to the form
 * template and must be the same in both.
 */
const formTemplateId = guid('form:partner-guest');

/**
 * The map adds type 'field' to each entry, so the list above it states only what differs. The mail
 * is read-only here, while both names are mandatory.
 */
const form = {
  groups: [
    {
      fields: [
        { key: 'mail', isReadOnly: true },
        { key: 'firstname', isMandatory: true },
        { key: 'lastname', isMandatory: true },
        { key: 'company' },
        { key: 'jobTitle' },
      ].map((entry) => ({ ...entry, type: 'field' })),
    },
  ],
};

/**
 * The keys of values must match the statuses used in guestRecords, as they supply the labels for
 * them.
 */
const invitationFields = [
  defineField('person', 'entity', bag('Guest', 'Invité')),
  defineField('exhibitorAccount', 'entity', bag('Invited by', 'Invité par')),
  defineField('invitationDate', 'date', bag('Date of the invitation', 'Date de l’invitation')),
  defineField('invitationStatus', 'selectlist', bag('Answer', 'Réponse'), {
    values: {
      Accepted: bag('Accepted', 'Acceptée'),
      Pending: bag('Pending', 'En attente'),
      Declined: bag('Declined', 'Déclinée'),
    },
  }),
];

function guestRecords({ attendees, calendar, media }: DemoEvent) {
  // Only the id and the attendance are given, for the attendees at positions 30 to 32. The first
  // two have attended, the third has not.
  const registered = attendees.slice(30, 33).map(({ id }, index) => ({ id, hasAttended: index < 2 }));
  // The overrides follow the spread so that they win over the generated values: no kinds, not
  // registered, and no decision yet about networking.
  const unregistered = generatePeople('guest', 3, media).map((person) => ({
    ...person,
    kinds: [],
    isRegistered: false,
    allowNetworking: null,
  }));
  const person = [...registered, ...unregistered];
  // Parallel to person, so registered people must come first: the three of them are Accepted, and
  // the generated guests are Pending, Pending and Declined.
  const statuses = ['Accepted', 'Accepted', 'Accepted', 'Pending', 'Pending', 'Declined'];
  // Dates and accounts follow from the index. Guest 0 is invited by noe on day -15 at 10:15, guest
  // 5 by staff on day -5 at 15:15. The hour is a 1 followed by the index, which works up to index
  // 9. The quota is 6 + 3 = 9.
  return {
    person,
    partnerinvitation: person.map(({ id }, index) => ({
      id: guid(`partnerinvitation:${index}`),
      exhibitorId: showcaseExhibitorId,
      personId: id,
      exhibitorAccountId: guid(`account:${index % 2 ? 'staff' : 'noe'}:Seconde Poutre`),
      invitationDate: calendar.at(2 * index - 15, `1${index}:15`),
      invitationStatus: statuses[index],
    })),
    partnerinvitationquota: [{ id: showcaseExhibitorId, quota: person.length + 3 }],
  };
}

const title = bag('Guests', 'Invités');
const description = bag(
  'The people you have invited to the fair.',
  'Les personnes que vous invitez au salon.',
);
const guestsPage = workspacePage('partnerinvitations', title, [
  content('guests', 'partnerinvitation', { formTemplateId }, titled(title, { description })),
]);

export const feature: DemoFeature = {
  // The form template is stored under formTemplateId, where the page looks for it. Each invitation
  // field also gets isStatic here rather than in its definition.
  main: (event) => ({
    workspace: [guestsPage],
    configuration: { exhibitors: { notifyOnInvitedRegistration: 1, notifyOnInvitedComing: 1 } },
    fields: { ExhibitorInvitation: invitationFields.map((field) => ({ ...field, isStatic: true })) },
    entities: { entityformtemplate: [{ id: formTemplateId, template: form }], ...guestRecords(event) },
  }),
};
