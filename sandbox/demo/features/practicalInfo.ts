/** Practical pages that an organiser writes: access, floor plan, food and accessibility. */
import type { DemoFeature } from '../feature.ts';
import type { Picture } from '../media.ts';
import { article } from '../templates/article.ts';
import { type Bloc, bloc, type Config, content, menuEntry, titled } from '../templates/parts.ts';
import { bag } from '../text.ts';
import { floorPlanPicture } from '../venue.ts';

/**
 * Builds four pages of fixed text in English and French, a home page block that links to them, and
 * the menu entries that open them. A page is known by its key: venue, plan, food and everyone
 * recur in contentPages, in the menu entries and in the block's links, so a rename has to reach
 * all three. Two pictures come from the event when main runs. The sections helper turns rows of
 * plain strings into the HTML that the articles take.
 */
const venueEntry = menuEntry(bag('Getting here', 'Venir'), 'map-pin', { content: 'venue' });
/**
 * One object serves the practical, mainfooter and pagefooter menus, so a new label shows in all
 * three. The label is shorter than the page's own title, Plan of the hall, and the two are edited
 * separately.
 */
const planEntry = menuEntry(bag('Plan', 'Plan'), 'map', { content: 'plan' });
/**
 * Listed under practical and pagefooter, but not in the main header or footer, which take the
 * venue and plan entries.
 */
const foodEntry = menuEntry(bag('Eating and drinking', 'Manger et boire'), 'utensils', { content: 'food' });
/**
 * The content value has to match a key of contentPages. That function's return type has plain
 * string keys, so it cannot show that a name used here has no page.
 */
const everyoneEntry = menuEntry(bag('For everyone', 'Pour tout le monde'), 'accessibility', {
  content: 'everyone',
});

/**
 * The rest pattern splits each part into a title and its paragraphs: a part of 'Stages' and one
 * sentence becomes an h3 followed by one p. A title alone gives just the heading, and no parts
 * give an empty string. Both joins pass an empty separator because the default is a comma, which
 * would appear in the page. Strings are inserted as they are, so they must already be valid HTML
 * text.
 */
const sections = (...parts: [title: string, ...paragraphs: string[]][]): string =>
  parts
    .map(
      ([title, ...paragraphs]) => `<h3>${title}</h3>${paragraphs.map((text) => `<p>${text}</p>`).join('')}`,
    )
    .join('');

/**
 * A function, because the venue and plan pages need picture addresses that depend on the event;
 * food and everyone do not use the argument. Each page holds its full text twice, once per
 * language, so an edit to times or numbers belongs in both. Width and height let the browser
 * reserve space before a picture loads and should follow the picture's proportions. The town
 * picture has an empty alt, which marks it as decoration for screen readers, while the plan is
 * described in words. Stands A1 to C10 are three letters by ten numbers, the thirty of that
 * description.
 */
