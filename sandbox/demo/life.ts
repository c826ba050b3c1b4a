/** What people have already done when the demo opens: agendas, contacts, discussions, meetings, questions. */
import type { Entity } from '../model.ts';
import type { Calendar } from './calendar.ts';
import type { Exhibitor } from './exhibitors.ts';
import { type Person, personId } from './people.ts';
import type { Session } from './programme.ts';
import { guid, randomFor } from './random.ts';

/**
 * The order of the lists matters: contacts, notifications, leads and questions pick attendees and
 * sessions by position.
 */
export interface Cast {
  calendar: Calendar;
  attendees: Person[];
  sessions: Session[];
  exhibitors: Exhibitor[];
}

const camille = personId('camille');
const ines = personId('ines');
const noe = personId('noe');
const judith = personId('judith');

/** Servers date discussions and requests with an offset, unlike the programme. */
const instant = (local: string) => new Date(local).toISOString();

/**
 * Compares the first timeslot of each session, so both need at least one.
 */
const overlaps = (a: Session, b: Session) => {
  const [first, second] = [a.timeslots[0]!, b.timeslots[0]!];
  // The dates are strings of one format, which sort as the times do. Strict comparison lets
  // sessions touch: 10:00–10:30 and 10:30–11:00 do not overlap.
  return first.startDate < second.endDate && second.startDate < first.endDate;
};

/** A day never holds two sessions at once, and leaves some hours free. */
function agendaOf(owner: string, sessions: Session[]): Entity[] {
  // Seeding with the owner gives each person a different agenda that stays the same from one run
  // to the next.
  const random = randomFor(`agenda:${owner}`);
  const chosen: Session[] = [];
  for (const session of sessions) {
    // Sessions for all attendees are left out before a random number is drawn, so they do not
    // affect the draws for the others.
    if (session.isForAllAttendees || !random.chance(0.3)) continue;
    if (!chosen.some((other) => overlaps(other, session))) chosen.push(session);
    // The limit of twelve covers the whole event, not a day, and sessions early in the list get
    // the first chance.
    if (chosen.length === 12) break;
  }
  return chosen.map((session) => ({
    id: guid(`agenda:${owner}:${session.id}`),
    sessionId: session.id,
    personId: owner,
    status: 'Active',
    participationDate: null,
  }));
}

/**
 * Accepted requests are dated before the discussion of the same two people: Camille writes to Inès
 * on day -6, and their thread begins on day -5. Keep that order when changing either.
 */
function contacts({ calendar, attendees }: Cast): Entity[] {
  // Needs at least four attendees; with fewer, some requests would have an undefined sender or
  // receiver.
  const [first, second, third, fourth] = attendees.map(({ id }) => id);
  // biome-ignore format: one request a line
  const requests = [
    { from: camille, to: ines, status: 'Accepted', day: -6, text: 'Votre rivière passe sous ma rue, je crois. On en parle ?' },
    { from: judith, to: camille, status: 'Accepted', day: -5, text: 'Contente de vous revoir cette année !' },
    { from: noe, to: camille, status: 'Accepted', day: -3, text: 'Vous cherchiez des escaliers de seconde main.' },
    { from: first, to: camille, status: 'Requested', day: -1, text: 'Je travaille sur une cour d’école à Saint-Aubrac, votre retour m’aiderait beaucoup.' },
    { from: second, to: camille, status: 'Requested', day: -1, text: 'We met on the boat last year. Coffee after the keynote?' },
    { from: camille, to: third, status: 'Requested', day: -1, text: 'Bonjour ! Votre carte des bancs m’intéresse.' },
    { from: fourth, to: ines, status: 'Requested', day: -2, text: 'Could you spare ten minutes about culverts?' },
    { from: first, to: noe, status: 'Requested', day: -1, text: 'Avez-vous des portes de 2,20 m ?' },
  ];
  // An accepted request was answered the same day, 75 minutes after it was sent; an open one has
  // no status date. Ids come from the position, so a row added in the middle shifts the ids after
  // it.
  return requests.map(({ from, to, status, day, text }, index) => ({
    id: guid(`contact:${index}`),
    personId: from,
    targetPersonId: to,
    status,
    text,
    creationDate: instant(calendar.at(day, '17:10')),
    statusDate: status === 'Requested' ? null : instant(calendar.at(day, '18:25')),
  }));
}

