/** The event's themes and their pages. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { detailPage } from '../templates/details.ts';
import { themeColourStyles } from '../templates/items.ts';
import { themeList } from '../templates/lists.ts';
import {
  type Bloc,
  background,
  bloc,
  type Config,
  field,
  group,
  node,
  optionalField,
  titled,
} from '../templates/parts.ts';
import { bag } from '../text.ts';

const eventthemeitem: Config = {
  itemsLayout: { default: 'col2', S: 'col3' },
  itemsAlign: 'left',
  template: group(
    'div',
    'eventtheme',
    [
      background('eventtheme-picture', 'picture'),
      node('h3', 'eventtheme-title', { fields: [field('title')] }),
      optionalField('p', 'eventtheme-text', 'description'),
    ],
    { dynamicClasses: [{ name: 'key', prefix: 'theme-' }] },
  ),
  customCSS: `${themeColourStyles}
##contentid .velmar-item { display: flex; }
##contentid .eventtheme { flex: 1; overflow: hidden; border-radius: 14px; background: var(--tint); color: #17181c; text-align: left; text-decoration: none; transition: transform .2s; }
##contentid a.eventtheme:hover { transform: translateY(-2px); }
##contentid .eventtheme-picture { aspect-ratio: 5 / 3; background-size: cover; background-position: center bottom; }
##contentid .eventtheme-title { margin: 16px 18px 4px; font-size: 1.1875rem; line-height: 1.25; font-weight: 900; color: var(--tone); }
##contentid .eventtheme-text { margin: 0 18px 20px; font-size: .9375rem; line-height: 1.45; }
@media (max-width: 640px) { ##contentid .eventtheme-title { margin: 12px 12px 14px; font-size: 1rem; } ##contentid .eventtheme-text { display: none; } }`,
};

const eventthemedetail = detailPage(
  'theme',
  ['title'],
  [
    background('detail-picture', 'picture'),
    node('h1', 'detail-title', { fields: [field('title')] }),
    optionalField('p', 'detail-text', 'description'),
  ],
  [],
);

const homeThemes = (event: DemoEvent): Bloc =>
  bloc(
    'themes',
    [
      themeList(
        'themes-list',
        event.themes,
        titled(bag('Six ways through the city', 'Six chemins dans la ville')),
      ),
    ],
    { themePreset: 'whitebloc' },
  );

export const feature: DemoFeature = {
  both: () => ({
    pages: { eventthemedetail },
    itemTemplates: { eventthemeitem },
    configuration: { content: { hasEventThemes: true } },
  }),
  main: (event) => ({
    blocs: { home: [[30, homeThemes(event)]] },
  }),
};
