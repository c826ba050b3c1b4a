/** Contact requests and notifications. */
import type { Entity } from '../../model.ts';
import { toIsoDate } from '../calendar.ts';
import type { DemoEvent } from '../feature.ts';
import { camille, ines, judith, noe, type Person } from '../people.ts';
import { guid } from '../random.ts';
import { type Bag, bag } from '../text.ts';

/** Camille has requests of every status in both directions. Requests of people who are not at the event are dropped. */
export function contactRequests(
  { calendar }: DemoEvent,
  attendees: Person[],
  absent: string[] = [],
): Entity[] {
  // People are picked by position: the first five attendees here, then the ninth and tenth below.
  // A different order of attendees therefore gives the same messages to other senders.
  const [first, second, third, fourth, fifth] = attendees.map(({ id }) => id);
  const [sixth, seventh] = attendees.slice(8).map(({ id }) => id);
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
    { from: fifth, to: camille, status: 'Declined', day: -4, text: 'Auriez-vous une heure pour découvrir notre logiciel ?' },
    { from: camille, to: sixth, status: 'Declined', day: -4, text: 'Serez-vous à la balade de mercredi ?' },
    { from: camille, to: seventh, status: 'Exclude', day: -2, text: null },
  ];
  // Ids are numbered before the filter runs, so dropping the requests of an absent person leaves
  // gaps and does not renumber the rest: without the third request, the fourth is still contact:3.
  // A request that is still open has no statusDate; one that was settled got it on the day it was
  // made, at 18:25.
  return requests
    .map(({ from, to, status, day, text }, index) => ({
      id: guid(`contact:${index}`),
      personId: from,
      targetPersonId: to,
      status,
      text,
      creationDate: toIsoDate(calendar.at(day, '17:10')),
      statusDate: status === 'Requested' ? null : toIsoDate(calendar.at(day, '18:25')),
    }))
    .filter(({ personId, targetPersonId }) => !absent.some((id) => id === personId || id === targetPersonId));
}

/**
 * The short form in which notifications are written down, before defaults and ids are filled in.
 */
interface Sent {
  to: string;
  /**
   * Relative to the event's calendar, like the days of the requests above; -1 when left out.
   */
  day?: number;
  time: string;
  message: Bag;
  /**
   * Becomes 'none' when left out.
   */
  type?: string;
  /**
   * Names the sort of record that about points to, so the two are given together or not at all.
   */
  kind?: string;
  /**
   * Accepts an explicit undefined because the ids come from lookups such as attendees[0]?.id,
   * which find nothing in an empty list.
   */
  about?: string | undefined;
}

const nameOf = ({ firstname, lastname }: Person) => `${firstname} ${lastname}`;

/** Judith runs the event and has not opened her notifications for days: more than the panel lists, of every kind. */
function backlog({ attendees, sessions }: DemoEvent): Sent[] {
  // Ten attendees with six notifications each make 60, fewer if the event has fewer attendees. The
  // person's index sets the day, from -10 for the first to -1 for the tenth, and the rank within
  // the six sets the hour, from 10:15 to 15:15.
  return attendees.slice(0, 10).flatMap((person, index) => {
    // Wraps around, so an event with fewer than ten sessions names some of them again.
    const session = sessions[index % sessions.length];
    // Spread into the two messages that concern this attendee; the last message is about somebody
    // else and sets its own kind and id.
    const aboutPerson = { kind: 'Person', about: person.id };
    // biome-ignore format: one notification a line
    return [
      { message: bag(`${nameOf(person)} has collected their badge`, `${nameOf(person)} vient de retirer son badge`), ...aboutPerson },
      { message: bag(`${nameOf(person)} declined your contact request`, `${nameOf(person)} a refusé votre demande de contact`), type: 'ContactRequestDeclined', ...aboutPerson },
      { message: bag(`The room is ready for “${session?.title.en}”`, `La salle est prête pour « ${session?.title.fr} »`), kind: 'Session', about: session?.id },
      { message: bag(`${560 + index * 4} people have registered`, `${560 + index * 4} personnes inscrites`) },
      { message: bag('New messages from Camille Rouvelange', 'Nouveaux messages de Camille Rouvelange'), kind: 'DiscussionThread', about: guid('thread:2') },
      { message: bag('Camille Rouvelange is now one of your contacts', 'Camille Rouvelange fait partie de vos contacts'), type: 'ContactRequestAccepted', kind: 'Person', about: camille },
    ].map((sent, rank) => ({ ...sent, to: judith, day: index - 10, time: `${10 + rank}:15` }));
  });
}

/**
 * The two notices of a new contact request have the day and time of the first attendee's requests
 * in contactRequests, 17:10 on day -1. They agree only while both functions get the same attendees
 * in the same order, so change them together.
 */
export function notifications(event: DemoEvent): Entity[] {
  const { calendar, attendees, sessions } = event;
  // biome-ignore format: one notification a line
  const sent: Sent[] = [
    { to: camille, time: '16:30', message: bag('Judith Lavergnolle proposes a meeting', 'Judith Lavergnolle vous propose un rendez-vous'), kind: 'DiscussionThread', about: guid('thread:2') },
    { to: camille, time: '17:10', message: bag('New contact request', 'Nouvelle demande de contact'), type: 'NewContactRequest', kind: 'Person', about: attendees[0]?.id },
    { to: camille, time: '19:00', message: bag('Your first session opens at 9:30 in La Nef', 'Votre première session ouvre à 9 h 30 dans la Nef'), kind: 'Session', about: sessions[0]?.id },
    { to: ines, time: '18:05', message: bag('Camille Rouvelange accepted your meeting', 'Camille Rouvelange a accepté votre rendez-vous'), kind: 'DiscussionThread', about: guid('thread:0') },
    { to: noe, time: '17:10', message: bag('New contact request', 'Nouvelle demande de contact'), type: 'NewContactRequest', kind: 'Person', about: attendees[0]?.id },
    ...backlog(event),
  ];
  // Ids follow the position in the whole list. The five single notifications take 0 to 4 and the
  // backlog starts at notification:5, so a line inserted above renumbers all that come after it.
  // The defaults for day and type fill in for undefined only; kind and about stay undefined for a
  // message that links to nothing, such as the number of people registered.
  return sent.map(({ to, day = -1, time, message, type = 'none', kind, about }, index) => ({
    id: guid(`notification:${index}`),
    personId: to,
    message,
    messageDate: toIsoDate(calendar.at(day, time)),
    dismissed: false,
    notificationType: type,
    relatedToKind: kind,
    relatedToId: about,
  }));
}