/**
 * The position in this list makes the thread's id, and notifications refer to `thread:0` and
 * `thread:2`, so new discussions belong at the end. Lines go from oldest to newest, and each
 * discussion needs at least one.
 */
const discussions: [
  people: [string, string],
  lines: [author: string, day: number, time: string, text: string][],
][] = [
  [
    [camille, ines],
    [
      [
        camille,
        -5,
        '09:12',
        'Bonjour Inès ! J’ai retrouvé un plan de 1911 : votre rivière fait un coude sous notre école.',
      ],
      [ines, -5, '09:40', 'Je le savais ! Vous pouvez l’apporter ? J’aurai le calque de 1952.'],
      [camille, -5, '09:43', 'Il est déjà dans mon sac.'],
      [
        ines,
        -1,
        '18:05',
        'Je passe en premier demain matin dans la Nef. On se retrouve juste après, côté fleuve ?',
      ],
    ],
  ],
  [
    [camille, noe],
    [
      [
        noe,
        -2,
        '14:20',
        'Nous avons reçu un escalier en chêne, 17 marches. Il vient d’une école, il retournerait volontiers dans une école.',
      ],
      [camille, -2, '15:02', 'Parfait. Je passe au stand avec les cotes.'],
    ],
  ],
  [
    [camille, judith],
    [
      [
        judith,
        -1,
        '16:30',
        'Il reste deux places pour la balade des arbres cet après-midi, si cela vous tente.',
      ],
    ],
  ],
];

function talks({ calendar }: Cast): Record<string, Entity[]> {
  // A thread is as old as its first line.
  const threads = discussions.map(([people, lines], index) => ({
    id: guid(`thread:${index}`),
    participants: people.map((id) => ({ id })),
    creationDate: instant(calendar.at(lines[0]![1], lines[0]![2])),
  }));
  // Ids combine both positions: `message:0:3` is the fourth line of the first discussion. The
  // threads were built from the same list, so the same index finds the right one.
  const messages = discussions.flatMap(([, lines], thread) =>
    lines.map(([author, day, time, text], index) => {
      const date = instant(calendar.at(day, time));
      return {
        id: guid(`message:${thread}:${index}`),
        discussionThreadId: threads[thread]!.id,
        personId: author,
        text,
        messageDate: date,
        userMessageDate: date,
        extendedFields: null,
      };
    }),
  );
  return { discussionthread: threads, discussionmessage: messages };
}

function meetings({ calendar, exhibitors }: Cast): Entity[] {
  // Undefined when the fair is too small to include this exhibitor. The meetings are still made
  // then, but without an exhibitor.
  const stand = exhibitors.find(({ name }) => name === 'Seconde Poutre');
  // biome-ignore format: one meeting a line
  const planned = [
    { title: 'Un escalier de 17 marches', owner: noe, guest: camille, status: 'Accepted', day: 0, from: '13:15', to: '13:45', location: `Stand ${stand?.stand ?? ''}` },
    { title: 'Le coude de la rivière', owner: camille, guest: ines, status: 'Accepted', day: 0, from: '10:20', to: '10:40', location: 'Café du quai' },
    { title: 'Préparer la séance de clôture', owner: judith, guest: camille, status: 'Requested', day: 1, from: '13:00', to: '13:30', location: 'Le Belvédère' },
  ];
  return planned.map(({ title, owner, guest, status, day, from, to, location }) => {
    // Spread into both the meeting and its one timeslot, so that the two cannot disagree. These
    // are local times without an offset, unlike the creation date.
    const slot = { startDate: calendar.at(day, from), endDate: calendar.at(day, to) };
    // Noe meets people on behalf of the stand. Meetings of other owners get neither `exhibitorId`
    // nor `meetingKind`.
    const host = owner === noe ? stand : undefined;
    // The owner has accepted from the start, and the guest carries the meeting's own status: for
    // the closing session Judith is 'Accepted' and Camille 'Requested'. Ids are made from the
    // title, so no two meetings may share one. The account id must be that of an existing
    // exhibitor account.
    return {
      id: guid(`meeting:${title}`),
      title,
      location,
      status,
      ...slot,
      timeslots: [{ key: guid(`meeting-slot:${title}`), ...slot, roomName: location }],
      meetingCreationDate: instant(calendar.at(-2, '11:00')),
      ...(host && { exhibitorId: host.id, meetingKind: 'BusinessMeeting' }),
      meetingPersons: [
        {
          id: guid(`meeting-owner:${title}`),
          personId: owner,
          status: 'Accepted',
          isOwner: true,
          exhibitorAccountId: host ? guid(`account:noe:${host.name}`) : null,
        },
        {
          id: guid(`meeting-guest:${title}`),
          personId: guest,
          status,
          isOwner: false,
          exhibitorAccountId: null,
        },
      ],
    };
  });
}

