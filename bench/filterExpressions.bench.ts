import { Query } from 'mingo';
import { bench, describe } from 'vitest';
import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import type { Session } from '#app/types/records.ts';
import { largeEvent } from './largeEvent.ts';

const { sessions } = largeEvent;
const day = sessions[Math.floor(sessions.length / 2)]?.timeslots?.[0]?.startDate.slice(0, 10) ?? '';

const isChosen = getPredicate<Session>([
  { name: 'timeslots[0].startDate', op: 'gte', val: day },
  { name: 'format', op: 'eq', val: 'workshop' },
  { name: 'speakers', op: 'isnotnull' },
]);

const query = new Query({
  'timeslots.0.startDate': { $gte: day },
  format: 'workshop',
  speakers: { $ne: null },
});

describe(`filtering ${sessions.length} sessions`, () => {
  bench('a compiled filter expression', () => {
    sessions.filter(isChosen);
  });

  bench('yardstick: the same test written as a function', () => {
    sessions.filter(({ timeslots, format, speakers }) => {
      const start = timeslots?.[0]?.startDate;
      return start != null && start >= day && format === 'workshop' && speakers != null;
    });
  });

  bench('yardstick: a public query library', () => {
    sessions.filter((session) => query.test(session));
  });
});
