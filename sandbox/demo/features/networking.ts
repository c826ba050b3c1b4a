/** Attendees, contacts, discussions, meetings and notifications. */
import type { Entity } from '../../model.ts';
import { toIsoDate } from '../calendar.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField } from '../fields.ts';
import { camille, ines, judith, noe } from '../people.ts';
import { guid } from '../random.ts';
import { type Config, page, titled } from '../templates/parts.ts';
import { actionsOf, blocOrStandIn, singleBlocPage, textStandIn, toProgramme } from '../templates/standIns.ts';
import { bag } from '../text.ts';
import { networkingDomains, themes } from '../themes.ts';

const allattendees = (): Config =>
  page(
    bag('Attendees', 'Participants'),
    blocOrStandIn(
      'module.networking',
      'attendeeslist',
      { template: 'speakeritem', filters: { textsearch: ['firstname', 'lastname', 'company'] } },
      () =>
        textStandIn(
          'attendees',
          bag('Attendees', 'Participants'),
          bag(
            '<p>Six hundred people from forty towns.</p>',
            '<p>Six cents personnes venues de quarante villes.</p>',
          ),
          [toProgramme],
        ),
      titled(bag('Attendees', 'Participants')),
    ),
  );

const contacts = singleBlocPage(
  'module.networking.old',
  'contacts',
  bag('Contacts', 'Contacts'),
  bag('<p>The people you meet here.</p>', '<p>Les personnes que vous rencontrez ici.</p>'),
);

const discussionthread = singleBlocPage(
  'module.networking.old',
  'discussionthread',
  bag('Discussions', 'Discussions'),
  bag('<p>Your messages with your contacts.</p>', '<p>Vos messages avec vos contacts.</p>'),
);

const userprofile = singleBlocPage(
  'module.networking.old',
  'userprofile',
  bag('My profile', 'Mon profil'),
  bag('<p>What others see of you.</p>', '<p>Ce que les autres voient de vous.</p>'),
);

function contactRequests({ calendar, attendees }: DemoEvent): Entity[] {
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
  return requests.map(({ from, to, status, day, text }, index) => ({
    id: guid(`contact:${index}`),
    personId: from,
    targetPersonId: to,
    status,
    text,
    creationDate: toIsoDate(calendar.at(day, '17:10')),
    statusDate: status === 'Requested' ? null : toIsoDate(calendar.at(day, '18:25')),
  }));
}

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

function discussionRecords({ calendar }: DemoEvent): Record<string, Entity[]> {
  const threads = discussions.map(([people, lines], index) => ({
    id: guid(`thread:${index}`),
    participants: people.map((id) => ({ id })),
    creationDate: toIsoDate(calendar.at(lines[0]![1], lines[0]![2])),
  }));
  const messages = discussions.flatMap(([, lines], thread) =>
    lines.map(([author, day, time, text], index) => {
      const date = toIsoDate(calendar.at(day, time));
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

function meetings({ calendar, exhibitors }: DemoEvent): Entity[] {
  const stand = exhibitors.find(({ name }) => name === 'Seconde Poutre');
  // biome-ignore format: one meeting a line
  const planned = [
    { title: 'Un escalier de 17 marches', owner: noe, guest: camille, status: 'Accepted', day: 0, from: '13:15', to: '13:45', location: `Stand ${stand?.stand ?? ''}` },
    { title: 'Le coude de la rivière', owner: camille, guest: ines, status: 'Accepted', day: 0, from: '10:20', to: '10:40', location: 'Café du quai' },
    { title: 'Préparer la séance de clôture', owner: judith, guest: camille, status: 'Requested', day: 1, from: '13:00', to: '13:30', location: 'Le Belvédère' },
  ];
  return planned.map(({ title, owner, guest, status, day, from, to, location }) => {
    const slot = { startDate: calendar.at(day, from), endDate: calendar.at(day, to) };
    const host = owner === noe ? stand : undefined;
    return {
      id: guid(`meeting:${title}`),
      title,
      location,
      status,
      ...slot,
      timeslots: [{ key: guid(`meeting-slot:${title}`), ...slot, roomName: location }],
      meetingCreationDate: toIsoDate(calendar.at(-2, '11:00')),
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

function notifications({ calendar, attendees, sessions }: DemoEvent): Entity[] {
  // biome-ignore format: one notification a line
  const sent = [
    { to: camille, time: '16:30', message: 'Judith Lavergnolle vous propose un rendez-vous', kind: 'DiscussionThread', about: guid('thread:2') },
    { to: camille, time: '17:10', message: 'Nouvelle demande de contact', type: 'NewContactRequest', kind: 'Person', about: attendees[0]?.id },
    { to: camille, time: '19:00', message: 'Votre première session ouvre à 9 h 30 dans la Nef', kind: 'Session', about: sessions[0]?.id },
    { to: ines, time: '18:05', message: 'Camille Rouvelange a accepté votre rendez-vous', kind: 'DiscussionThread', about: guid('thread:0') },
    { to: noe, time: '17:10', message: 'Nouvelle demande de contact', type: 'NewContactRequest', kind: 'Person', about: attendees[0]?.id },
  ];
  return sent.map(({ to, time, message, type = 'none', kind, about }, index) => ({
    id: guid(`notification:${index}`),
    personId: to,
    message,
    messageDate: toIsoDate(calendar.at(-1, time)),
    dismissed: false,
    notificationType: type,
    relatedToKind: kind,
    relatedToId: about,
  }));
}

export const feature: DemoFeature = {
  both: () => ({
    pages: { allattendees: allattendees(), contacts, discussionthread, userprofile },
    detailNodes: { persondetail: [[10, ...actionsOf('module.networking')]] },
    configuration: {
      networking: { hasNetworking: true, allowedPersonKinds: [], dontRequireContactRequest: false },
      networkingDomains: {
        categories: themes.map(({ key, title, domains }) => ({ key, labels: title, domains })),
        domains: Object.entries(networkingDomains).map(([key, labels]) => ({ key, labels })),
      },
    },
    fields: {
      MeetingFeedback: [
        defineField('useful', 'selectlist', bag('Was it useful?', 'Était-ce utile ?'), {
          values: { yes: bag('Yes', 'Oui'), partly: bag('Partly', 'En partie'), no: bag('No', 'Non') },
        }),
        defineField('comment', 'multilinetext', bag('Comment', 'Commentaire')),
      ],
    },
  }),
  main: (event) => ({
    entities: {
      contactrequest: contactRequests(event),
      meeting: meetings(event),
      notification: notifications(event),
      ...discussionRecords(event),
    },
  }),
};