/**
 * Times echo the events they announce: Judith's message in `thread:2` and the first attendee's
 * contact requests carry the same 16:30 and 17:10 in the lists above. Change them together.
 */
function notifications({ calendar, attendees, sessions }: Cast): Entity[] {
  // biome-ignore format: one notification a line
  const sent = [
    { to: camille, time: '16:30', message: 'Judith Lavergnolle vous propose un rendez-vous', kind: 'DiscussionThread', about: guid('thread:2') },
    { to: camille, time: '17:10', message: 'Nouvelle demande de contact', type: 'NewContactRequest', kind: 'Person', about: attendees[0]?.id },
    { to: camille, time: '19:00', message: 'Votre première session ouvre à 9 h 30 dans la Nef', kind: 'Session', about: sessions[0]?.id },
    { to: ines, time: '18:05', message: 'Camille Rouvelange a accepté votre rendez-vous', kind: 'DiscussionThread', about: guid('thread:0') },
    { to: noe, time: '17:10', message: 'Nouvelle demande de contact', type: 'NewContactRequest', kind: 'Person', about: attendees[0]?.id },
  ];
  // Rows without a `type` get 'none'. All notifications date from the day before the event opens.
  return sent.map(({ to, time, message, type = 'none', kind, about }, index) => ({
    id: guid(`notification:${index}`),
    personId: to,
    message,
    messageDate: instant(calendar.at(-1, time)),
    dismissed: false,
    notificationType: type,
    relatedToKind: kind,
    relatedToId: about,
  }));
}

/** What attendees write on the event's wall, each in their own language. */
const wall: [text: string, day: number, time: string, likes: number][] = [
  ['Badge retiré, café trouvé, fleuve admiré. On peut commencer.', -1, '18:40', 41],
  ['Anyone else taking the 8:10 boat tomorrow? I have a spare croissant.', -1, '18:22', 63],
  [
    'Le mur en terre crue a déjà un admirateur : mon fils de quatre ans refuse de le quitter.',
    -1,
    '17:55',
    58,
  ],
  ['Practical tip: the quietest table is behind stand C7, next to the bird boxes.', -1, '17:31', 27],
  [
    'Je cherche une personne qui a déjà retiré des feux rouges. Promis, je n’ai que trois questions.',
    -1,
    '16:48',
    19,
  ],
  ['The view from the Belvédère at sunset. That is all.', -1, '16:20', 88],
  ['Nous serons douze de Belle-Anse demain. Repérez les parapluies jaunes.', -2, '12:05', 34],
  ['Lost: one blue notebook full of kerb measurements. Great sentimental value.', -2, '09:44', 72],
];

/**
 * The first number is a position in the cast's sessions, not an id, and several questions may
 * share it.
 */