const contentPages = (pictures: { town: Picture; plan: Picture }): Record<string, Config> => ({
  venue: article(
    'venue',
    bag('Getting here', 'Venir'),
    bag(
      `<img src="${pictures.town.url}" width="1600" height="560" alt="">${sections(
        [
          'Halle des Gabares',
          '8 quai des Charpentiers, Nantes. The blue doors face the river.',
          'Open from 8:30 to 19:00, and to 23:00 on the first evening.',
        ],
        [
          'By boat',
          'A shuttle leaves the station pontoon every twenty minutes from 8:10. Bicycles travel free.',
        ],
        ['By tram and bus', 'Line 1, stop Gabares, then three minutes on foot along the water.'],
        ['By bicycle', 'Four hundred stands under the north awning, with pumps and a mechanic until noon.'],
        ['By train', 'The central station is twenty-five minutes away on foot, twelve by boat.'],
      )}`,
      `<img src="${pictures.town.url}" width="1600" height="560" alt="">${sections(
        [
          'Halle des Gabares',
          '8 quai des Charpentiers, Nantes. Les portes bleues donnent sur le fleuve.',
          'Ouvert de 8 h 30 à 19 h, et jusqu’à 23 h le premier soir.',
        ],
        [
          'En bateau',
          'Une navette part du ponton de la gare toutes les vingt minutes dès 8 h 10. Les vélos voyagent gratuitement.',
        ],
        ['En tram et en bus', 'Ligne 1, arrêt Gabares, puis trois minutes à pied le long de l’eau.'],
        ['À vélo', 'Quatre cents places sous l’auvent nord, avec des pompes et un mécanicien jusqu’à midi.'],
        ['En train', 'La gare centrale est à vingt-cinq minutes à pied, douze en bateau.'],
      )}`,
    ),
  ),
  plan: article(
    'plan',
    bag('Plan of the hall', 'Plan de la halle'),
    bag(
      `<img src="${pictures.plan.url}" width="800" height="1060" alt="Five stages by the entrance, thirty stands in five rows towards the river">${sections(
        ['Stages', 'All five are by the entrance. The keynotes are in the Nef.'],
        ['Stands', 'From A1 to C10, between the stages and the river.'],
        ['Visits', 'They leave from the welcome quay, outside the blue doors.'],
      )}`,
      `<img src="${pictures.plan.url}" width="800" height="1060" alt="Cinq scènes près de l’entrée, trente stands en cinq rangées vers le fleuve">${sections(
        [
          'Les scènes',
          'Toutes les cinq sont près de l’entrée. Les conférences d’ouverture ont lieu dans la Nef.',
        ],
        ['Les stands', 'De A1 à C10, entre les scènes et le fleuve.'],
        ['Les visites', 'Elles partent du quai d’accueil, devant les portes bleues.'],
      )}`,
    ),
  ),
  food: article(
    'food',
    bag('Eating and drinking', 'Manger et boire'),
    bag(
      sections(
        ['Coffee', 'From 8:30 by the river doors. Bring your cup or borrow one for two euros.'],
        [
          'Lunch',
          'Six kitchens cook between 12:15 and 14:00. Every menu has a dish without meat and one without gluten.',
        ],
        [
          'The long table',
          'On the first evening three hundred people dine together in the Nef. The three-day pass holds your seat.',
        ],
        ['Water', 'Twelve taps, marked with a blue drop on the plan and on the floor.'],
      ),
      sections(
        [
          'Café',
          'Dès 8 h 30, près des portes du fleuve. Apportez votre tasse ou empruntez-en une pour deux euros.',
        ],
        [
          'Déjeuner',
          'Six cuisines servent de 12 h 15 à 14 h. Chaque carte propose un plat sans viande et un plat sans gluten.',
        ],
        [
          'La grande tablée',
          'Le premier soir, trois cents personnes dînent ensemble dans la Nef. Le pass trois jours vaut couvert.',
        ],
        ['Eau', 'Douze robinets, signalés par une goutte bleue sur le plan et au sol.'],
      ),
    ),
  ),
  everyone: article(
    'everyone',
    bag('For everyone', 'Pour tout le monde'),
    bag(
      sections(
        [
          'Step-free',
          'All stages and stands are on one level. Two lifts lead to the Belvédère; wheelchairs can be borrowed at the desk.',
        ],
        [
          'Hearing',
          'The Nef and the Agora have induction loops. Keynotes are interpreted into French sign language.',
        ],
        ['A quiet room', 'Behind stand C7: low light, no music, no phones.'],
        [
          'Children',
          'The workshop of the small bridge welcomes children from three years old, from 9:00 to 18:00.',
        ],
        ['Need help?', 'People in yellow scarves know the way. Call +33 2 00 00 00 00 at any time.'],
      ),
      sections(
        [
          'De plain-pied',
          'Toutes les scènes et tous les stands sont au même niveau. Deux ascenseurs mènent au Belvédère ; des fauteuils se prêtent à l’accueil.',
        ],
        [
          'Entendre',
          'La Nef et l’Agora ont des boucles magnétiques. Les conférences d’ouverture sont interprétées en langue des signes française.',
        ],
        ['Une salle calme', 'Derrière le stand C7 : lumière douce, sans musique ni téléphone.'],
        ['Les enfants', 'L’atelier du petit pont accueille les enfants dès trois ans, de 9 h à 18 h.'],
        [
          'Besoin d’aide ?',
          'Les personnes en écharpe jaune connaissent le chemin. Appelez à toute heure le +33 2 00 00 00 00.',
        ],
      ),
    ),
  ),
});

/**
 * The links name their target with page, where the menu entries use content, but the keys are the
 * same four. Each icon class is the menu icon's name with velmar- in front: map-pin becomes
 * velmar-map-pin. The descriptions repeat facts from the pages, such as tram 1, the two lifts,
 * thirty stands and coffee from 8:30, so a change there has to be made here as well.
 */
const practical = (): Bloc =>
  bloc(
    'practical',
    [
      content(
        'practical-links',
        'teasereventinfos',
        {
          itemsAlign: 'left',
          itemsLayout: { default: 'col1', S: 'col2' },
          links: [
            {
              label: bag('Getting here', 'Venir'),
              description: bag(
                'Boat, tram 1, bicycle, and the two lifts.',
                'Bateau, tram 1, vélo, et les deux ascenseurs.',
              ),
              icon: { className: 'velmar-map-pin' },
              page: 'venue',
            },
            {
              label: bag('Plan of the hall', 'Plan de la halle'),
              description: bag(
                'Five stages, thirty stands, one river.',
                'Cinq scènes, trente stands, un fleuve.',
              ),
              icon: { className: 'velmar-map' },
              page: 'plan',
            },
            {
              label: bag('Eating and drinking', 'Manger et boire'),
              description: bag(
                'From the first coffee at 8:30 to the long table.',
                'Du premier café à 8 h 30 à la grande tablée.',
              ),
              icon: { className: 'velmar-utensils' },
              page: 'food',
            },
            {
              label: bag('For everyone', 'Pour tout le monde'),
              description: bag(
                'Step-free paths, hearing loops, a quiet room, children.',
                'Accès de plain-pied, boucles magnétiques, salle calme, enfants.',
              ),
              icon: { className: 'velmar-accessibility' },
              page: 'everyone',
            },
          ],
        },
        titled(bag('Good to know', 'Bon à savoir')),
      ),
    ],
    { themePreset: 'lightgreybloc' },
  );

export const feature: DemoFeature = {
  // The event's hero picture serves as the town picture, and floorPlanPicture supplies the plan
  // for the same event. A menu row is a number followed by one or more entries: practical has two
  // rows of two, and pagefooter one row of four. Other features add to the same places, with 50
  // for the registration banner on home and 95 for the workspace entry in pagefooter, so look at
  // those before choosing a new number.
  main: (event) => ({
    contentPages: contentPages({ town: event.hero, plan: floorPlanPicture(event) }),
    blocs: { home: [[70, practical()]] },
    menuEntries: {
      practical: [
        [20, venueEntry, planEntry],
        [40, foodEntry, everyoneEntry],
      ],
      mainheader: [[60, venueEntry]],
      mainfooter: [[60, planEntry]],
      pagefooter: [[60, venueEntry, planEntry, foodEntry, everyoneEntry]],
    },
  }),
};
