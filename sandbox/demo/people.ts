/** Everyone at the event: speakers, exhibitors' staff, attendees, organisers, and those who can sign in. */
import type { Account, Entity } from '../model.ts';
import type { Media, Picture } from './media.ts';
import { type Face, portrait, randomFace } from './pictures/portraits.ts';
import { guid, type Random, randomFor } from './random.ts';
import { employers, firstnames, jobs, lastnames, type SpeakerRow, speakersTable } from './speakersTable.ts';
import { type Bag, bag } from './text.ts';
import { themes } from './themes.ts';

export interface Person extends Entity {
  firstname: string;
  lastname: string;
  company: string;
  jobTitle: string;
  country: string;
  mail: string;
  /** Missing for half of the generated attendees. */
  photo: Picture | null;
  biography: Bag | null;
  kinds: string[];
  isRegistered: boolean;
  /**
   * True unless the identity says otherwise. Null stands for no answer, whether the guest is
   * undecided, not registered or, like the press, not admitted; false is an explicit no.
   */
  allowNetworking: boolean | null;
  badgeId: string;
  preferences: unknown;
  sessions: { id: string }[];
}

/**
 * What person() can't make up: the picked fields must be given, while the others may be given to
 * replace its defaults.
 */
type Named = Pick<Person, 'firstname' | 'lastname' | 'company' | 'jobTitle' | 'country' | 'kinds'> &
  Partial<Person>;
type Identity = Named & Pick<Person, 'photo'>;

/** Large events repeat their portraits after this many women and as many men. */
const PORTRAITS = 120;

/**
 * Generated people take these in turn, so the repeats are weights: of five people in a row, two
 * are public, two private and one civic.
 */
const sectors = ['public', 'private', 'civic', 'private', 'public'];

/**
 * The link between an account, its person and the ids exported below: they match because they pass
 * the same key here.
 */
export const personId = (key: string) => guid(`person:${key}`);

/** Turns a name into a slug for URLs and e-mail addresses. */
const asciiName = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[^A-Za-z]/g, '')
    .toLowerCase();

/**
 * Decomposing first lets asciiName() drop the accent and keep the letter: “Noé Castelmarre” gives
 * noe.castelmarre before the at sign. Spaces and hyphens vanish, as does a letter that has no
 * decomposition, such as “ø”.
 */
const mailOf = ({ firstname, lastname }: Pick<Person, 'firstname' | 'lastname'>) =>
  `${asciiName(firstname)}.${asciiName(lastname)}@rive-neuve.example`;

/** Networking preferences: seeks two themes and offers a third, in the format that the profile page edits. */
function preferencesOf(random: Random): unknown {
  const [first = themes[0]!, ...others] = random.some(themes, 3);
  const entry = ({ key }: { key: string }, search: string[], propose: string[]) => ({
    eventThemeId: guid(`eventtheme:${key}`),
    search,
    propose,
  });
  return {
    domains: null,
    themes: [
      entry(first, [], random.some(first.domains, 2)),
      ...others.map((theme) => entry(theme, random.some(theme.domains, 2), [])),
    ],
  };
}

/**
 * Fills in whatever the identity leaves out. The spread comes last so that it wins: Sacha's
 * isRegistered: false and preferences: null replace the defaults. An explicit undefined would
 * replace them too, so leave such a field out.
 */
function person(key: string, identity: Identity): Person {
  const id = personId(key);
  return {
    id,
    mail: mailOf(identity),
    biography: null,
    isRegistered: true,
    allowNetworking: true,
    badgeId: guid(`badge:${key}`),
    preferences: preferencesOf(randomFor(`preferences:${key}`)),
    sessions: [],
    ...identity,
  };
}

/**
 * The key settles both the path and the random source, so it has to go with one face. The drawing
 * is passed as a function, which leaves it to media when to run it. The name follows the spread to
 * replace one that media.add() may return.
 */