const questions: [session: number, text: string, likes: number][] = [
  [0, 'Que sont devenus les poissons pendant les travaux ?', 24],
  [0, 'How did you pay for the first hundred metres?', 31],
  [0, 'Et les caves du boulevard ?', 12],
  [1, 'Who cleans the steps after high tide?', 9],
  [2, 'Les élèves ont-ils gardé un morceau d’asphalte en souvenir ?', 17],
];

/**
 * Unlike discussions, wall posts and questions keep the calendar's local time, without conversion
 * by `instant`.
 */
function messages({ calendar, attendees, sessions }: Cast): Record<string, Entity[]> {
  // Steps of seven spread the posts over the attendees: with 40 of them, indexes 0, 1 and 6 give
  // positions 3, 10 and 5 (45 modulo 40). Without attendees the remainder is NaN, nothing is
  // found, and Camille is the author.
  const author = (index: number) => attendees[(index * 7 + 3) % attendees.length]?.id ?? camille;
  return {
    eventmessage: wall.map(([text, day, time, likes], index) => ({
      id: guid(`wall:${index}`),
      text,
      personId: author(index),
      messageDate: calendar.at(day, time),
      status: 'Published',
      likes,
      picture: null,
      source: null,
      sourceMetadata: null,
    })),
    sessionmessage: questions.flatMap(([session, text, likes], index) => {
      // A small programme may lack this session; its question is then dropped, and the ids of the
      // others stay the same because they use the position in the full list.
      const asked = sessions[session];
      return asked
        ? [
            {
              id: guid(`question:${index}`),
              sessionId: asked.id,
              personId: author(index + 4),
              text,
              likes,
              date: calendar.at(-1, '20:00'),
            },
          ]
        : [];
    }),
  };
}

/**
 * Draws from the first 30 exhibitors, so a larger fair does not widen the choice. The id holds
 * both owner and exhibitor, as two people may mark the same one.
 */
const marked = (owner: string, exhibitors: Exhibitor[]): Entity[] =>
  randomFor(`favourites:${owner}`)
    .some(exhibitors.slice(0, 30), 4)
    .map(({ id }) => ({
      id: guid(`favourite:${owner}:${id}`),
      personId: owner,
      exhibitorId: id,
      status: 'Active',
    }));

/** Badges that the staff of Seconde Poutre scanned while the stands were being set up. */
function leads({ calendar, attendees, exhibitors }: Cast): Entity[] {
  const stand = exhibitors.find(({ name }) => name === 'Seconde Poutre');
  // A lead belongs to a stand, so without the stand there are none.
  if (!stand) return [];
  // The number of notes decides how many leads there are.
  const notes = [
    'Cherche 40 portes coupe-feu',
    'Rappeler lundi pour la charpente',
    'Wants to visit the warehouse',
    'Projet de préau, 2 ans',
  ];
  // Starts at the sixth attendee, past the four who appear in the contact requests. The scans fall
  // at 15:20, 16:20, 17:20 and 18:20; the hour is a 1 followed by `5 + index`, which holds for at
  // most five notes. Fewer attendees simply give fewer leads.
  return attendees.slice(5, 5 + notes.length).map((person, index) => ({
    id: guid(`lead:${index}`),
    exhibitorId: stand.id,
    ownerId: noe,
    personId: person.id,
    badgeId: person.badgeId,
    scanDate: instant(calendar.at(-1, `1${5 + index}:20`)),
    interest: index % 2 ? 'project' : 'order',
    notes: notes[index],
  }));
}

/**
 * Each key is a kind of record. `talks` and `messages` bring two kinds each and are spread last,
 * so a kind they share with a key above would replace it.
 */
export const life = (cast: Cast): Record<string, Entity[]> => ({
  sessionperson: [camille, ines, noe, judith].flatMap((owner) => agendaOf(owner, cast.sessions)),
  'favorite-exhibitors': [camille, ines].flatMap((owner) => marked(owner, cast.exhibitors)),
  contactrequest: contacts(cast),
  meeting: meetings(cast),
  notification: notifications(cast),
  scan: leads(cast),
  ...talks(cast),
  ...messages(cast),
});
