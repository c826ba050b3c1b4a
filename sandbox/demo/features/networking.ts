/** Attendees, contacts and notifications. */
import type { Entity } from '../../model.ts';
import { toIsoDate } from '../calendar.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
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
    pages: { allattendees: allattendees(), contacts, userprofile },
    detailNodes: { persondetail: [[10, ...actionsOf('module.networking')]] },
    configuration: {
      networking: { hasNetworking: true, allowedPersonKinds: [], dontRequireContactRequest: false },
      networkingDomains: {
        categories: themes.map(({ key, title, domains }) => ({ key, labels: title, domains })),
        domains: Object.entries(networkingDomains).map(([key, labels]) => ({ key, labels })),
      },
    },
  }),
  main: (event) => ({
    entities: {
      contactrequest: contactRequests(event),
      notification: notifications(event),
    },
  }),
};
