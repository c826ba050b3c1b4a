/** The main registration: a welcome, the person's details, networking, sessions, a check and the confirmation. */
import { shortDate, timeFormat } from '../templates/items.ts';
import { type Config, field, group, node, optionalField, textNode } from '../templates/parts.ts';
import { type Bag, bag } from '../text.ts';
import { personForms } from './personForms.ts';
import { registrationPage, stepLabels } from './steps.ts';

/**
 * The total is fixed at 4 and covers details, networking, sessions and check. The welcome and the
 * confirmation aren't counted. Adding a step means changing the total here and the numbers passed
 * by the steps after it.
 */
const position = (step: number) => bag(`Step ${step} of 4`, `Étape ${step} sur 4`);

/**
 * Puts the position inside the title as markup, which the column style sets on a line of its own
 * above the text. The details step passes its position as a separate label instead.
 */
function numbered(step: number, title: Bag): Bag {
  const { en, fr } = position(step);
  return bag(`<small>${en}</small> ${title.en}`, `<small>${fr}</small> ${title.fr}`);
}

/**
 * The order of the three parts matters: the icon spans two rows of a two-column grid, so the title
 * and then the text fall beside it.
 */
const perk = (icon: string, title: Bag, about: Bag) =>
  group('li', '', [
    node('i', `velmar-${icon} bloc-accent`),
    textNode('strong', '', title),
    textNode('span', 'bloc-lighttext', about),
  ]);

const welcome = {
  type: 'freecontent',
  labels: stepLabels({ 'step.next': bag('Start my registration', 'Commencer mon inscription') }),
  properties: {
    template: group('ul', 'perks', [
      perk(
        'ticket',
        bag('One badge for the three days', 'Un badge pour les trois jours'),
        bag(
          'Every stage, the stands and the shuttle boats.',
          'Toutes les scènes, les stands et les navettes fluviales.',
        ),
      ),
      perk(
        'calendar',
        bag('Your seat in the workshops', 'Votre place dans les ateliers'),
        bag(
          'The groups are small: book yours as you register.',
          'Les groupes sont petits : réservez en vous inscrivant.',
        ),
      ),
      perk(
        'users',
        bag('People worth meeting', 'Des rencontres utiles'),
        bag(
          'If you wish, we suggest attendees who share your interests.',
          'Si vous le souhaitez, nous vous suggérons des participants qui partagent vos sujets.',
        ),
      ),
    ]),
  },
};

const details = {
  type: 'personcreatedata',
  formTemplates: [personForms.visitor.id],
  properties: { applyTo: ['attendee'] },
  labels: stepLabels({
    'step.pretitle': position(1),
    'step.title': bag('About you', 'Faisons connaissance'),
    'form.validate': bag('Next', 'Suivant'),
  }),
};

const networking = {
  type: 'personnetworking',
  title: numbered(2, bag('Would you like to meet people?', 'Envie de faire des rencontres ?')),
  description: bag('You can change your mind at any time.', 'Vous pourrez changer d’avis à tout moment.'),
};

/**
 * Only the first timeslot is shown. That is enough for the demo programme, where each session has
 * exactly one.
 */
const start = 'timeslots[0].startDate';

/**
 * The dot is added before each span that follows another one, not written in the template. A
 * session without a room then ends after the time, with no stray separator.
 */
export const sessionChoice: Config = {
  itemsLayout: 'col1',
  template: group('div', 'choice', [
    node('strong', 'choice-title', { fields: [field('title')] }),
    group('div', 'choice-when bloc-lighttext', [
      optionalField('span', '', start, { dateFormat: shortDate }),
      optionalField('span', '', start, { dateFormat: timeFormat }),
      optionalField('span', '', 'timeslots[0].room.name'),
    ]),
  ]),
  customCSS: `##contentid .choice-title { display: block; line-height: 1.3; }
##contentid .choice-when { margin-top: 2px; font-size: .875rem; }
##contentid .choice-when::first-letter { text-transform: uppercase; }
##contentid .choice-when span + span::before { content: " · "; }`,
};

/**
 * Asks for the format and for a quota above 0, so only sessions with limited places match. In the
 * demo programme these are the workshops with 24 and the visits with 18; other formats have a null
 * quota.
 */
const ofFormat = (val: string) => [
  { name: 'format', op: 'eq', val },
  { name: 'quota', op: 'gt', val: 0 },
];

/**
 * Must come after the details step, which asks about outings: a yes there brings up the group of
 * visits. Its minimum and maximum of 1 mean exactly one visit, while the workshops have no minimum
 * and allow none, one or two.
 */
const sessions = {
  type: 'personregistersession',
  title: numbered(3, bag('Book your seats', 'Réservez vos places')),
  description: bag(
    'Talks and panels need no booking.',
    'Les conférences et les tables rondes sont en accès libre.',
  ),
  properties: {
    template: 'sessionchoice',
    sessionGroups: [
      {
        title: bag('Your visit out of doors', 'Votre visite hors les murs'),
        description: bag('Choose one to continue.', 'Choisissez-en une pour continuer.'),
        showIf: [{ name: 'registered.outings', op: 'eq', val: true }],
        filter: ofFormat('visit'),
        minSelected: 1,
        maxSelected: 1,
      },
      {
        title: bag('Workshops', 'Ateliers'),
        description: bag(
          'Two at most, so that everyone gets a turn.',
          'Deux au plus, pour que tout le monde en profite.',
        ),
        filter: ofFormat('workshop'),
        maxSelected: 2,
      },
    ],
  },
};