const photoOf = (key: string, face: Face, media: Media) => ({
  ...media.add(`people/${key}.svg`, () => portrait(face, randomFor(`portrait:${key}`))),
  name: 'portrait.svg',
});

/** The nth generated person: a name, a job and a portrait. */
function generatePerson(kind: string, index: number, media: Media): Person {
  const key = `${kind}-${index + 1}`;
  const random = randomFor(`person:${key}`);
  // Women have the even indexes and men the odd ones, so index >> 1 below counts within a gender:
  // 6 and 7 are both number 3.
  const gender = index % 2 ? 'masculine' : 'feminine';
  const language = random.chance(0.6) ? 'fr' : 'en';
  // Goes by pairs, so that as many women as men lack a photo: attendees 0 and 1 have one, 2 and 3
  // don't.
  const hasPhoto = kind !== 'attendee' || (index >> 1) % 2 === 0;
  // Leaves out the kind, so speakers and attendees draw on the same portraits. Index 240 is woman
  // number 120, which is portrait 0 again.
  const portraitKey = `${gender}-${(index >> 1) % PORTRAITS}`;
  // These draws share one random source, so changing their order or adding one in between changes
  // what the later ones yield.
  return person(key, {
    firstname: random.pick(firstnames[gender]),
    lastname: random.pick(lastnames),
    jobTitle: random.pick(jobs[language]),
    company: random.pick(employers),
    country: random.pick(language === 'fr' ? ['fr', 'fr', 'fr', 'be'] : ['nl', 'gb', 'dk', 'de']),
    photo: hasPhoto
      ? photoOf(portraitKey, randomFace(randomFor(portraitKey), gender === 'feminine'), media)
      : null,
    kinds: [kind],
    sector: sectors[index % sectors.length],
  });
}

/**
 * Key and looks follow from the kind and the index, so a larger count adds people without changing
 * the earlier ones. A negative count gives nobody, which speakers() relies on.
 */
export const generatePeople = (kind: string, count: number, media: Media, from = 0): Person[] =>
  Array.from({ length: Math.max(0, count) }, (_, index) => generatePerson(kind, from + index, media));

const closings = [
  bag(
    'Ask for the slides or, better, for the walk that goes with them.',
    'Demandez les diapositives ou, mieux, la promenade qui va avec.',
  ),
  bag(
    'Likes questions that begin with “why not”.',
    'Aime les questions qui commencent par « pourquoi pas ».',
  ),
  bag('Speaks at Rive Neuve for the first time.', 'Prend la parole à Rive Neuve pour la première fois.'),
  bag('To be found by the coffee after each session.', 'À retrouver près du café après chaque session.'),
];

/**
 * The key is the bare first name, so it must be unique among the rows and the guests, or two
 * people would share an id. The row's work continues a sentence that opens with the first name.
 */
function invited(row: SpeakerRow, index: number, media: Media): Person {
  const { firstname, lastname, company, jobTitle, country, work } = row;
  const key = asciiName(firstname);
  const closing = closings[index % closings.length]!;
  return person(key, {
    firstname,
    lastname,
    company,
    jobTitle,
    country,
    photo: photoOf(key, row.face, media),
    biography: {
      en: `${firstname} ${work.en}. ${closing.en}`,
      fr: `${firstname} ${work.fr}. ${closing.fr}`,
    },
    kinds: ['speaker'],
  });
}

/**
 * Rows of the table come first and generated people fill the rest. Those start at index 60, which
 * is portrait 30, and so keep clear of the faces that the first sixty of another kind get.
 */
export const speakers = (count: number, media: Media): Person[] => [
  ...speakersTable.slice(0, count).map((row, index) => invited(row, index, media)),
  ...generatePeople('speaker', count - speakersTable.length, media, 60),
];

