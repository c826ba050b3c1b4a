/** Stand-ins show a page's content with built-in blocs until the app has the feature module of its real bloc. */

import { readdirSync } from 'node:fs';
import { basename } from 'node:path';
import { dayName, daysOf, sessionsOfDay } from '../eventDays.ts';
import type { Exhibitor } from '../exhibitors.ts';
import type { DemoEvent } from '../feature.ts';
import type { Person } from '../people.ts';
import type { Session } from '../programme.ts';
import { type Bag, bag } from '../text.ts';
import { exhibitorList, sessionList, speakerList } from './lists.ts';
import {
  action,
  type Bloc,
  bloc,
  type Config,
  type Content,
  content,
  type Node,
  node,
  page,
  titled,
} from './parts.ts';

const modules = new Set(
  readdirSync(new URL('../../../modules', import.meta.url), { recursive: true, encoding: 'utf8' }).map(
    (file) => basename(file).replace(/\.tsx?$/, ''),
  ),
);

export const hasModule = (name: string): boolean => modules.has(name);

/** A bloc of the given type if the app has `module`, otherwise the stand-in. */
export const blocOrStandIn = (
  module: string,
  type: string,
  properties: Config,
  standIn: () => Bloc[],
  more: Config = {},
): Bloc[] =>
  hasModule(module) ? [bloc(type, [content(`${type}-content`, type, properties, more)])] : standIn();

/** Stand-in for a bloc that is not built yet: a text and some actions. */
export const textStandIn = (id: string, title: Bag, html: Bag, actions: Config[]): Bloc[] => [
  bloc(id, [content(`${id}-text`, 'htmlcontent', { html }, { ...titled(title), actions })], {
    themePreset: 'whitebloc',
  }),
];

export const toProgramme = action(
  bag('See the programme', 'Voir le programme'),
  { target: 'allsessions' },
  false,
);

export const programmeByDay = (event: DemoEvent, display?: Config): Bloc[] =>
  daysOf(event).map((date, index) =>
    bloc(`day-${index + 1}`, [
      sessionList(`day-${index + 1}-sessions`, sessionsOfDay(event, date), {
        ...titled(dayName(date), { preTitle: bag(`Day ${index + 1}`, `Jour ${index + 1}`) }),
        template: 'sessionofday',
        display,
      }),
    ]),
  );

/** A page of one bloc without properties, with a text as its stand-in. */
export const singleBlocPage = (module: string, type: string, title: Bag, html: Bag): Config =>
  page(
    title,
    blocOrStandIn(module, type, {}, () => textStandIn(type, title, html, [toProgramme])),
  );

/** Records related to the page's record: a teaser bloc if the app has its module, otherwise a filtered list. */
const related = (
  id: string,
  title: Bag,
  type: string,
  template: string,
  list: (frame: Config) => Content,
): Bloc[] =>
  blocOrStandIn(
    'module.commonteasers',
    type,
    { template, showAllSessions: true },
    () => [bloc(id, [list(titled(title))])],
    titled(title),
  );

export const relatedSessions = (id: string, sessions: Session[], owners: keyof Session, title: Bag) =>
  related(id, title, 'teasersessions', 'sessionitem', (frame) =>
    sessionList(`${id}-list`, sessions, { ...frame, owners }),
  );

export const relatedExhibitors = (id: string, exhibitors: Exhibitor[], owners: keyof Exhibitor, title: Bag) =>
  related(id, title, 'teaserexhibitors', 'exhibitoritem', (frame) =>
    exhibitorList(`${id}-list`, exhibitors, { ...frame, owners }),
  );

export const relatedSpeakers = (id: string, speakers: Person[], owners: keyof Person, title: Bag) =>
  related(id, title, 'teaserspeakers', 'speakeritem', (frame) =>
    speakerList(`${id}-list`, speakers, { ...frame, owners }),
  );

/** The action buttons of a record, if the app has the module that provides them. */
export const actionsOf = (module: string): Node[] =>
  hasModule(module) ? [node('EntityActions', 'detail-actions')] : [];
