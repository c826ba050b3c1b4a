import type { Picture } from '../media.ts';
import { type Bag, bag, same } from '../text.ts';
import { bloc, type Config, content } from './parts.ts';

const item = (label: Bag, icon: string, link: Config, more: Config = {}): Config => ({
  label,
  icon: { className: `velmar-${icon}` },
  link,
  ...more,
});

const menu = (id: string, items: Config[], more: Config = {}, properties: Config = {}): Config => ({
  blocs: [bloc(id, [content(`${id}-links`, 'menuitems', { items, ...properties })])],
  ...more,
});

const home = item(bag('Home', 'Accueil'), 'house', { target: 'home' });
const sessions = item(bag('Programme', 'Programme'), 'calendar', { target: 'allsessions' });
const speakers = item(bag('Speakers', 'Intervenants'), 'mic', { target: 'allspeakers' });
const exhibitors = item(bag('Exhibitors', 'Exposants'), 'store', { target: 'allexhibitors' });
const messages = item(bag('Messages', 'Messages'), 'message-circle', { target: 'alleventmessages' });
const venue = item(bag('Getting here', 'Venir'), 'map-pin', { content: 'venue' });
const plan = item(bag('Plan', 'Plan'), 'map', { content: 'plan' });
const food = item(bag('Eating and drinking', 'Manger et boire'), 'utensils', { content: 'food' });
const everyone = item(bag('For everyone', 'Pour tout le monde'), 'accessibility', { content: 'everyone' });

// The links are no framed content: they can only be reached through their bloc.
const footerStyle = `##blocid .links-list { display: flex; flex-wrap: wrap; gap: 4px 24px; }
##blocid .links-list a { padding: 6px 0; color: inherit; font-size: 1rem; text-decoration: none; }
##blocid .links-list a:hover { text-decoration: underline; }
##blocid .links-list .icon { display: none; }`;

/** What closes every page: the sign, the way to the practical pages, who made the app. */
const pagefooter = (links: Config[], sign: Picture): Config => ({
  blocs: [
    bloc(
      'foot',
      [
        content(
          'foot-sign',
          'htmlcontent',
          { html: same(`<img src="${sign.url}" alt="Rive Neuve" height="44">`) },
          { layout: { align: 'left' } },
        ),
        content('foot-links', 'menuitems', { items: links }),
        content('foot-maker', 'poweredby', {}),
      ],
      { themePreset: 'darkbloc', customCSS: footerStyle },
    ),
  ],
});

const maker = { labels: { velmar: same('velmar') } };

export const fairMenus = (sign: Picture): Record<string, Config> => ({
  mainmenu: menu(
    'menu',
    [home, sessions, speakers, exhibitors, messages, plan, venue, food, everyone],
    maker,
  ),
  mainheader: menu('header', [sessions, speakers, exhibitors, venue], {}, { align: 'left' }),
  mainfooter: menu('footer', [home, sessions, speakers, exhibitors, plan]),
  pagefooter: pagefooter([sessions, speakers, exhibitors, plan, venue, food, everyone], sign),
});

/** For a gathering without exhibitors and practical pages. */
export const councilMenus = (sign: Picture): Record<string, Config> => ({
  mainmenu: menu('menu', [home, sessions, speakers], maker),
  mainheader: menu('header', [sessions, speakers], {}, { align: 'left' }),
  mainfooter: menu('footer', [home, sessions, speakers]),
  pagefooter: pagefooter([sessions, speakers], sign),
});

const websiteHome = item(bag('Our gatherings', 'Nos rendez-vous'), 'house', { target: 'rootwebsitehome' });
const about = item(bag('About us', 'Qui sommes-nous'), 'users', { content: 'about' });

export const websiteMenus = (sign: Picture): Record<string, Config> => ({
  mainmenu: menu('menu', [websiteHome, about], maker),
  mainheader: menu('header', [websiteHome, about], {}, { align: 'left' }),
  pagefooter: pagefooter([websiteHome, about], sign),
});