/**
 * The same names give the fields to show and the condition for showing the row, which ties a label
 * to its values. The name row passes two, so first and last name share a single dd.
 */
const row = (label: Bag, ...names: string[]) =>
  group(
    'div',
    '',
    [textNode('dt', 'bloc-lighttext', label), node('dd', '', { fields: names.map((name) => field(name)) })],
    { showIf: names },
  );

/**
 * Shared with the shorter registrations, so the wording must suit any form. Each step uses it
 * under the key 'error.notsent'.
 */
export const notSent = bag(
  'We could not reach the welcome desk. What you entered is still here: check your connection and try again.',
  'Nous n’avons pas pu joindre l’accueil. Votre saisie est conservée : vérifiez votre connexion et réessayez.',
);

/**
 * The last step before the confirmation, and the only one here with texts for registering, for a
 * failed sending and for an address already in use. The recap reads the values gathered so far
 * under "registered.", so the steps that collect them must come earlier.
 */
const check = {
  type: 'personsenddata',
  title: numbered(4, bag('All set, {firstname}?', 'Tout est bon, {firstname} ?')),
  description: bag('Nothing is sent until you confirm.', 'Rien n’est envoyé avant votre confirmation.'),
  labels: stepLabels({
    'actions.register': bag('Confirm', 'Valider'),
    'error.notsent': notSent,
    'registration.alreadyregistered': bag(
      '<b>{mail}</b> is already registered. Log in from the menu to find your badge.',
      '<b>{mail}</b> a déjà une inscription. Connectez-vous depuis le menu pour retrouver votre badge.',
    ),
  }),
  properties: {
    template: group('dl', 'recap', [
      row(bag('Name on the badge', 'Nom sur le badge'), 'registered.firstname', 'registered.lastname'),
      row(bag('Organisation', 'Organisation'), 'registered.company'),
      row(bag('Email', 'E-mail'), 'registered.mail'),
      row(bag('Seats booked', 'Places réservées'), 'registered.sessionsToRegister.length'),
    ]),
  },
};

/**
 * Below the icon and heading, which have no condition, the content comes in two versions.
 * Logged-out visitors get a text and the login button; logged-in ones get a text and a link to
 * their space. Keep requireConnexion opposite in the two pairs, or both would appear together.
 */
const confirmation = {
  type: 'registrationfinal',
  properties: {
    template: group('div', 'welcome', [
      node('i', 'velmar-circle-check bloc-accent'),
      textNode('h3', '', bag('You are registered', 'Votre inscription est confirmée')),
      textNode(
        'p',
        '',
        bag(
          'Log in to find your badge and the seats you booked.',
          'Connectez-vous pour retrouver votre badge et vos réservations.',
        ),
        { requireConnexion: false },
      ),
      node('LoginButton', '', { requireConnexion: false }),
      textNode(
        'p',
        '',
        bag(
          'Your badge and your seats are in your space.',
          'Votre badge et vos réservations sont dans votre espace.',
        ),
        { requireConnexion: true },
      ),
      textNode('a', 'btn', bag('Open my space', 'Ouvrir mon espace'), {
        link: { target: 'me' },
        requireConnexion: true,
      }),
    ]),
  },
};

/**
 * The selectors rely on the class names perks, recap and welcome in the templates above, so rename
 * them together. registrationPage() appends these rules to the shared column style, which lets
 * them override it where the specificity is equal.
 */
const style = `##contentid .perks { display: grid; gap: 20px; }
##contentid .perks li { display: grid; grid-template-columns: 44px 1fr; gap: 0 16px; }
##contentid .perks i { grid-row: span 2; display: grid; place-items: center; height: 44px; border-radius: 50%; font-size: 1.375rem; background: color-mix(in srgb, currentColor, transparent 90%); }
##contentid .recap { margin: 0; padding: 4px 20px; border: 1px solid var(--color-line); border-radius: 16px; font-size: 1rem; }
##contentid .recap > div { display: flex; flex-wrap: wrap; justify-content: space-between; gap: 0 24px; padding: 12px 0; }
##contentid .recap > div + div { border-top: 1px solid var(--color-line); }
##contentid .recap dd { margin: 0; font-weight: 700; overflow-wrap: anywhere; }
##contentid .welcome { display: grid; justify-items: center; gap: 16px; padding-top: 24px; }
##contentid .welcome > i { font-size: 3.5rem; line-height: 1; }`;

/**
 * The order of the steps is part of the logic. Details come before sessions because of the outings
 * answer, the check follows whatever it sums up, and the confirmation closes the list.
 */
export const visitorPage = registrationPage(
  'visitor',
  bag('Registration', 'Inscription'),
  bag(
    'Free of charge, and done in two minutes. River tours and meals are sold under “Tickets”.',
    'Gratuite, et faite en deux minutes. Les balades sur le fleuve et les repas sont dans « Billetterie ».',
  ),
  { steps: [welcome, details, networking, sessions, check, confirmation] },
  style,
);
