/** Inès's three live sessions. */
import type { LiveDisplayConfiguration } from '#modules/livesession/shared/stepDocuments.ts';
import type { StoredLive } from '../../live/liveState.ts';
import { guid } from '../random.ts';
import { type Bag, bag } from '../text.ts';
import { area, heading, paragraph, step } from './steps.ts';

/**
 * The lives, their steps and the answers refer to each other through these ids. The live's id is
 * also part of the text from which step derives a step's id, so changing a seed here reaches the
 * ids of its steps and choices as well.
 */
export const liveIds = {
  /** Running and open to visitors, with one step of each kind. */
  opening: guid('livesession:opening'),
  /** Stopped, for registered attendees only; its second screen has the access code 2468. */
  workshop: guid('livesession:workshop'),
  /** A draft without steps. */
  closing: guid('livesession:closing'),
};

/** What phones show while no step runs: before the first one, and once the live has ended. */
const waiting = (text: Bag): LiveDisplayConfiguration => ({
  waitStep: {
    stepKind: 'Display',
    attendeeBehavior: {
      display: {
        centerContent: true,
        header: area(heading(bag('No question at the moment', 'Pas de question pour le moment'))),
        section: area(paragraph(text)),
      },
    },
  },
});

/**
 * Has a section but no header, so it can be spread beside a header, as the poke step does, or
 * serve as a whole afterEnd, where the default header, if there is one, stays. The steps that use
 * it share the same section object, so it must not be changed in place.
 */
const thanks = {
  section: area(paragraph(bag('Thank you! Look up at the screen.', 'Merci ! Levez les yeux vers l’écran.'))),
};
/**
 * Passed as a step's transition, which replaces the default transition as a whole: only display,
 * afterAnswer and afterEnd are merged with their defaults. The const assertion keeps the names as
 * literal types instead of plain strings.
 */
const slide = { enter: { name: 'slidetoleft', timeout: 500 }, leave: { name: 'shrink' } } as const;
/**
 * A content item for area, shared by several steps. Where one setting has to differ, spread it
 * first and override after, as the end of the travel step does with stretch: false.
 */
const results = { showAs: 'answers', stretch: true, config: { showColor: true, showPercent: true } } as const;

/**
 * Shown on both the phones and the second screen of the welcome step, so a change here reaches
 * both.
 */
const keynote = heading(bag('The river was here first', 'La rivière était là avant nous'));
const makeItRain = heading(bag('Make it rain!', 'Faites pleuvoir !'));

/**
 * The order of the keys is the order of the steps in the live, because openingLive takes
 * Object.values of this object. The answers look steps up by key and match votes to choices by
 * position, so reordering the choices of travel or wishes moves the votes to other labels, and a
 * new choice gets none until a count is added. Titles must differ within the live, and English
 * labels within a step, since the ids are derived from them.
 */
