/** The pages that the routes of an event ask for. */
import type { Template } from '../../model.ts';
import type { Calendar } from '../calendar.ts';
import type { Exhibitor } from '../exhibitors.ts';
import { type Level, levels } from '../exhibitorsTable.ts';
import type { Picture } from '../media.ts';
import type { Person } from '../people.ts';
import type { EventTheme, Session } from '../programme.ts';
import { type Bag, bag, same } from '../text.ts';
import { timeFormat } from './items.ts';
import { belonging, exhibitorList, sessionList, speakerList, themeList } from './lists.ts';
import {
  action,
  type Bloc,
  background,
  bloc,
  type Config,
  content,
  field,
  group,
  header,
  image,
  type Node,
  node,
  shown,
} from './parts.ts';

/**
 * Everything the page functions below read about an event. days is a count, while calendar.at
 * takes a day that starts at zero: three days are at(0), at(1) and at(2). Sessions need at least
 * one timeslot, since sessionsOfDay reads the first one without a check.
 */
export interface Subject {
  title: Bag;
  slogan: Bag;
  place: Bag;
  days: number;
  calendar: Calendar;
  hero: Picture;
  sessions: Session[];
  speakers: Person[];
  exhibitors: Exhibitor[];
  themes: EventTheme[];
}

/**
 * The first letter is raised because French writes weekdays in lower case, and the name is used as
 * a heading or a pretitle: "mardi" becomes "Mardi".
 */
const dayName = (date: string): Bag => {
  const options = { weekday: 'long', day: 'numeric', month: 'long' } as const;
  const name = (language: string) => {
    const text = new Intl.DateTimeFormat(language, options).format(new Date(date));
    return text.charAt(0).toUpperCase() + text.slice(1);
  };
  return { en: name('en-GB'), fr: name('fr-FR') };
};

/**
 * A session belongs to the day on which its first timeslot starts; later timeslots don't count.
 * Days are compared as text, by the first ten characters of the calendar's date, so both sides
 * must write dates alike. The sort can work in place because filter has already made a new array,
 * and the subject's sessions keep their order.
 */
const sessionsOfDay = ({ sessions, calendar }: Subject, day: number) =>
  sessions
    .filter(({ timeslots }) => timeslots[0]!.startDate.startsWith(calendar.at(day).slice(0, 10)))
    .sort((a, b) => a.timeslots[0]!.startDate.localeCompare(b.timeslots[0]!.startDate));

/**
 * Gives day numbers from zero, as calendar.at expects: a count of 3 becomes 0, 1, 2. Ids and
 * labels add one.
 */
const days = (subject: Subject) => Array.from({ length: subject.days }, (_, day) => day);

/**
 * more is spread last, so it can add settings beside the blocs, as home does with narrowcontent.
 */
const page = (title: Bag, blocs: Bloc[], more: Config = {}): Config => ({
  metadata: { title },
  blocs,
  ...more,
});

/**
 * The classes are those of the nodes in hero, so rename them in both places. The title grows with
 * the window between two limits: 9vw is 90px in a window 1000px wide, while at 400px the minimum
 * of 44px holds. The picture is pulled up by 24px beneath the text, which stays on top because
 * .hero-text is positioned and the picture isn't.
 */
const heroStyle = `##contentid .bloc-content { padding: 0; }
##contentid .hero { position: relative; overflow: hidden; background: #2440d0; color: #fff; text-align: left; }
##contentid .hero-text { position: relative; box-sizing: border-box; max-width: 1240px; margin: 0 auto; padding: 56px 28px 0; }
##contentid .hero-date { margin: 0 0 10px; font-size: 17px; font-weight: 700; color: #f6c25b; }
##contentid .hero-title { margin: 0; font-size: clamp(44px, 9vw, 104px); line-height: .95; font-weight: 900; letter-spacing: -.02em; }
##contentid .hero-slogan { max-width: 21em; margin: 18px 0 0; font-size: clamp(19px, 2.2vw, 26px); line-height: 1.3; }
##contentid .hero-picture { display: block; width: 100%; height: clamp(250px, 36vw, 470px); margin-top: -24px; object-fit: cover; object-position: 42% 100%; }`;

