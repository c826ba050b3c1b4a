/*
 * Composes the home page of an event from blocs that each take their records from the subject.
 * home chooses the blocs and their order, and the smaller functions cut, filter and title the
 * lists. Events with exhibitors get extra blocs for themes, registration, partners and practical
 * links. The link targets are names of pages and content pages defined elsewhere, so both sides
 * must be renamed together.
 */
import { bag, joined } from '../text.ts';
import { hero } from './hero.ts';
import { exhibitorList, sessionList, speakerList, themeList } from './lists.ts';
import { action, type Bloc, bloc, type Config, content, type Node } from './parts.ts';
import { datesOf, dayName, daysOf, page, type Subject, sessionsOfDay, titled } from './subject.ts';

/** The rooms where one session of each slot takes place. */
const mainRooms = new Set<string>(['La Nef', 'L’Agora', 'Quai d’accueil', 'La Salle haute']);

/** What is on that day, as long as the day lasts; the first day shows before the event, the last one after it. */
const today = (subject: Subject): Bloc => {
  // The whole list is needed at once, because each day ends where the next one starts.
  const days = daysOf(subject);
  // With three days A, B and C the lists run from null to B, from B to C, and from C to null, so
  // they neither overlap nor leave a gap. The room filter comes before the cut to eight; the other
  // way round, sessions in smaller rooms would use up places. Only the room of the first timeslot
  // counts, and each session must have one.
  return bloc(
    'today',
    days.map((date, index) =>
      sessionList(
        `today-${index + 1}`,
        sessionsOfDay(subject, date)
          .filter(({ timeslots }) => mainRooms.has(timeslots[0]!.room.name))
          .slice(0, 8),
        {
          ...titled(bag('Highlights of the day', 'Les temps forts du jour'), { preTitle: dayName(date) }),
          scheduled: { start: index ? date : null, end: days[index + 1] ?? null },
          actions: [action(bag('Whole programme', 'Tout le programme'), { target: 'allsessions' })],
          template: 'sessionofday',
        },
      ),
    ),
    { themePreset: 'lightgreybloc' },
  );
};

/**
 * The title says six while the list takes all themes of the subject, so the wording must follow
 * their number.
 */
const themes = (subject: Subject): Bloc =>
  bloc(
    'themes',
    [
      themeList(
        'themes-list',
        subject.themes,
        titled(bag('Six ways through the city', 'Six chemins dans la ville')),
      ),
    ],
    { themePreset: 'whitebloc' },
  );

/**
 * Shows the first twelve speakers in the subject's order, or fewer if there are fewer. Carousel
 * items are 16vw wide within limits: 176px on a window of 1100px, at least 150px and at most
 * 200px.
 */
const speakers = (subject: Subject): Bloc =>
  bloc(
    'speakers',
    [
      speakerList('speakers-list', subject.speakers.slice(0, 12), {
        ...titled(bag('They know the terrain', 'Elles et ils connaissent le terrain')),
        actions: [action(bag('All speakers', 'Tous les intervenants'), { target: 'allspeakers' })],
        customCSS: '##contentid .bloc-carousel-measure .carouselitem { width: clamp(150px, 16vw, 200px); }',
        display: { itemsDisplayMode: 'carousel' },
      }),
    ],
    { themePreset: 'lightgreybloc' },
  );

/**
 * Any level other than 'exhibitor' counts as a partner, so a newly added level appears here
 * without a change.
 */
const partners = (subject: Subject): Bloc =>
  bloc(
    'partners',
    [
      exhibitorList(
        'partners-list',
        subject.exhibitors.filter(({ level }) => level !== 'exhibitor'),
        {
          ...titled(bag('With the support of', 'Avec le soutien de')),
          actions: [action(bag('All exhibitors', 'Tous les exposants'), { target: 'allexhibitors' })],
          template: 'partnerlogo',
        },
      ),
    ],
    { themePreset: 'whitebloc' },
  );

/** For everyone who has no badge yet. */
const invitation = (): Bloc =>
  bloc(
    'join',
    [
      content('join-banner', 'teaserbanner', {
        icon: { className: 'velmar-ticket' },
        text: bag(
          'Three days, the boats and the long table: one pass.',
          'Trois jours, les bateaux et la grande tablée : un seul pass.',
        ),
        action: { title: bag('Join us', 'Venez'), link: { registration: 'visitor' } },
      }),
    ],
    { themePreset: 'primarycolorbloc', smallMargin: true, requireRegistration: false },
  );

/**
 * Each `page` value is a key of contentPages. The texts are fixed and do not come from the
 * subject, so they must be kept in line with those pages by hand.
 */
const practical = (): Bloc =>
  bloc(
    'practical',
    [
      content(
        'practical-links',
        'teasereventinfos',
        {
          itemsAlign: 'left',
          itemsLayout: { default: 'col1', S: 'col2' },
          links: [
            {
              label: bag('Getting here', 'Venir'),
              description: bag(
                'Boat, tram 1, bicycle, and the two lifts.',
                'Bateau, tram 1, vélo, et les deux ascenseurs.',
              ),
              icon: { className: 'velmar-map-pin' },
              page: 'venue',
            },
            {
              label: bag('Plan of the hall', 'Plan de la halle'),
              description: bag(
                'Five stages, thirty stands, one river.',
                'Cinq scènes, trente stands, un fleuve.',
              ),
              icon: { className: 'velmar-map' },
              page: 'plan',
            },
            {
              label: bag('Eating and drinking', 'Manger et boire'),
              description: bag(
                'From the first coffee at 8:30 to the long table.',
                'Du premier café à 8 h 30 à la grande tablée.',
              ),
              icon: { className: 'velmar-utensils' },
              page: 'food',
            },
            {
              label: bag('For everyone', 'Pour tout le monde'),
              description: bag(
                'Step-free paths, hearing loops, a quiet room, children.',
                'Accès de plain-pied, boucles magnétiques, salle calme, enfants.',
              ),
              icon: { className: 'velmar-accessibility' },
              page: 'everyone',
            },
          ],
        },
        titled(bag('Good to know', 'Bon à savoir')),
      ),
    ],
    { themePreset: 'lightgreybloc' },
  );

/**
 * Fills the banner in the same way as eventHero does, so a change to the date line belongs in
 * both. The home page passes no actions.
 */
export const welcome = (subject: Subject, actions?: Node[]): Bloc => {
  // The rename keeps the imported hero function reachable in this scope.
  const { calendar, firstDay, days, place, title, slogan, hero: picture } = subject;
  return hero(
    { when: joined([datesOf(calendar, firstDay, days), place], ', '), title, slogan },
    picture,
    actions,
  );
};

export const home = (subject: Subject): Config => {
  // A single exhibitor of any level is enough to make the event a fair.
  const isFair = subject.exhibitors.length > 0;
  // A fair gets seven blocs, and an event without exhibitors gets three: the banner, the sessions
  // of the day and the speakers. The spread of an empty array leaves no hole in the list. In the
  // full order, neighbouring blocs have different theme presets, which is worth keeping when one
  // is moved.
  return page(subject.title, [
    welcome(subject),
    today(subject),
    ...(isFair ? [themes(subject)] : []),
    speakers(subject),
    ...(isFair ? [invitation(), partners(subject), practical()] : []),
  ]);
};
