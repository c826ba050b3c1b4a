/** What every event has: the home page, the page for users without access, the theme and the metadata. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { ownTexts } from '../ownTexts.ts';
import { eventHero } from '../templates/hero.ts';
import {
  type Bloc,
  type Config,
  field,
  group,
  menuEntry,
  node,
  optionalField,
  page,
  textNode,
} from '../templates/parts.ts';
import { visualConfiguration } from '../templates/visualConfiguration.ts';
import { type Bag, bag } from '../text.ts';

/**
 * Sets up what an event needs before any other feature adds to it: a home page that starts with
 * just the hero, the page for visitors without access, a general card template and the site-wide
 * configuration. Everything is built from the event passed to `both`, so the two events share the
 * structure and differ only in title, slogan, hero and branding. Other features add their blocs to
 * the `home` page by its key.
 */
const homeEntry = menuEntry(bag('Home', 'Accueil'), 'home', { target: 'home' });

/** The page that a private event shows to users who are not signed in or not registered. */
const nouserlogged = (event: DemoEvent): Config => {
  // Reuses the event's hero with another slogan and a single button. The id and `requireConnexion`
  // come after the spread so that they replace the hero's own: without distinct ids the two blocs
  // of the page would clash.
  const gate = (isSignedIn: boolean, slogan: Bag, button: string, text: Bag): Bloc => ({
    ...eventHero({ ...event, slogan }, [textNode(button, '', text)]),
    id: isSignedIn ? 'unregistered' : 'strangers',
    requireConnexion: isSignedIn,
  });
  // Both blocs are on the page, and `requireConnexion` tells them apart: the one with the logout
  // button is for users who are signed in already.
  return page(event.title, [
    gate(
      false,
      bag(
        'This gathering is for the people who are registered. Log in to see its programme.',
        'Ce rendez-vous est réservé aux personnes inscrites. Connectez-vous pour voir son programme.',
      ),
      'LoginButton',
      bag('Log in', 'Me connecter'),
    ),
    gate(
      true,
      bag(
        'You are logged in, but not registered for this gathering.',
        'Vous êtes connecté, mais pas inscrit à ce rendez-vous.',
      ),
      'LogoutButton',
      bag('Log out', 'Me déconnecter'),
    ),
  ]);
};

/**
 * The icon's name becomes a class with the prefix, so `store` gives `velmar-store`. An item
 * without an icon drops the whole element, which avoids an empty gap above the title.
 */
const card: Config = {
  itemsLayout: { default: 'col1', S: 'col2', L: 'col3' },
  itemsAlign: 'left',
  template: group('div', 'infocard', [
    node('i', 'infocard-icon', { dynamicClasses: [{ name: 'icon', prefix: 'velmar-' }], showIf: ['icon'] }),
    node('h3', 'infocard-title', { fields: [field('title')] }),
    optionalField('p', 'infocard-text', 'text'),
  ]),
  customCSS: `##contentid .velmar-item { display: flex; }
##contentid .infocard { flex: 1; padding: 20px; border-radius: 14px; background: #fff; color: #17181c; text-align: left; text-decoration: none; box-shadow: 0 1px 2px rgba(23, 24, 28, .08); }
##contentid .infocard-icon { font-size: 1.625rem; color: ##accentbg; }
##contentid .infocard-title { margin: 10px 0 4px; font-size: 1.125rem; font-weight: 900; }
##contentid .infocard-text { margin: 0; font-size: .9375rem; line-height: 1.45; color: #5a5f6b; }`,
};

export const feature: DemoFeature = {
  // The texts for sharing are taken from the event, so a change of title, slogan or hero picture
  // carries over to them.
  both: (event) => ({
    pages: { home: page(event.title, [eventHero(event)]), nouserlogged: nouserlogged(event) },
    itemTemplates: { card },
    configTemplates: {
      visualconfig: visualConfiguration(event.branding),
      trads: { labels: ownTexts },
      webmaster: {
        share: {
          title: event.title,
          description: event.slogan,
          picture: event.hero.url,
          type: 'website',
          useCurrentUrl: true,
        },
        metadata: {
          meta: {
            en: [{ name: 'author', content: 'Rive Neuve' }],
            fr: [{ name: 'author', content: 'Rive Neuve' }],
          },
        },
        microdata: { groups: [{ injectUrl: 'current', items: [{ target: 'name', field: 'event.title' }] }] },
      },
    },
    menuEntries: { mainmenu: [[10, homeEntry]], mainfooter: [[10, homeEntry]] },
  }),
};