/**
 * The texts are put into data, and the template picks them out by name, so the keys of data and
 * the names given to field and image must agree. Two properties are renamed on the way in because
 * days and hero are also functions of this module.
 */
const hero = ({ title, slogan, place, days: count, calendar, hero: picture }: Subject): Bloc => {
  // The last day is count - 1, as the calendar starts at zero. formatRange writes shared parts
  // such as the month once, and a one-day event comes out as a single date.
  const dates = (language: string) =>
    new Intl.DateTimeFormat(language, { day: 'numeric', month: 'long' }).formatRange(
      new Date(calendar.at(0)),
      new Date(calendar.at(count - 1)),
    );
  const when = { en: `${dates('en-GB')}, ${place.en}`, fr: `${dates('fr-FR')}, ${place.fr}` };
  return bloc(
    'hero',
    [
      content(
        'hero-town',
        'pictureteaser',
        {
          noHeader: true,
          data: { title, slogan, when, picture: picture.url },
          template: {
            template: group('div', 'hero', [
              group('div', 'hero-text', [
                node('p', 'hero-date', { fields: [field('when')] }),
                node('h1', 'hero-title', { fields: [field('title')] }),
                node('p', 'hero-slogan', { fields: [field('slogan')] }),
              ]),
              image('hero-picture', 'picture'),
            ]),
            customCSS: heroStyle,
          },
        },
        { fullsize: true },
      ),
    ],
    { themePreset: 'primarycolorbloc', fullsize: true },
  );
};

/** What is on that day, as long as the day lasts; the first day shows before the event, the last one after it. */
const highlights = (subject: Subject): Bloc =>
  bloc(
    'today',
    days(subject).map((day) => {
      // Workshops are removed before the list is cut to eight, so they never take a place. A day
      // with 12 sessions of which 5 are workshops shows 7. As the day is sorted by start, the cut
      // keeps the earliest.
      const remarkable = sessionsOfDay(subject, day).filter(({ format }) => format !== 'workshop');
      // In an event of one day, first and last are both true, and its list has neither a start nor
      // an end.
      const first = day === 0;
      const last = day === subject.days - 1;
      // Each list ends at the very moment the next one starts, so there is no gap and no overlap.
      // Three days give: until at(1), from at(1) to at(2), from at(2) on. at(day + 1) is asked for
      // only when another day follows.
      return sessionList(`today-${day + 1}`, remarkable.slice(0, 8), {
        ...header(bag('The day in eight sessions', 'La journée en huit sessions'), {
          preTitle: dayName(subject.calendar.at(day)),
        }),
        scheduled: {
          start: first ? null : subject.calendar.at(day),
          end: last ? null : subject.calendar.at(day + 1),
        },
        actions: [action(bag('Whole programme', 'Tout le programme'), { target: 'allsessions' })],
        layout: { align: 'left' },
      });
    }),
    { themePreset: 'lightgreybloc' },
  );

/**
 * The blocs below the hero alternate between light grey and white, so one added or removed in the
 * middle breaks the rhythm. The speakers are the first ten in the subject's own order, not by
 * name. An event without exhibitors has no partners bloc at all; otherwise the list leaves out the
 * plain exhibitors, who are found through the button below it.
 */
