/** The event's themes and their pages. */
import type { DemoFeature } from '../feature.ts';
import { detailPage } from '../templates/details.ts';
import { themeColourStyles } from '../templates/items.ts';
import { menuSection } from '../templates/menus.ts';
import {
  type Bloc,
  type Config,
  content,
  field,
  group,
  header,
  icon,
  node,
  optionalField,
  picture,
  pictureStyle,
} from '../templates/parts.ts';
import { sortBy, teaser } from '../templates/teasers.ts';
import { bag } from '../text.ts';

/**
 * Shows the themes of the event as coloured cards on the home page, as links in the main menu and
 * as a page for each theme. The card and the detail page come from `both`, together with the flag
 * that declares themes; the home bloc and the menu section come from `main`. The card gets a class
 * made of `theme-` and the theme's key, so a key `water` gives `theme-water`, and its colours are
 * read from the variables `--tint` and `--tone`. The media rule stands last because it overrides
 * earlier rules of equal weight: up to 640px the text is hidden, and the title's bottom margin
 * grows from 4px to 14px to close the card.
 */
const eventthemeitem: Config = {
  itemsLayout: { default: 'col2', S: 'col3' },
  itemsAlign: 'left',
  template: group(
    'div',
    'eventtheme',
    [
      picture('eventtheme-picture', 'picture.url', icon('image')),
      node('h3', 'eventtheme-title', { fields: [field('title')] }),
      optionalField('p', 'eventtheme-text', 'description'),
    ],
    { dynamicClasses: [{ name: 'key', prefix: 'theme-' }] },
  ),
  customCSS: `${themeColourStyles}
${pictureStyle}
##contentid .velmar-item { display: flex; }
##contentid .eventtheme { flex: 1; overflow: hidden; border-radius: 14px; background: var(--tint); color: #17181c; text-align: left; text-decoration: none; transition: transform .2s; }
##contentid a.eventtheme:hover { transform: translateY(-2px); }
##contentid .eventtheme-picture { aspect-ratio: 5 / 3; }
##contentid .eventtheme-picture > img { object-position: center bottom; }
##contentid .eventtheme-title { margin: 16px 18px 4px; font-size: 1.1875rem; line-height: 1.25; font-weight: 900; color: var(--tone); }
##contentid .eventtheme-text { margin: 0 18px 20px; font-size: .9375rem; line-height: 1.45; }
@media (max-width: 640px) { ##contentid .eventtheme-title { margin: 12px 12px 14px; font-size: 1rem; } ##contentid .eventtheme-text { display: none; } }`,
};

const eventthemedetail = detailPage(
  'theme',
  ['title'],
  [
    picture('detail-picture', 'picture.url', icon('image')),
    node('h1', 'detail-title', { fields: [field('title')] }),
    optionalField('p', 'detail-text', 'description'),
  ],
  [],
);

/**
 * The "six" in the title is plain text, not a count of the themes, so it has to be edited if their
 * number changes. The bloc refers to the card by its registered name and sorts by title.
 */
const homeThemes: Bloc = {
  ...teaser('themes', 'teasereventthemes', bag('Six ways through the city', 'Six chemins dans la ville'), {
    template: 'eventthemeitem',
    ...sortBy('title'),
  }),
  themePreset: 'whitebloc',
};

/**
 * The properties are empty, so the section adds just a heading to what `menueventthemes` shows.
 */
const menuThemes = menuSection('menu-themes', [
  content('menu-themes-links', 'menueventthemes', {}, header(bag('Themes', 'Thèmes'))),
]);

export const feature: DemoFeature = {
  both: () => ({
    pages: { eventthemedetail },
    itemTemplates: { eventthemeitem },
    configuration: { content: { hasEventThemes: true } },
  }),
  main: () => ({
    blocs: { home: [[30, homeThemes]], mainmenu: [[50, menuThemes]] },
  }),
};