export const openingSteps = {
  welcome: step(liveIds.opening, 'Display', 'Bienvenue', {
    attendee: {
      display: {
        centerContent: true,
        header: area(keynote),
        section: area(
          paragraph(
            bag(
              'Keep this page open: the questions will appear here.',
              'Gardez cette page ouverte : les questions s’afficheront ici.',
            ),
          ),
        ),
      },
    },
    secondScreen: {
      display: {
        layout: { type: 'split50' },
        header: area(
          keynote,
          paragraph(bag('Scan the code to take part.', 'Scannez le code pour participer.')),
        ),
        section: area({ showAs: 'qrcode' }),
      },
    },
  }),
  poke: step(liveIds.opening, 'Poke', 'Échauffement', {
    attendee: {
      display: { centerContent: true, header: area(makeItRain) },
      afterEnd: { header: area(heading(bag('What a downpour!', 'Quelle averse !'))), ...thanks },
    },
    secondScreen: {
      display: {
        themeid: 'primarycolorbloc',
        fullsize: true,
        section: area(makeItRain, paragraph(bag('Every tap is a drop.', 'Chaque appui fait une goutte.'))),
        background: area({ showAs: 'bubbles', config: { mode: 'falling' } }),
      },
    },
  }),
  travel: step(liveIds.opening, 'ClosedQuestion', 'Trajet', {
    question: bag('How did you come here?', 'Comment êtes-vous venu ?'),
    choices: [
      bag('By train', 'En train'),
      bag('By bike', 'À vélo'),
      bag('On foot', 'À pied'),
      bag('By boat', 'En bateau'),
      bag('By car', 'En voiture'),
    ],
    attendee: { transition: slide, afterEnd: { section: area({ showAs: 'barchart' }) } },
    secondScreen: {
      display: { section: area(results) },
      afterEnd: { header: area({ showAs: 'question' }, { ...results, stretch: false }) },
    },
  }),
  wishes: step(liveIds.opening, 'Keywords', 'Envies', {
    question: bag('What would you do by a river?', 'Que feriez-vous au bord d’une rivière ?'),
    choices: [
      bag('Swim', 'Nager'),
      bag('Picnic', 'Pique-niquer'),
      bag('Row', 'Ramer'),
      bag('Fish', 'Pêcher'),
      bag('Read', 'Lire'),
      bag('Dance', 'Danser'),
      bag('Garden', 'Jardiner'),
      bag('Nap', 'Faire la sieste'),
    ],
    template: { multiselect: true, maxSelected: 3 },
    attendee: { transition: slide, afterEnd: { section: area(results) } },
    secondScreen: { afterEnd: { section: area({ showAs: 'barchart', stretch: true }) } },
  }),
  word: step(liveIds.opening, 'OpenTextKeyword', 'En un mot', {
    question: bag('Your city in 2050, in one word?', 'Votre ville en 2050, en un mot ?'),
    template: { nospace: true },
    attendee: { transition: slide, afterEnd: thanks },
  }),
  questions: step(liveIds.opening, 'OpenTextQuestion', 'Vos questions', {
    question: bag('What would you like to ask Inès?', 'Que voulez-vous demander à Inès ?'),
    attendee: { transition: slide, afterEnd: thanks },
    secondScreen: { config: { showPersonName: true } },
  }),
};

/**
 * Each step is copied to set isActive, so openingSteps itself keeps the false that step gave it.
 * The comparison is by identity with the original object, which is why it looks at each and not at
 * the copy. Travel is thus the one active step, with welcome and poke before it and three more
 * after it. The copy is shallow: templates and behaviors are still shared with openingSteps.
 */
export const openingLive: StoredLive = {
  id: liveIds.opening,
  title: 'La rivière était là avant nous',
  status: 'Published',
  isActive: true,
  allowAnonymous: true,
  onlyForRegistered: false,
  configuration: waiting(bag('Questions appear on this page.', 'Les questions s’affichent sur cette page.')),
  secondScreen: { defaultThemeId: 'darkbloc' },
  liveSessionSteps: Object.values(openingSteps).map((each) => ({
    ...each,
    isActive: each === openingSteps.travel,
  })),
};

/**
 * Neither the live nor its step is active. The step is built in place because nothing else refers
 * to it by key, unlike those of the opening, which the answers need. Its second screen passes no
 * changes and so keeps the defaults for a closed question.
 */
export const workshopLive: StoredLive = {
  id: liveIds.workshop,
  title: 'Atelier : votre rivière',
  status: 'Published',
  isActive: false,
  allowAnonymous: false,
  onlyForRegistered: true,
  secondScreenPwd: '2468',
  configuration: waiting(bag('Unfold your maps in the meantime.', 'En attendant, dépliez vos cartes.')),
  secondScreen: { defaultThemeId: 'whitebloc' },
  liveSessionSteps: [
    step(liveIds.workshop, 'ClosedQuestion', 'Sous vos pieds', {
      question: bag('Does a river run under your town?', 'Une rivière coule-t-elle sous votre ville ?'),
      choices: [bag('Yes', 'Oui'), bag('No', 'Non'), bag('No idea', 'Aucune idée')],
      attendee: { afterEnd: { section: area({ showAs: 'piechart' }) } },
    }),
  ],
};

/**
 * Empty objects and an empty list stand where the other lives have content, so code that loops
 * over the steps needs no special case. There is no waitStep in this configuration.
 */
export const closingLive: StoredLive = {
  id: liveIds.closing,
  title: 'Plénière de clôture',
  status: 'Draft',
  isActive: false,
  allowAnonymous: false,
  onlyForRegistered: false,
  configuration: {},
  secondScreen: {},
  liveSessionSteps: [],
};
