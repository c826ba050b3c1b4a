/** Registration for the event, and the page that leads to every way of taking part. */
import type { DemoFeature } from '../feature.ts';
import { otherPages } from '../registration/otherPages.ts';
import { personFields, personForms } from '../registration/personForms.ts';
import { sessionChoice, visitorPage } from '../registration/visitorPage.ts';
import { workshopFields, workshopForm, workshopPage } from '../registration/workshopCall.ts';
import { type Bloc, bloc, content, group, menuEntry, page, textNode, titled } from '../templates/parts.ts';
import { type Bag, bag } from '../text.ts';

/**
 * Gathers registration pages, fields and forms from several modules into one feature, and adds a
 * desk page and a home page banner that lead to them. The desk page has two blocks: links to the
 * ways of taking part, and opt-out links shown under conditions. Links name registration pages by
 * key, so those keys must match the ones under registrationPages. The desk blocks are built once
 * at load, while otherPages needs the event's calendar and runs inside main.
 */
const title = bag('Registration desk', 'Inscriptions');

/**
 * Builds on a menu entry, so a card gets its label, icon and link in the same form as a menu item.
 * The first argument becomes the link { registration: 'visitor' }, for instance. The description
 * comes after the spread and would replace one set by menuEntry.
 */
const way = (registration: string, icon: string, label: Bag, description: Bag) => ({
  ...menuEntry(label, icon, { registration }),
  description,
});

/**
 * The feature registers visitor and workshop by name. For the other five keys used here, its one
 * source is the result of otherPages, so check there before renaming any of them.
 */
const links = [
  way(
    'visitor',
    'user-plus',
    bag('Register', 'S’inscrire'),
    bag('Free entry, with your badge and your workshops.', 'L’entrée gratuite, votre badge et vos ateliers.'),
  ),
  way(
    'tickets',
    'ticket',
    bag('Tickets', 'Billetterie'),
    bag('River tours and meals, for you or your team.', 'Balades et repas, pour vous ou votre équipe.'),
  ),
  way(
    'volunteer',
    'hand-heart',
    bag('Lend a hand', 'Donner un coup de main'),
    bag('Join the volunteers for half a day.', 'Rejoignez les bénévoles une demi-journée.'),
  ),
  way(
    'workshop',
    'hammer',
    bag('Propose a workshop', 'Proposer un atelier'),
    bag('You bring the idea, we bring the tools.', 'Vous avez l’idée, nous avons les outils.'),
  ),
  way(
    'stand',
    'store',
    bag('Run a stand', 'Tenir un stand'),
    bag('For workshops, firms and associations.', 'Pour les ateliers, entreprises et associations.'),
  ),
  way(
    'badge',
    'id-card',
    bag('Your badge', 'Votre badge'),
    bag('Check your name before we print it.', 'Vérifiez votre nom avant l’impression.'),
  ),
  way(
    'meals',
    'utensils',
    bag('The long table', 'La grande tablée'),
    bag('Choose your meals.', 'Choisissez vos repas.'),
  ),
];

const ways = bloc(
  'ways',
  [
    content(
      'ways-links',
      'teasereventinfos',
      { links, itemsAlign: 'left', itemsLayout: { default: 'col1', S: 'col2' } },
      titled(title),
    ),
  ],
  { themePreset: 'lightgreybloc' },
);

/** One of the links at the foot of the organiser's e-mails, for the signed-in user's badge. */
const optOutLink = (target: string, text: Bag) =>
  textNode('a', 'lightbtn', text, {
    link: { target },
    bindings: [{ target: 'link.args', template: '?badgeid=', fields: [{ name: 'user.badgeId' }] }],
  });

/**
 * Both require flags belong with the links, which put user.badgeId into their badgeid argument:
 * someone who is not signed in and registered has no badge to act on. The data object is empty
 * because the links read from the user. The class given to group must match the .optout rule in
 * customCSS.
 */
const optOut = bloc(
  'optout',
  [
    content(
      'optout-links',
      'pictureteaser',
      {
        data: {},
        template: {
          template: group('div', 'optout', [
            optOutLink('unsuscribenotifications', bag('Stop the emails', 'Ne plus recevoir d’e-mails')),
            optOutLink('unregister', bag('Cancel my registration', 'Annuler mon inscription')),
          ]),
          customCSS: '##contentid .optout { display: flex; flex-wrap: wrap; gap: 12px; }',
        },
      },
      titled(bag('A change of plan?', 'Un changement de programme ?'), {
        description: bag(
          'These links are also at the foot of our emails.',
          'Ces liens figurent aussi au bas de nos e-mails.',
        ),
      }),
    ),
  ],
  { themePreset: 'whitebloc', requireConnexion: true, requireRegistration: true },
);

/** The banner for users who are not registered. */
const invitation = (): Bloc =>
  bloc(
    'join',
    [
      content('join-banner', 'teaserbanner', {
        icon: { className: 'velmar-ticket' },
        text: bag(
          'Three days of talks and stands, free of charge.',
          'Trois jours de conférences et de stands, gratuits.',
        ),
        action: { title: bag('Join us', 'Venez'), link: { registration: 'visitor' } },
      }),
    ],
    { themePreset: 'primarycolorbloc', smallMargin: true, requireRegistration: false },
  );

export const feature: DemoFeature = {
  // The spread of otherPages comes last, so a visitor or workshop key in its result would replace
  // the page named before it. The key visitor is also used by the first desk link, the banner and
  // defaultRegistrationPage, where it follows registration/, so a rename has to reach them all.
  // Object.values turns personForms into a list of templates, to which the single workshopForm is
  // added.
  main: ({ calendar }) => ({
    registrationPages: { visitor: visitorPage, workshop: workshopPage, ...otherPages(calendar) },
    contentPages: { 'registration-desk': page(title, [ways, optOut]) },
    itemTemplates: { sessionchoice: sessionChoice },
    blocs: { home: [[50, invitation()]] },
    menuEntries: { takingPart: [[20, menuEntry(title, 'user-plus', { content: 'registration-desk' })]] },
    fields: { Person: [...personFields, ...workshopFields] },
    entities: { entityformtemplate: [...Object.values(personForms), workshopForm] },
    configuration: { registration: { defaultRegistrationPage: 'registration/visitor' } },
  }),
};
