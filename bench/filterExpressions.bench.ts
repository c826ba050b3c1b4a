/*
 * Times one filter of three conditions over all sessions, written four ways: as a bloc's
 * expressions, with names under "entity", as a plain function and as a mingo query. The conditions
 * are prepared once, so the samples cover their evaluation.
 */
import { Query } from 'mingo';
import { bench, describe } from 'vitest';
import { SortAndFilterItems } from '#app/pages/items/SortAndFilterItems.ts';
import { largeEvent } from './largeEvent.ts';

const { sessions } = largeEvent;
/**
 * Just the date of a middle session. As text, "2030-05-02T09:00" is greater than "2030-05-02", so
 * sessions starting on that very day pass the test.
 */
const day = sessions[Math.floor(sessions.length / 2)]?.timeslots?.[0]?.startDate?.slice(0, 10) ?? '';

const filterexpr = [
  { name: 'timeslots[0].startDate', op: 'gte', val: day },
  { name: 'format', op: 'eq', val: 'workshop' },
  { name: 'speakers', op: 'isnotnull' },
];
const scoped = filterexpr.map((condition) => ({ ...condition, name: `entity.${condition.name}` }));
const i18n = { currentLanguageCode: 'en' };

const query = new Query({
  'timeslots.0.startDate': { $gte: day },
  format: 'workshop',
  speakers: { $ne: null },
});

describe(`filtering ${sessions.length} sessions`, () => {
  bench("a bloc's filter", () => {
    SortAndFilterItems(null, i18n, sessions, { filterexpr });
  });

  bench('a filter that names "entity", which copies each item', () => {
    SortAndFilterItems(null, i18n, sessions, { filterexpr: scoped });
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
