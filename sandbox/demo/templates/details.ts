/** The pages of one record. */
import type { Exhibitor } from '../exhibitors.ts';
import type { Person } from '../people.ts';
import type { Session } from '../programme.ts';
import { type Bag, bag, same } from '../text.ts';
import { timeFormat } from './items.ts';
import { exhibitorList, sessionList, speakerList } from './lists.ts';
import { hasModule, type NaturalBloc, natural } from './modules.ts';
import {
  type Bloc,
  background,
  bloc,
  type Config,
  type Content,
  content,
  field,
  group,
  image,
  type Node,
  node,
  shown,
} from './parts.ts';
import { type Subject, titled } from './subject.ts';

const detailStyle = `##contentid .bloc-header, ##contentid .bloc-content { text-align: left; }
##contentid .detail-picture { aspect-ratio: 5 / 3; margin-bottom: 24px; border-radius: 14px; background-color: #ece8de; background-size: cover; }
@media (min-width: 900px) { ##contentid .illustrated { display: grid; grid-template-columns: minmax(0, 3fr) minmax(0, 2fr); grid-auto-rows: min-content; column-gap: 56px; } ##contentid .illustrated > * { grid-column: 1; } ##contentid .illustrated > .detail-picture { grid-column: 2; grid-row: 1 / span 9; align-self: start; margin: 0; } }
##contentid .detail-face { width: 152px; height: 152px; margin-bottom: 20px; border-radius: 50%; background-color: #ece8de; background-size: cover; }
##contentid .detail-logo { max-width: 260px; height: 84px; margin-bottom: 20px; object-fit: contain; object-position: left; }
##contentid .detail-kicker { margin: 0 0 6px; font-size: 1rem; font-weight: 700; color: ##accentbg; }
##contentid .detail-title { margin: 0; font-size: clamp(1.875rem, 5vw, 3.125rem); line-height: 1.08; font-weight: 900; text-wrap: balance; }
##contentid .detail-facts { margin: 14px 0 0; font-size: 1.1875rem; line-height: 1.45; text-wrap: balance; }
##contentid .detail-facts::first-letter { text-transform: uppercase; }
##contentid .detail-place { margin: 2px 0 0; font-size: 1.0625rem; line-height: 1.45; opacity: .78; }
##contentid .detail-text { max-width: 38em; margin: 24px 0 0; font-size: 1.1875rem; line-height: 1.55; text-wrap: pretty; }
##contentid .detail-links { display: flex; flex-wrap: wrap; gap: 0 20px; margin-top: 14px; font-size: 1.0625rem; font-weight: 700; }
##contentid .detail-links > * { padding: 10px 0; }
##contentid .detail-links a { color: ##accentbg; }`;

/** The page of one record: what it is, in large letters, then what belongs to it. */
const detail = (kind: string, title: string[], top: Node[], body: Node[], below: Bloc[]): Config => ({
  metadata: { dynamictitle: title.map((name) => field(name)) },
  blocs: [
    bloc(
      `${kind}-detail`,
      [
        content(
          `${kind}-about`,
          'entitydetail',
          {
            footerTheme: 'primarycolorbloc',
            header: group('div', top[0]?.className === 'detail-picture' ? 'illustrated' : '', top),
            template: group('div', '', body),
          },
          { customCSS: detailStyle },
        ),
      ],
      { themePreset: 'whitebloc' },
    ),
    ...below,
  ],
});

/** What belongs to the page's record: found by a teaser bloc once the app has its module, until then by a filter. */
const related = (
  id: string,
  title: Bag,
  type: NaturalBloc,
  template: string,
  list: (frame: Config) => Content,
): Bloc[] =>
  natural(type, { template, showAllSessions: true }, () => [bloc(id, [list(titled(title))])], titled(title));

const relatedSessions = (id: string, sessions: Session[], owners: keyof Session, title: Bag) =>
  related(id, title, 'teasersessions', 'sessionitem', (frame) =>
    sessionList(`${id}-list`, sessions, { ...frame, owners }),
  );

