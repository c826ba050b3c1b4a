/*
 * Times what the lists do after a change of search text or filter: the filter functions pick the
 * matching records, then computeItems turns them into the page to show. The yardsticks do a
 * similar job with a plain filter, sort and slice, or with Fuse.js. The records, the user and the
 * Fuse indexes are shared by all samples and prepared beforehand.
 */
import Fuse from 'fuse.js';
import { bench, describe } from 'vitest';
import { computeItems } from '#app/lists/computeItems.ts';
import type { EntityFilterSet } from '#app/lists/filters/filterTypes.ts';
import type { Session, Speaker } from '#app/types/records.ts';
import type { UserState } from '#app/types/state.ts';
import type { I18nState, LanguageBag } from '#app/types/texts.ts';
import { filterSessions } from '#modules/content/shared/sessionHelpers.ts';
import { filterSpeakers } from '#modules/content/shared/speakersData.ts';
import { largeRepository } from './largeEvent.ts';

/** A change of filter or search text, up to the computed page. */

const data = largeRepository();
const [sessions, speakers] = [data.sessions.data, data.speakers.data];
const i18n = { currentLanguageCode: 'en' } as I18nState;
const user = {} as UserState;
const pageSize = 60;

const fields = { entityName: 'Session', template: { fields: [{ key: 'format', type: 'selectlist' }] } };
const dayTabs = { groupBy: [{ name: 'timeslots', order: 'asc', display: { type: 'day' } }] };

/**
 * Runs both steps in the order in which the list needs them: computeItems works on the matches of
 * filterSessions. The state is new for each call, so every sample starts at the first page.
 */
function showSessions(filters: EntityFilterSet, showAsTabs = false) {
  const matches = filterSessions(user, i18n, data, filters, fields, { textsearch: ['title', 'description'] });
  const state = { entityname: 'Session', currentPage: 0, pageSize };
  computeItems(state, { ...dayTabs, groupByOptions: { showAsTabs } }, i18n, { data }, matches);
}

const startOf = (session: Session) => session.timeslots?.[0]?.startDate ?? '';
/**
 * Compares the start dates as text. A session without a slot has "" as its start and comes first.
 */
const byStart = (a: Session, b: Session) => (startOf(a) < startOf(b) ? -1 : Number(startOf(a) > startOf(b)));
/**
 * True if the text occurs in at least one language. The value is lowercased but the text is not,
 * so it must be given in lower case.
 */
const holds = (bag: unknown, text: string) =>
  Object.values(bag as LanguageBag).some((value) => value?.toLowerCase().includes(text));

describe.each(['the', 'river'])(`searching ${sessions.length} sessions for "%s"`, (searchtext) => {
  // Built outside the benchmark, so its figure is for searching and leaves out the indexing.
  const fuse = new Fuse(sessions, { keys: ['title.en', 'title.fr', 'description.en', 'description.fr'] });

  bench('the list', () => showSessions({ searchtext }));
  bench('the list, with a tab per day', () => showSessions({ searchtext }, true));
  // The sort works in place, but on the new array that filter returns, so the shared sessions keep
  // their order.
  bench('yardstick: hand-written filter, sort and slice', () => {
    sessions
      .filter(({ title, description }) => holds(title, searchtext) || holds(description, searchtext))
      .sort(byStart)
      .slice(0, pageSize);
  });
  bench('yardstick: Fuse.js', () => void fuse.search(searchtext).slice(0, pageSize));
});

describe(`filtering ${sessions.length} sessions by day and format`, () => {
  // The date part of the first session's start, so at least that session falls on the chosen day.
  const day = startOf(sessions[0] as Session).slice(0, 10);

  bench('the list', () => showSessions({ timeslotday: [day], format: ['talk', 'panel'] }));
  bench('yardstick: hand-written filter, sort and slice', () => {
    sessions
      .filter(
        (session) => startOf(session).startsWith(day) && ['talk', 'panel'].includes(session.format as string),
      )
      .sort(byStart)
      .slice(0, pageSize);
  });
});

describe(`searching ${speakers.length} speakers`, () => {
  const textsearch = ['firstname', 'lastname', 'company'];
  const fuse = new Fuse(speakers, { keys: textsearch });
  // One collator serves all comparisons, which is much cheaper than localeCompare with its options
  // resolved anew each time.
  const { compare } = new Intl.Collator();
  const byName = (a: Speaker, b: Speaker) => compare(a.lastname ?? '', b.lastname ?? '');

  bench('the list', () => {
    const matches = filterSpeakers(user, i18n, data, { searchtext: 'mar' }, undefined, { textsearch });
    computeItems({ currentPage: 0, pageSize }, {}, i18n, { data }, matches);
  });
  bench('yardstick: hand-written filter, sort and slice', () => {
    // String turns a missing field into "undefined", which doesn't contain "mar", so such a field
    // never matches.
    speakers
      .filter((speaker) => textsearch.some((name) => String(speaker[name]).toLowerCase().includes('mar')))
      .sort(byName)
      .slice(0, pageSize);
  });
  bench('yardstick: Fuse.js', () => void fuse.search('mar').slice(0, pageSize));
});