const home = (subject: Subject): Config =>
  page(
    subject.title,
    [
      hero(subject),
      highlights(subject),
      bloc(
        'themes',
        [
          themeList('themes-list', subject.themes, {
            ...header(bag('Six ways through the city', 'Six chemins dans la ville')),
            layout: { align: 'left' },
          }),
        ],
        { themePreset: 'whitebloc' },
      ),
      bloc(
        'speakers',
        [
          speakerList('speakers-list', subject.speakers.slice(0, 10), {
            ...header(bag('They know the terrain', 'Elles et ils connaissent le terrain')),
            actions: [action(bag('All speakers', 'Tous les intervenants'), { target: 'allspeakers' })],
            layout: { align: 'left' },
          }),
        ],
        { themePreset: 'lightgreybloc' },
      ),
      ...(subject.exhibitors.length
        ? [
            bloc(
              'partners',
              [
                exhibitorList(
                  'partners-list',
                  subject.exhibitors.filter(({ level }) => level !== 'exhibitor'),
                  {
                    ...header(bag('With the support of', 'Avec le soutien de')),
                    actions: [
                      action(bag('All exhibitors', 'Tous les exposants'), { target: 'allexhibitors' }),
                    ],
                    layout: { align: 'left' },
                  },
                ),
              ],
              { themePreset: 'whitebloc' },
            ),
          ]
        : []),
    ],
    { narrowcontent: false },
  );

/**
 * Unlike the highlights on the home page, this includes the workshops. Day 0 becomes the bloc
 * day-1 with the pretitle "Day 1", and a day without sessions keeps its bloc and heading.
 */
const allsessions = (subject: Subject): Config =>
  page(
    bag('Programme', 'Programme'),
    days(subject).map((day) =>
      bloc(`day-${day + 1}`, [
        sessionList(`day-${day + 1}-sessions`, sessionsOfDay(subject, day), {
          ...header(dayName(subject.calendar.at(day)), {
            preTitle: bag(`Day ${day + 1}`, `Jour ${day + 1}`),
          }),
          layout: { align: 'left' },
        }),
      ]),
    ),
  );

/**
 * Sorts a copy, because home takes its first ten speakers from the same array and would otherwise
 * change with the order in which pages are drawn. The French locale puts accented letters beside
 * their plain ones.
 */
const allspeakers = ({ speakers }: Subject): Config =>
  page(bag('Speakers', 'Intervenants'), [
    bloc('all-speakers', [
      speakerList(
        'all-speakers-list',
        [...speakers].sort((a, b) => a.lastname.localeCompare(b.lastname, 'fr')),
        { ...header(bag('Speakers', 'Intervenants')), layout: { align: 'left' } },
      ),
    ]),
  ]);

/**
 * Typed by Level, so that a level added to the table can't be left without a heading.
 */
const partnerGroups: Record<Level, Bag> = {
  major: bag('Major partners', 'Grands partenaires'),
  partner: bag('Partners', 'Partenaires'),
  exhibitor: bag('Exhibitors', 'Exposants'),
};

/**
 * Both the blocs and their order come from the keys of levels. A level that no exhibitor has still
 * gets a bloc.
 */
const allexhibitors = ({ exhibitors }: Subject): Config =>
  page(
    bag('Partners and exhibitors', 'Partenaires et exposants'),
    (Object.keys(levels) as Level[]).map((level) =>
      bloc(`exhibitors-${level}`, [
        exhibitorList(
          `exhibitors-${level}-list`,
          exhibitors.filter((exhibitor) => exhibitor.level === level),
          { ...header(partnerGroups[level]), layout: { align: 'left' } },
        ),
      ]),
    ),
  );

/**
 * Shared by all four detail pages, though each uses only some of the classes. The picture and the
 * face are CSS backgrounds and need dimensions of their own; the logo is an image and is fitted
 * with object-fit. The picture keeps its 21:9 shape until the height limit: 700px wide gives
 * 300px, while 1000px would give about 429px and is held at 320px.
 */
