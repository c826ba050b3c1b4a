/*
 * Compares the helpers for session items, and the ordering of a whole programme, with plain array
 * code on the same large repository.
 */
import { bench, describe } from 'vitest';
import type { CurrentUser } from '#app/types/state.ts';
import { getRegisteredSessionIds } from '#modules/content/shared/registrations.ts';
import { getComingSessions, getSessionSpeakers } from '#modules/content/shared/sessionHelpers.ts';
import { largeRepository } from './largeEvent.ts';

const data = largeRepository();
const sessions = data.sessions.data;
const onePage = sessions.slice(-60);
/**
 * The first 200 sessions are registered and the page shows the last 60, so among 5,000 none of the
 * page's items is registered and the scan below reads all 200 entries each time.
 */
const registrations = sessions.slice(0, 200).map(({ id }) => ({ sessionId: id, status: 'Active' }));
/**
 * Called in each run, so that nothing remembered for an earlier user object can shorten it.
 */
const newUser = () => ({ data: { registeredSessions: { data: registrations } } }) as unknown as CurrentUser;

describe(`the speakers and registrations of ${onePage.length} items, among ${sessions.length} sessions`, () => {
  bench('by index', () => {
    const user = newUser();
    for (const session of onePage) {
      getSessionSpeakers(session, data);
      getRegisteredSessionIds(user).has(session.id);
    }
  });

  bench('yardstick: by scanning the collections', () => {
    for (const session of onePage) {
      session.speakers?.map((stub) => data.speakers.data.find(({ id }) => id === stub.id));
      registrations.find(({ sessionId, status }) => sessionId === session.id && status === 'Active');
    }
  });
});

describe(`ordering ${sessions.length} sessions by date`, () => {
  bench('with the audience rule', () => {
    getComingSessions(
      { currentLanguageCode: 'en' },
      { currentUser: null, checked: true },
      sessions,
      true,
      undefined,
      undefined,
    );
  });

  bench('yardstick: a plain sort of dates', () => {
    // A session without a date counts as 1970 and sorts first.
    const start = (session: (typeof sessions)[number]) =>
      new Date(session.timeslots?.[0]?.startDate ?? 0).getTime();
    // Sorts a copy, so that the next run starts from the same order.
    sessions.toSorted((a, b) => start(a) - start(b));
  });
});
