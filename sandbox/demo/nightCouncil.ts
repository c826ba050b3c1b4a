/** The second event: one evening and one morning among mayors, three weeks later, for registered people only. */
import type { DemoOptions, EventData } from '../model.ts';
import { assembleEvent } from './assembleEvent.ts';
import { createBranding, duskPurple } from './branding.ts';
import type { Calendar } from './calendar.ts';
import { eventDetail } from './eventDetail.ts';
import { exhibitors as makeExhibitors } from './exhibitors.ts';
import type { DemoEvent } from './feature.ts';
import type { Media } from './media.ts';
import { guestsOf, speakers as makeSpeakers, type Person, personId } from './people.ts';
import { themePicture } from './pictures/themePictures.ts';
import { evening, town } from './pictures/town.ts';
import { createSessions, eventThemes, type Planned, themePictures } from './programme.ts';
import { row, type SessionRow } from './sessionsTable.ts';
import { plainTemplates } from './templates/plain.ts';
import { bag, same } from './text.ts';

/**
 * Added to the day in each row of the table, so day 0 there is calendar day 21 and day 1 is 22.
 * Moving the event means changing only this number: the detail's start and end are computed from
 * it too.
 */
const FIRST_DAY = 21;
/**
 * The room of each session except visits, which start at the quay.
 */
const ROOM = 'La Salle haute';

// biome-ignore format: one column per language reads better than one argument per line
const sessions: [day: number, start: string, minutes: number, session: SessionRow][] = [
  [0, '18:00', 30, row('keynote', 'together', 'Leïla',
    ['What a city owes the night', 'A third of us work, travel or worry after ten. Leïla opens the council with the letters of those who do.'],
    ['Ce qu’une ville doit à la nuit', 'Un tiers d’entre nous travaille, se déplace ou s’inquiète après vingt-deux heures. Leïla ouvre le conseil avec leurs lettres.'])],
  [0, '18:45', 45, row('talk', 'streets', 'Mei-Lin',
    ['The last bus, the first train', 'Four hours without timetable, and what three cities put in their place.'],
    ['Le dernier bus, le premier train', 'Quatre heures sans horaires, et ce que trois villes ont mis à la place.'])],
  [0, '20:00', 90, row('plenary', 'together', 'Marguerite',
    ['Supper in the dark', 'The lights go down at nine. Bring an appetite and no telephone.'],
    ['Souper dans le noir', 'Les lumières baissent à neuf heures. Venez avec de l’appétit et sans téléphone.'])],
  [0, '22:00', 75, row('visit', 'water', 'Malo, Inès',
    ['The river at night', 'One boat, twenty blankets, and the sound of a weir that nobody hears by day.'],
    ['Le fleuve, la nuit', 'Un bateau, vingt couvertures et le bruit d’un seuil que personne n’entend le jour.'])],
  [1, '09:00', 45, row('talk', 'shade', 'Clémence',
    ['Sleeping at twenty-eight degrees', 'Bedrooms, courtyards and noise rules: what a council can change before next July.'],
    ['Dormir par vingt-huit degrés', 'Chambres, cours et règles de bruit : ce qu’un conseil peut changer avant juillet.'])],
  [1, '10:00', 60, row('panel', 'streets', 'Jonas, Mei-Lin, Soline',
    ['How much light is kind?', 'Between fear and stars, three honest answers and one vote.'],
    ['Combien de lumière suffit ?', 'Entre la peur et les étoiles, trois réponses honnêtes et un vote.'])],
  [1, '11:15', 45, row('plenary', 'together', 'Leïla, Soline',
    ['The charter, line by line', 'Eleven sentences to sign, or to cross out.'],
    ['La charte, ligne à ligne', 'Onze phrases à signer, ou à barrer.'])],
];

/**
 * Matches by first name, so the spelling in the table, accents included, has to be that of the
 * speaker list.
 */
const isInvited = (firstname: string) =>
  sessions.some(([, , , session]) => session.speakers.includes(firstname));

/**
 * Turns the table into plans for createSessions. The fifth row, for example, becomes key night-5
 * on day 21 + 1 = 22 at 09:00. Keys follow the position, so a row inserted in the middle renames
 * all later sessions; add rows at the end to keep them. Speakers come out in the order of the
 * speaker list, not in the order the row names them, and a name that is not in that list is left
 * out without an error.
 */
const planCouncil = (speakers: Person[]): Planned[] =>
  sessions.map(([day, start, minutes, session], index) => ({
    key: `night-${index + 1}`,
    row: session,
    day: FIRST_DAY + day,
    start,
    minutes,
    room: session.format === 'visit' ? 'Quai d’accueil' : ROOM,
    speakers: speakers.filter(({ firstname }) => session.speakers.includes(firstname)),
  }));

/**
 * The order of the steps matters: sessions need the speakers, exhibitors and pictures, and themes
 * are worked out from the finished sessions. The event then gathers them all, and assembleEvent
 * receives it together with the detail and the entities.
 */
export function council(options: DemoOptions, calendar: Calendar, media: Media): EventData {
  // Keeps only people named in the table, so a speaker without a session does not appear at this
  // event.
  const speakers = makeSpeakers(40, media).filter(({ firstname }) => isInvited(firstname));
  const pictures = themePictures(media, themePicture);
  const exhibitors = makeExhibitors(8, media);
  const councilSessions = createSessions(planCouncil(speakers), exhibitors, calendar, pictures);
  const themes = eventThemes(councilSessions, exhibitors, pictures);
  // The list of attendees is empty, so a feature that draws on it finds nobody here. The guests of
  // this event exist only as person records, in the entities below.
  const event: DemoEvent = {
    tinyUrl: 'night-council',
    title: bag('Night Council', 'Conseil de nuit'),
    slogan: bag(
      'One evening and one morning on what cities do after dark.',
      'Un soir et un matin sur ce que font les villes une fois la nuit tombée.',
    ),
    place: same('Nantes'),
    calendar,
    firstDay: FIRST_DAY,
    days: 2,
    hero: media.add('town-at-dusk.svg', () => town(evening)),
    sessions: councilSessions,
    speakers,
    exhibitors,
    themes,
    attendees: [],
    branding: createBranding(duskPurple, media),
    media,
  };
  // Holds ids and not names, because the guests are filtered by id below. They keep the order of
  // guestsOf, and the speakers are appended, so each speaker is present both as a speaker and as a
  // person.
  const invited = new Set(['camille', 'judith'].map(personId));
  // Title, slogan and hero are read from the event, so the detail cannot drift away from it. The
  // times frame the programme by hand: doors at 17:30 for a first session at 18:00, and an end at
  // 12:30 when the last session, 45 minutes from 11:15, is over at 12:00. Check them when the
  // first or last row changes.
  const data = assembleEvent('second', event, {
    detail: eventDetail(
      {
        tinyUrl: event.tinyUrl,
        title: event.title,
        description: event.slogan,
        city: 'Nantes',
        picture: event.hero,
        start: [FIRST_DAY, '17:30'],
        end: [FIRST_DAY + 1, '12:30'],
        isPrivate: true,
      },
      options.baseUrl,
      calendar,
    ),
    entities: {
      eventtheme: themes,
      speaker: speakers,
      session: councilSessions,
      exhibitor: exhibitors,
      person: [...guestsOf(media).filter(({ id }) => invited.has(id)), ...speakers],
    },
  });
  // Runs last because it takes the templates that assembleEvent has produced and puts its result
  // in their place; the rest of the data passes through unchanged.
  return { ...data, templates: plainTemplates(data.templates, event.branding) };
}
