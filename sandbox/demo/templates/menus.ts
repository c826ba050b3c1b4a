import { type Bag, bag } from '../text.ts';
import { type Config, content } from './parts.ts';

const item = (label: Bag, icon: string, link: Config, more: Config = {}): Config => ({
  label,
  icon: { className: `velmar-${icon}` },
  link,
  ...more,
});

const menu = (id: string, items: Config[], more: Config = {}, properties: Config = {}): Config => ({
  blocs: [{ id, content: [content(`${id}-links`, 'menuitems', { items, ...properties })] }],
  ...more,
});

const sessions = item(bag('Programme', 'Programme'), 'calendar', { target: 'allsessions' });
const speakers = item(bag('Speakers', 'Intervenants'), 'mic', { target: 'allspeakers' });
const exhibitors = item(bag('Exhibitors', 'Exposants'), 'store', { target: 'allexhibitors' });
const home = item(bag('Home', 'Accueil'), 'house', { target: 'home' });
const venue = item(bag('Venue', 'Lieu'), 'map-pin', { content: 'venue' });

export const menus: Record<string, Config> = {
  mainmenu: menu('menu', [home, sessions, speakers, exhibitors, venue], {
    labels: { velmar: bag('Rive Neuve', 'Rive Neuve') },
  }),
  mainheader: menu('header', [sessions, speakers, exhibitors, venue], {}, { align: 'left' }),
  mainfooter: menu('footer', [home, sessions, speakers, exhibitors, venue]),
};
