/** Sessions that show each state of the agenda button. Most are on the last days, so that they are still to come. */
import type { Entity } from '../model.ts';
import type { DemoEvent } from './feature.ts';
import type { Session } from './programme.ts';
import { guid } from './random.ts';
import { bag } from './text.ts';

/** A hand-written session, by its day and its position in that day, both from 1. */
const sessionId = (day: number, position: number) => guid(`session:${day}-${position}`);

export const sessionCases = {
  /** Inès speaks, and its live session is running. */
  live: sessionId(1, 1),
  /** Camille has attended it once it is over, and then cannot leave it. */
  attended: sessionId(1, 2),
  withoutQuota: sessionId(3, 2),
  full: sessionId(2, 4),
  /** Shows one free seat, which the server refuses. */
  lastSeat: sessionId(2, 8),
  /** Three sessions with a quota: the first two overlap, and the third starts when they end. */
  workshop: sessionId(3, 16),
  sameTime: sessionId(3, 17),
  rightAfter: sessionId(3, 18),
  /** For the kind "vip" only, which Judith has. */
  dinner: guid('session:dinner'),
  unscheduled: guid('session:maps'),
};

const seats = (quota: number, registered: number) => ({
  quota,
  registered,
  placesAvailable: quota - registered,
});

function extraSessions({ calendar }: DemoEvent, model: Session): Entity[] {
  const blank = {
    ...model,
    speakers: [],
    exhibitors: [],
    byline: '',
    spoken: 'fr',
    isForAllAttendees: false,
  };
  const room = { id: guid('room:dinner'), name: 'La Péniche' };
  return [
    {
      ...blank,
      id: sessionCases.dinner,
      title: bag('The speakers’ dinner', 'Le dîner des intervenants'),
      kicker: bag('By invitation', 'Sur invitation'),
      description: bag(
        'One long table on a barge, and a menu grown within sight of the quay.',
        'Une longue table sur une péniche, et un menu cultivé à portée de vue du quai.',
      ),
      format: 'visit',
      forKinds: ['vip'],
      timeslots: [
        {
          id: guid('timeslot:dinner'),
          startDate: calendar.at(1, '20:00'),
          endDate: calendar.at(1, '22:30'),
          room,
        },
      ],
    },
    {
      ...blank,
      id: sessionCases.unscheduled,
      title: bag('Maps of lost rivers', 'Cartes des rivières perdues'),
      kicker: bag('Exhibition', 'Exposition'),
      openingHours: bag('At any time', 'À toute heure'),
      description: bag(
        'Forty maps of streams that now run under streets, hung along the entrance hall for all three days.',
        'Quarante cartes de cours d’eau passés sous les rues, accrochées dans le hall pendant les trois jours.',
      ),
      format: 'visit',
      timeslots: [],
    },
  ];
}

/** Changes to the hand-written sessions, and the records that they lack. None if the programme was cut short. */
export function sessionCaseRecords(event: DemoEvent): Record<string, Entity[]> {
  const [opening] = event.sessions;
  const following = event.sessions.find(({ id }) => id === sessionCases.rightAfter);
  if (!opening || !following) return {};
  const timeslots = [{ ...following.timeslots[0], startDate: event.calendar.at(2, '16:00') }];
  return {
    session: [
      { id: sessionCases.full, ...seats(10, 10) },
      { id: sessionCases.lastSeat, ...seats(5, 4), heldSeats: 1 },
      { id: sessionCases.workshop, ...seats(10, 3) },
      { id: sessionCases.sameTime, ...seats(10, 5) },
      { id: sessionCases.rightAfter, ...seats(10, 2), timeslots },
      ...extraSessions(event, opening),
    ],
  };
}