const relatedExhibitors = (id: string, exhibitors: Exhibitor[], owners: keyof Exhibitor, title: Bag) =>
  related(id, title, 'teaserexhibitors', 'exhibitoritem', (frame) =>
    exhibitorList(`${id}-list`, exhibitors, { ...frame, owners }),
  );

const relatedSpeakers = (id: string, speakers: Person[], owners: keyof Person, title: Bag) =>
  related(id, title, 'teaserspeakers', 'speakeritem', (frame) =>
    speakerList(`${id}-list`, speakers, { ...frame, owners }),
  );

/** The buttons of a record come with a feature module. */
const actionsOf = (module: string): Node[] =>
  hasModule(module) ? [node('EntityActions', 'detail-actions')] : [];

export const sessiondetail = ({ speakers, exhibitors }: Subject): Config =>
  detail(
    'session',
    ['title'],
    [
      background('detail-picture', 'picture'),
      shown('p', 'detail-kicker', 'kicker'),
      node('h1', 'detail-title', { fields: [field('title')] }),
      node('p', 'detail-facts', {
        fields: [
          field('timeslots[0].startDate', { dateFormat: `dddd D MMMM, ${timeFormat}` }),
          { text: same('–') },
          field('timeslots[0].endDate', { dateFormat: timeFormat }),
        ],
      }),
      shown('p', 'detail-place', 'timeslots[0].room.name'),
      shown('p', 'detail-text', 'description'),
    ],
    actionsOf('module.commonteasers'),
    [
      ...relatedSpeakers('session-speakers', speakers, 'sessions', bag('With', 'Avec')),
      ...relatedExhibitors(
        'session-exhibitors',
        exhibitors,
        'sessions',
        bag('Meet them at their stand', 'À rencontrer sur leur stand'),
      ),
    ],
  );

export const persondetail = ({ sessions }: Subject): Config =>
  detail(
    'person',
    ['firstname', 'lastname'],
    [
      background('detail-face', 'photo'),
      node('h1', 'detail-title', { fields: [field('firstname'), field('lastname')] }),
      shown('p', 'detail-facts', 'jobTitle'),
      shown('p', 'detail-place', 'company'),
    ],
    [shown('p', 'detail-text', 'biography'), ...actionsOf('module.networking')],
    relatedSessions('person-sessions', sessions, 'speakers', bag('Sessions', 'Sessions')),
  );

export const exhibitordetail = ({ sessions }: Subject): Config =>
  detail(
    'exhibitor',
    ['name'],
    [
      image('detail-logo', 'logo.url'),
      node('h1', 'detail-title', { fields: [field('name')] }),
      shown('p', 'detail-facts', 'tagline'),
    ],
    [
      shown('p', 'detail-text', 'description'),
      group('div', 'detail-links', [
        node('span', '', { showIf: ['stand'], fields: [{ text: same('Stand') }, field('stand')] }),
        node('a', '', {
          showIf: ['website'],
          target: 'blank',
          fields: [{ text: bag('Website', 'Site web') }],
          bindings: [{ fields: [{ name: 'website' }], target: 'href' }],
        }),
        node('a', '', {
          showIf: ['mail'],
          fields: [{ text: bag('Write to them', 'Leur écrire') }],
          bindings: [{ fields: [{ name: 'mail' }], converters: [{ type: 'mailto' }], target: 'href' }],
        }),
      ]),
      ...actionsOf('module.commonteasers'),
    ],
    relatedSessions('exhibitor-sessions', sessions, 'exhibitors', bag('On stage', 'Sur scène')),
  );

export const eventthemedetail = ({ sessions, exhibitors }: Subject): Config =>
  detail(
    'theme',
    ['title'],
    [
      background('detail-picture', 'picture'),
      node('h1', 'detail-title', { fields: [field('title')] }),
      shown('p', 'detail-text', 'description'),
    ],
    [],
    [
      ...relatedSessions('theme-sessions', sessions, 'eventThemes', bag('Sessions', 'Sessions')),
      ...relatedExhibitors('theme-exhibitors', exhibitors, 'eventThemes', bag('Exhibitors', 'Exposants')),
    ],
  );
