/** The root website: who we are, and the events to choose from. */
import type { Template } from '../../model.ts';
import type { Branding } from '../branding.ts';
import type { Picture } from '../media.ts';
import { ownTexts } from '../ownTexts.ts';
import { type Bag, bag, same } from '../text.ts';
import { article, articleBloc } from './article.ts';
import { hero } from './hero.ts';
import {
  bloc,
  type Config,
  content,
  field,
  group,
  icon,
  node,
  optionalField,
  picture,
  pictureStyle,
  templatesOf,
  titled,
} from './parts.ts';
import { visualConfiguration } from './visualConfiguration.ts';

/**
 * The home page's gatherings list asks for this template by the name under which websiteTemplates
 * registers it, so the two strings must stay equal. The date line leaves the year to the end date:
 * 3 June to 5 June 2026 reads as "3 June", a dash and "5 June 2026". In the style, pictureStyle
 * comes first so that, at equal specificity, the rules after it win.
 */
const eventitem: Config = {
  itemsLayout: { default: 'col1', S: 'col2' },
  itemsAlign: 'left',
  template: group('div', 'gathering', [
    picture('gathering-picture', 'event.picture.url', icon('calendar')),
    node('p', 'gathering-date', {
      fields: [
        field('event.startDate', { dateFormat: bag('D MMMM', 'D MMMM') }),
        { text: same('–') },
        field('event.endDate', { dateFormat: bag('D MMMM YYYY', 'D MMMM YYYY') }),
      ],
    }),
    node('h3', 'gathering-title', { fields: [field('event.title')] }),
    optionalField('p', 'gathering-text', 'event.description'),
  ]),
  customCSS: `${pictureStyle}
##contentid .velmar-item { display: flex; }
##contentid .gathering { flex: 1; overflow: hidden; border-radius: 14px; background: #fff; color: #17181c; text-align: left; text-decoration: none; box-shadow: 0 1px 2px rgba(23, 24, 28, .08); transition: box-shadow .2s, transform .2s; }
##contentid a.gathering:hover { transform: translateY(-2px); box-shadow: 0 8px 22px rgba(23, 24, 28, .12); }
##contentid .gathering-picture { aspect-ratio: 2; }
##contentid .gathering-picture > img { object-position: 75% 100%; }
##contentid .gathering-date { margin: 18px 20px 4px; font-size: .9375rem; font-weight: 700; color: ##accentbg; }
##contentid .gathering-title { margin: 0 20px; font-size: 1.625rem; line-height: 1.15; font-weight: 900; }
##contentid .gathering-text { margin: 8px 20px 22px; font-size: 1.0625rem; line-height: 1.45; }`,
};

/**
 * Used twice, under the title in the hero and as the description when the site is shared, so it
 * has to make sense without the page around it.
 */
const slogan = bag('We bring cities to the water.', 'Nous amenons les villes au bord de l’eau.');

const aboutTitle = bag('About us', 'Qui sommes-nous');

/**
 * HTML, unlike the plain slogan and title: keep the paragraph tags in both languages. The home
 * page's about bloc and the separate about page both take it, so one edit changes both.
 */
const story = bag(
  '<p>Rive Neuve is a small association of planners, gardeners and boatmen. Since a wet afternoon on the quay we have been gathering people who care for streets, rivers and neighbours, twice a year and never in a windowless room.</p>',
  '<p>Rive Neuve est une petite association d’urbanistes, de jardiniers et de bateliers. Depuis un après-midi pluvieux sur le quai, nous réunissons celles et ceux qui prennent soin des rues, des rivières et des voisins, deux fois par an et jamais dans une salle sans fenêtre.</p>',
);

/**
 * Extends Branding so that the same object can be handed whole to visualConfiguration.
 */
interface Website extends Branding {
  title: Bag;
  /**
   * Fills the hero, and its url is also the picture of the share settings.
   */
  picture: Picture;
  /**
   * Each key becomes the name of a menu template and its value that template's config, so a key
   * must match the name by which the menu is looked up.
   */
  menus: Record<string, Config>;
}

/**
 * Builds the site's templates in one list: six fixed ones and one for each entry of menus. Two
 * menus therefore give eight templates, and an empty record gives just the six. The function keeps
 * no state.
 */
export function websiteTemplates(validFrom: string, website: Website): Template[] {
  const template = templatesOf('website', validFrom);
  // The about text appears under the name "about" both as a bloc of the home page and as a content
  // page of its own.
  return [
    template('rootwebsite', 'page', 'rootwebsitehome', {
      metadata: { title: website.title },
      blocs: [
        hero({ when: same('Nantes'), title: website.title, slogan }, website.picture),
        bloc('gatherings', [
          content(
            'gatherings-list',
            'teaserevents',
            { template: 'eventitem' },
            titled(bag('Our gatherings', 'Nos rendez-vous')),
          ),
        ]),
        articleBloc('about', aboutTitle, story),
      ],
    }),
    template('rootwebsite', 'contentpage', 'about', article('about', aboutTitle, story)),
    template('rootwebsite', 'template', 'eventitem', eventitem),
    ...Object.entries(website.menus).map(([name, config]) => template('rootwebsite', 'menu', name, config)),
    template('rootwebsite', 'config', 'visualconfig', visualConfiguration(website)),
    template('rootwebsite', 'config', 'trads', { labels: ownTexts }),
    template('rootwebsite', 'config', 'webmaster', {
      share: {
        title: website.title,
        description: slogan,
        picture: website.picture.url,
        type: 'website',
        useCurrentUrl: true,
      },
    }),
  ];
}