/** The people of the login page; the speaker among them comes with the speakers. */
const guests: [key: string, role: string, identity: Named, face: Face][] = [
  [
    'camille',
    'Attendee',
    {
      firstname: 'Camille',
      lastname: 'Rouvelange',
      jobTitle: 'Urbaniste',
      company: 'Ville de Belle-Anse',
      country: 'fr',
      kinds: ['attendee'],
    },
    { cut: 'waves', skin: 1, hair: 'copper', glasses: 'round' },
  ],
  [
    'noe',
    'Exhibitor’s staff (Seconde Poutre)',
    {
      firstname: 'Noé',
      lastname: 'Castelmarre',
      jobTitle: 'Responsable de l’atelier',
      company: 'Seconde Poutre',
      country: 'fr',
      kinds: ['exhibitor'],
    },
    { cut: 'curls', skin: 3, hair: 'black', beard: 'stubble' },
  ],
  [
    'judith',
    'Organiser',
    {
      firstname: 'Judith',
      lastname: 'Lavergnolle',
      jobTitle: 'Directrice du programme',
      company: 'Rive Neuve',
      country: 'fr',
      kinds: ['organiser'],
    },
    { cut: 'pixie', skin: 0, hair: 'black', earrings: true },
  ],
  [
    'sacha',
    'Signed in, not registered',
    {
      firstname: 'Sacha',
      lastname: 'Delmotière',
      jobTitle: 'Paysagiste',
      company: 'Studio Lisière',
      country: 'be',
      kinds: [],
      isRegistered: false,
      allowNetworking: null,
      preferences: null,
    },
    { cut: 'quiff', skin: 2, hair: 'brown' },
  ],
  [
    'gwenaelle',
    'Attendee, undecided about networking',
    {
      firstname: 'Gwenaëlle',
      lastname: 'Kervadou',
      jobTitle: 'Géographe',
      company: 'Agence du Grand Port',
      country: 'fr',
      kinds: ['attendee'],
      allowNetworking: null,
      preferences: null,
    },
    { cut: 'curls', skin: 1, hair: 'brown', earrings: true },
  ],
  [
    'tristan',
    'Press, not admitted to networking',
    {
      firstname: 'Tristan',
      lastname: 'Vauquerre',
      jobTitle: 'Journaliste',
      company: 'La Gazette des quais',
      country: 'fr',
      kinds: ['press'],
      allowNetworking: null,
      preferences: null,
    },
    { cut: 'quiff', skin: 0, hair: 'black', glasses: 'round' },
  ],
  [
    'maelle',
    'Exhibitor’s staff, may only scan',
    {
      firstname: 'Maëlle',
      lastname: 'Dorvanne',
      jobTitle: 'Apprentie charpentière',
      company: 'Seconde Poutre',
      country: 'fr',
      kinds: ['exhibitor'],
      allowNetworking: false,
      preferences: null,
    },
    { cut: 'waves', skin: 2, hair: 'black', earrings: true },
  ],
];

const PASSWORD = 'demo';

/**
 * Needs no more than a name, so accounts exist without any pictures having been added. The key
 * must be the one that the person is made with.
 */
const account = (key: string, person: Pick<Person, 'firstname' | 'lastname'>, role: string): Account => ({
  personId: personId(key),
  login: mailOf(person),
  password: PASSWORD,
  name: `${person.firstname} ${person.lastname}`,
  role,
});

const [attendee, ...others] = guests.map(([key, role, identity]) => account(key, identity, role));

/**
 * The key 'ines' has to equal what invited() makes of the first row's first name, so that row must
 * stay first.
 */
export const accounts: Account[] = [attendee!, account('ines', speakersTable[0]!, 'Speaker'), ...others];

export const guestsOf = (media: Media): Person[] =>
  guests.map(([key, , identity, face]) => person(key, { ...identity, photo: photoOf(key, face, media) }));

export const camille = personId('camille');
export const ines = personId('ines');
export const noe = personId('noe');
export const judith = personId('judith');

/** Spreads the demo's messages over the attendees. */
export const messageAuthor = (attendees: Person[], index: number): string =>
  attendees[(index * 7 + 3) % attendees.length]?.id ?? camille;