const detailStyle = `##contentid .bloc-header, ##contentid .bloc-content { text-align: left; }
##contentid .detail-picture { aspect-ratio: 21 / 9; max-height: 320px; width: 100%; margin-bottom: 24px; border-radius: 14px; background-size: cover; background-position: center bottom; }
##contentid .detail-face { width: 152px; height: 152px; margin-bottom: 20px; border-radius: 50%; background-size: cover; }
##contentid .detail-logo { max-width: 260px; height: 84px; margin-bottom: 20px; object-fit: contain; object-position: left; }
##contentid .detail-kicker { margin: 0 0 6px; font-size: 16px; font-weight: 700; color: ##accentbg; }
##contentid .detail-title { margin: 0; font-size: clamp(30px, 5vw, 50px); line-height: 1.08; font-weight: 900; text-wrap: balance; }
##contentid .detail-facts { margin: 16px 0 0; font-size: 17px; line-height: 1.5; }
##contentid .detail-text { max-width: 38em; margin: 24px 0 0; font-size: 19px; line-height: 1.55; }
##contentid .detail-links { display: flex; flex-wrap: wrap; gap: 20px; margin-top: 24px; font-size: 17px; font-weight: 700; }
##contentid .detail-links a { color: ##accentbg; }`;

/** The page of one record: what it is, in large letters, then what belongs to it. */
const detail = (kind: string, top: Node[], body: Node[], related: Bloc[], title: Config[]): Config => ({
  metadata: { dynamictitle: title },
  blocs: [
    bloc(
      `${kind}-detail`,
      [
        content(
          `${kind}-about`,
          'entitydetail',
          {
            footerTheme: 'primarycolorbloc',
            header: group('div', 'detail-top', top),
            template: group('div', 'detail-body', body),
          },
          { customCSS: detailStyle },
        ),
      ],
      { themePreset: 'whitebloc' },
    ),
    ...related,
  ],
});

/**
 * The frame shared by the related lists: a heading, aligned to the left.
 */
const left = (title: Bag) => ({ ...header(title), layout: { align: 'left' } });
/**
 * Wraps one list in a bloc of its own and sets no theme preset, in contrast to the white bloc of
 * the record above it.
 */
const related = (id: string, contents: Config & { id: string; type: string }) => bloc(id, [contents]);

/**
 * One template serves every session, so it holds names of fields instead of values, and the
 * related lists are given all speakers and exhibitors of the event. belonging is told the property
 * that ties those records to the session, here 'sessions', and gets the same records as the list
 * it wraps. The end shows only a time, as the day already stands with the start.
 */
const sessiondetail = ({ speakers, exhibitors }: Subject): Config =>
  detail(
    'session',
    [
      background('detail-picture', 'picture'),
      shown('p', 'detail-kicker', 'kicker'),
      node('h1', 'detail-title', { fields: [field('title')] }),
      node('p', 'detail-facts', {
        fields: [
          field('timeslots[0].startDate', { dateFormat: bag('dddd D MMMM, h:mm A', 'dddd D MMMM, HH:mm') }),
          { text: same('–') },
          field('timeslots[0].endDate', { dateFormat: timeFormat }),
          { text: same('·') },
          field('timeslots[0].room.name'),
        ],
      }),
    ],
    [shown('p', 'detail-text', 'description'), node('EntityActions', 'detail-actions')],
    [
      related(
        'session-speakers',
        belonging(
          speakerList('session-speakers-list', speakers, left(bag('With', 'Avec'))),
          speakers,
          'sessions',
        ),
      ),
      related(
        'session-exhibitors',
        belonging(
          exhibitorList(
            'session-exhibitors-list',
            exhibitors,
            left(bag('Meet them at their stand', 'À rencontrer sur leur stand')),
          ),
          exhibitors,
          'sessions',
        ),
      ),
    ],
    [field('title')],
  );

/**
 * The relation is named from the listed record's side: sessions are tied to a person by their
 * 'speakers'. The line break names both jobTitle and company in showIf, since it stands between
 * the two. First and last name are separate fields, in the heading as in the page's title.
 */
