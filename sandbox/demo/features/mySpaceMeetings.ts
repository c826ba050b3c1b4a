/** Meeting requests that wait for Camille's answer in her space, beside those of her discussions. */
import type { Entity } from '../../model.ts';
import { later, toIsoDate } from '../calendar.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { camille, ines, noe } from '../people.ts';
import { guid } from '../random.ts';

/**
 * Creates three meeting requests that stay in the status Requested and have Camille as their
 * second person. The request helper builds the common record, and proposal adds a place with
 * several time slots for the two informal meetings. The third request comes from an exhibitor and
 * carries a stand and a description instead of slots. Ids are derived from titles, so each title
 * must be unique among the meetings.
 */
function requests({ calendar, firstDay, attendees, exhibitors }: DemoEvent): Entity[] {
  // The order [owner, camille] matters: index 0 is the owner, and only that person can get an
  // exhibitor account, and only when more holds an exhibitorId. Since more is spread last, it can
  // replace any default above it.
  const request = (title: string, owner: string | undefined, more: Partial<Entity>): Entity => ({
    id: guid(`meeting:${title}`),
    title,
    status: 'Requested',
    meetingCreationDate: toIsoDate(calendar.at(-1, '16:40')),
    meetingPersons: [owner, camille].map((personId, index) => ({
      id: guid(`meeting-person:${title}:${index}`),
      personId,
      status: 'Requested',
      isOwner: index === 0,
      exhibitorAccountId: more.exhibitorId && index === 0 ? guid('account:noe:Seconde Poutre') : null,
    })),
    ...more,
  });
  // The day counts from firstDay, and each slot ends at later(time, 20), so 10:00 runs to 10:20.
  // Slot keys combine place and time without the day, so one place should not repeat a time on
  // another day.
  const proposal = (location: string, day: number, times: string[]) => {
    const timeslots = times.map((time) => ({
      key: guid(`meeting-slot:${location}:${time}`),
      startDate: calendar.at(firstDay + day, time),
      endDate: calendar.at(firstDay + day, later(time, 20)),
    }));
    const payload = { meetingKind: 'Free', location, capacity: 2, timeslots };
    return { meetingKind: 'Free', location, request: { type: 'meetingrequest', payload } };
  };
  // Without this stand the third request has no exhibitorId, and its owner's account becomes null.
  const stand = exhibitors.find(({ name }) => name === 'Seconde Poutre');
  return [
    request(
      'Des arbres pour la rue des Tanneurs',
      attendees.slice(8).find(({ firstname }) => firstname !== 'Camille')?.id,
      proposal('Café du quai', 2, ['10:00', '11:30', '15:00']),
    ),
    request('Relire la carte des crues', ines, proposal('La terrasse', 1, ['18:00'])),
    request('Une charpente pour votre préau', noe, {
      meetingKind: 'BusinessMeeting',
      exhibitorId: stand?.id,
      description:
        'Nous démontons en mars la halle d’une ancienne tuilerie : douze fermes en chêne, de quoi couvrir deux préaux. Venez voir les plans.',
    }),
  ];
}

export const feature: DemoFeature = {
  main: (event) => ({ entities: { meeting: requests(event) } }),
};
