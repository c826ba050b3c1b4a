import { readdirSync } from 'node:fs';
import { basename } from 'node:path';
import { type Bloc, bloc, type Config, content } from './parts.ts';

/**
 * Each list and each personal page has a bloc type of its own, which comes with a feature module. The demo
 * takes it as soon as the app has that module; until then it shows the same content with built-in blocs.
 */
const moduleOf = {
  sessionslist: 'module.sessions',
  speakerslist: 'module.speakers',
  exhibitorslist: 'module.exhibitors',
  teasersessions: 'module.commonteasers',
  teaserspeakers: 'module.commonteasers',
  teaserexhibitors: 'module.commonteasers',
  eventagenda: 'module.eventagenda',
  myagenda: 'module.agenda',
  globalsearch: 'module.search',
  eventmessageslist: 'module.eventmessages',
  eventmessageswall: 'module.eventmessageswall',
  attendeeslist: 'module.networking',
  myspace: 'module.me',
  contacts: 'module.networking.old',
  discussionthread: 'module.networking.old',
  userprofile: 'module.networking.old',
  partnerworkspaceteaser: 'module.control.partnerworkspaceteaser',
};

export type NaturalBloc = keyof typeof moduleOf;

const modules = new Set(
  readdirSync(new URL('../../../modules', import.meta.url), { recursive: true, encoding: 'utf8' }).map(
    (file) => basename(file).replace(/\.tsx?$/, ''),
  ),
);

export const hasModule = (name: string): boolean => modules.has(name);

/** The page's own bloc, or what stands in for it. */
export const natural = (
  type: NaturalBloc,
  properties: Config,
  standIn: () => Bloc[],
  more: Config = {},
): Bloc[] =>
  hasModule(moduleOf[type]) ? [bloc(type, [content(`${type}-content`, type, properties, more)])] : standIn();