const persondetail = ({ sessions }: Subject): Config =>
  detail(
    'person',
    [
      background('detail-face', 'photo'),
      node('h1', 'detail-title', { fields: [field('firstname'), field('lastname')] }),
      group('p', 'detail-facts', [
        shown('span', '', 'jobTitle'),
        node('br', '', { showIf: ['jobTitle', 'company'] }),
        shown('span', '', 'company'),
      ]),
    ],
    [shown('p', 'detail-text', 'biography'), node('EntityActions', 'detail-actions')],
    [
      related(
        'person-sessions',
        belonging(
          sessionList('person-sessions-list', sessions, left(bag('Sessions', 'Sessions'))),
          sessions,
          'speakers',
        ),
      ),
    ],
    [field('firstname'), field('lastname')],
  );

/**
 * Stand, website and mail each name their own property in showIf, as an exhibitor may lack some of
 * them. The links get their href through a binding: the website is used as it is, while the mail
 * passes through the mailto converter first.
 */
const exhibitordetail = ({ sessions }: Subject): Config =>
  detail(
    'exhibitor',
    [
      image('detail-logo', 'logo.url'),
      node('h1', 'detail-title', { fields: [field('name')] }),
      node('p', 'detail-facts', { fields: [field('tagline')] }),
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
      node('EntityActions', 'detail-actions'),
    ],
    [
      related(
        'exhibitor-sessions',
        belonging(
          sessionList('exhibitor-sessions-list', sessions, left(bag('On stage', 'Sur scène'))),
          sessions,
          'exhibitors',
        ),
      ),
    ],
    [field('name')],
  );

/**
 * Sessions and exhibitors are both tied to a theme by their 'eventThemes', so the two lists differ
 * only in their records and headings. A theme has no EntityActions node, unlike the other three
 * kinds of record.
 */
const eventthemedetail = ({ sessions, exhibitors }: Subject): Config =>
  detail(
    'theme',
    [background('detail-picture', 'picture'), node('h1', 'detail-title', { fields: [field('title')] })],
    [shown('p', 'detail-text', 'description')],
    [
      related(
        'theme-sessions',
        belonging(
          sessionList('theme-sessions-list', sessions, left(bag('Sessions', 'Sessions'))),
          sessions,
          'eventThemes',
        ),
      ),
      related(
        'theme-exhibitors',
        belonging(
          exhibitorList('theme-exhibitors-list', exhibitors, left(bag('Exhibitors', 'Exposants'))),
          exhibitors,
          'eventThemes',
        ),
      ),
    ],
    [field('title')],
  );

/**
 * The title is used twice, as the page's metadata and as the heading over the text. The id names
 * the bloc, and its content adds -text to it.
 */
const notice = (id: string, title: Bag, html: Bag, actions: Config[]): Config =>
  page(title, [bloc(id, [content(`${id}-text`, 'htmlcontent', { html }, { ...header(title), actions })])]);

/**
 * Takes nothing but the title from the subject, so no session, speaker or exhibitor is written
 * into this page.
 */
const nouserlogged = ({ title }: Subject): Config =>
  notice(
    'restricted',
    title,
    bag(
      '<p>This event is for the people who are registered. Sign in to see its programme.</p>',
      '<p>Cet événement est réservé aux personnes inscrites. Connectez-vous pour voir son programme.</p>',
    ),
    [action(bag('Sign in', 'Se connecter'), { action: 'login' }, false)],
  );

/**
 * The keys are the tinyUrls of the pages, taken from the function names by shorthand. Renaming a
 * function therefore renames its page, and links such as { target: 'allsessions' } are strings
 * that won't follow.
 */
const pages: Record<string, (subject: Subject) => Config> = {
  home,
  allsessions,
  allspeakers,
  allexhibitors,
  sessiondetail,
  persondetail,
  exhibitordetail,
  eventthemedetail,
  nouserlogged,
};

/**
 * Draws every page at once, in the order of the table above, and leaves it to the caller's
 * function to make a Template of each. All of them receive the same subject object, so a page
 * function must not change it.
 */
export const eventPages = (
  subject: Subject,
  template: (tinyUrl: string, config: Config) => Template,
): Template[] => Object.entries(pages).map(([tinyUrl, draw]) => template(tinyUrl, draw(subject)));
