/** Practical pages: texts that an organiser writes, in both languages. */
import type { Picture } from '../media.ts';
import { type Bag, bag } from '../text.ts';
import { bloc, type Config, content } from './parts.ts';
import { titled } from './subject.ts';

/**
 * Each selector starts with the `##contentid` token, which is not plain CSS, so the string only
 * works through `customCSS`, and a new rule needs the same prefix. Sizes in em follow the
 * element's own font: with a 16px root, 1.125rem is 18px and the 44em measure comes to 792px.
 */
const textStyle = `##contentid .dynamiccontentbloc { max-width: 44em; text-align: left; font-size: 1.125rem; line-height: 1.6; }
##contentid h3 { margin: 1.6em 0 .3em; font-size: 1.3125rem; line-height: 1.3; font-weight: 900; }
##contentid p, ##contentid ul { margin: 0 0 .8em; }
##contentid ul { padding-left: 1.2em; }
##contentid img { display: block; width: 100%; margin: 8px 0 24px; border-radius: 14px; }`;

/**
 * One id names both levels: 'venue' gives the bloc 'venue' and its content 'venue-text', so ids
 * must differ between pages to stay distinct. The title goes both into the metadata and into the
 * settings of the text. The html reaches the content as it stands, in both languages.
 */
const article = (id: string, title: Bag, html: Bag): Config => ({
  metadata: { title },
  blocs: [
    bloc(id, [content(`${id}-text`, 'htmlcontent', { html }, { ...titled(title), customCSS: textStyle })], {
      themePreset: 'whitebloc',
    }),
  ],
});

/**
 * In each part the first string becomes the heading and the rest become paragraphs, so ['Water',
 * 'Twelve taps'] gives `<h3>Water</h3><p>Twelve taps</p>`. A part with a title alone gives just
 * the heading, and no parts give an empty string. The strings are inserted as HTML, so a literal
 * ampersand or angle bracket has to be written as an entity. Both joins use an empty separator,
 * because the default one would print commas between the elements.
 */
const sections = (...parts: [title: string, ...paragraphs: string[]][]): string =>
  parts
    .map(
      ([title, ...paragraphs]) => `<h3>${title}</h3>${paragraphs.map((text) => `<p>${text}</p>`).join('')}`,
    )
    .join('');

/**
 * The keys are addresses: eventTemplates passes each one on as the `tinyUrl`, and the practical
 * links of the home page point to 'venue', 'plan', 'food' and 'everyone', so renaming a key here
 * breaks its link there. It is a function because the venue and the plan need picture URLs that
 * the caller supplies; the other two pages are text alone. In each bag English comes first and
 * French second, and a change of fact must be made in both. Some facts, such as the five stages
 * and the coffee at 8:30, are repeated in the home page links.
 */
export const contentPages = (pictures: { town: Picture; plan: Picture }): Record<string, Config> => ({
  venue: article(
    'venue',
    bag('Getting here', 'Venir'),
    bag(
      `<img src="${pictures.town.url}" alt="">${sections(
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
      `<img src="${pictures.town.url}" alt="">${sections(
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
      `<p>The stages are by the entrance, the stands between them and the river. Visits leave from the welcome quay, outside the blue doors.</p><img src="${pictures.plan.url}" alt="Five stages by the entrance, thirty stands in five rows towards the river">`,
      `<p>Les scènes sont près de l’entrée, les stands entre elles et le fleuve. Les visites partent du quai d’accueil, devant les portes bleues.</p><img src="${pictures.plan.url}" alt="Cinq scènes près de l’entrée, trente stands en cinq rangées vers le fleuve">`,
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
          'On the first evening three hundred people dine together in the Nef. Your badge is your seat.',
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
          'Le premier soir, trois cents personnes dînent ensemble dans la Nef. Votre badge vaut couvert.',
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
 * This set needs no pictures, so it is a constant instead of a function. The key 'visitor' is what
 * the invitation on the home page links to with `registration: 'visitor'`, so the two must change
 * together. The paragraphs are written out as HTML without `sections`, which would put a heading
 * above them. The promise of three days, the boats and the long table also stands in the text of
 * that invitation.
 */
export const registrationPages: Record<string, Config> = {
  visitor: article(
    'visitor',
    bag('Registration', 'Inscription'),
    bag(
      '<p>A pass is valid for the three days, the boats and the long table. It is free for students, job seekers and anyone who arrives with a plan of their own street.</p><p>Come to the welcome desk with your name and a smile: your badge takes two minutes.</p>',
      '<p>Le pass est valable pour les trois jours, les bateaux et la grande tablée. Il est gratuit pour les étudiants, les personnes en recherche d’emploi et toutes celles qui viennent avec un plan de leur rue.</p><p>Présentez-vous à l’accueil avec votre nom et un sourire : votre badge est prêt en deux minutes.</p>',
    ),
  ),
};
