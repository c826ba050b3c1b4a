import type { MenuName } from '../feature.ts';
import type { Picture } from '../media.ts';
import { bag, same } from '../text.ts';
import { bloc, type Config, content, menuEntry } from './parts.ts';

export const menu = (id: string, items: Config[], more: Config = {}, properties: Config = {}): Config => ({
  blocs: [bloc(id, [content(`${id}-links`, 'menuitems', { items, ...properties })])],
  ...more,
});

// Menu items have no content frame, so their styles are scoped to the bloc.
const footerStyle = `##blocid .links-list { display: flex; flex-wrap: wrap; gap: 4px 24px; }
##blocid .links-list a { padding: 6px 0; color: inherit; font-size: 1rem; text-decoration: none; }
##blocid .links-list a:hover { text-decoration: underline; }
##blocid .links-list .icon { display: none; }`;

/** The footer of every page: the logo, some links and the "powered by" line. */
const pagefooter = (links: Config[], logo: Picture): Config => ({
  blocs: [
    bloc(
      'foot',
      [
        content(
          'foot-sign',
          'htmlcontent',
          { html: same(`<img src="${logo.url}" alt="Rive Neuve" height="44">`) },
          { layout: { align: 'left' } },
        ),
        content('foot-links', 'menuitems', { items: links }),
        content('foot-maker', 'poweredby', {}),
      ],
      { themePreset: 'darkbloc', customCSS: footerStyle },
    ),
  ],
});

const poweredByLabels = { labels: { velmar: same('velmar') } };

export const eventMenus = (
  entries: Partial<Record<MenuName, Config[]>>,
  logo: Picture,
): Record<string, Config> => ({
  mainmenu: menu('menu', entries.mainmenu ?? [], poweredByLabels),
  mainheader: menu('header', entries.mainheader ?? [], {}, { align: 'left' }),
  mainfooter: menu('footer', entries.mainfooter ?? []),
  pagefooter: pagefooter(entries.pagefooter ?? [], logo),
});

const websiteHome = menuEntry(bag('Our gatherings', 'Nos rendez-vous'), 'house', {
  target: 'rootwebsitehome',
});
const about = menuEntry(bag('About us', 'Qui sommes-nous'), 'users', { content: 'about' });

export const websiteMenus = (logo: Picture): Record<string, Config> => ({
  mainmenu: menu('menu', [websiteHome, about], poweredByLabels),
  mainheader: menu('header', [websiteHome, about], {}, { align: 'left' }),
  pagefooter: pagefooter([websiteHome, about], logo),
});
