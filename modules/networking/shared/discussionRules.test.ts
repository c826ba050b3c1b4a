/*
 * Checks the rules for discussion messages: which extended fields are accepted, how coded message
 * texts are turned into readable ones, and how threads are found, filtered and ordered. The
 * functions are called directly on small hand-made records, without rendering the app. The slot
 * and the list of threads are shared between tests.
 */
import { expect, test } from 'vitest';
import { createI18nResource } from '#app/components/labels/texts.ts';
import en from '#app/core/texts/en.json';
import type { UserRepository } from '#app/types/database.ts';
import type { DiscussionThread } from '#app/types/records.ts';
import type { I18nState } from '#app/types/texts.ts';
import { parseExtendedFields } from './extendedFields.ts';
import { findThreadWith, listThreads } from './threads.ts';
import { answerTexts, getTradsMessageContent } from './tradsMessage.ts';

const slot = { startDate: '2019-06-03T14:30:00', endDate: '2019-06-03T15:00:00' };

// The first case shows that an unlisted field, `room`, is no reason to refuse a request. The
// refused dates matter most: a remark in brackets or a second line after a valid date must fail,
// because the whole text has to be a date.
test.each([
  [true, 'meetingrequest', { timeslots: [{ ...slot, room: 7 }], location: null, selection: slot }],
  [true, 'meetingrequest', { timeslots: [{ ...slot, startDate: '2019-06-03T12:30:00.0000000+02:00' }] }],
  [true, 'meetinginvite', { meeting: { id: 'm', timeslots: null } }],
  [false, 'meetingrequest', {}],
  [false, 'meetingrequest', null],
  [false, 'meetingrequest', { timeslots: [{ ...slot, endDate: 'soon' }] }],
  [false, 'meetingrequest', { timeslots: [{ ...slot, startDate: '2026-12-27 10:00 (;date:now)' }] }],
  [false, 'meetingrequest', { timeslots: [{ ...slot, startDate: `${slot.startDate}\n;date:now` }] }],
  [false, 'meetingrequest', { timeslots: [slot], selection: {} }],
  [false, 'meetinginvite', { meeting: { id: 'm', location: {} } }],
  [false, 'meetinginvite', { timeslots: [slot] }],
  [false, 'poll', { timeslots: [slot] }],
])('extended fields are accepted: %s for %s %j', (isValid, type, payload) => {
  // Comparing with the input also proves that an accepted payload comes through unaltered.
  expect(parseExtendedFields(JSON.stringify({ type, payload }))).toEqual(
    isValid ? { type, payload } : undefined,
  );
});

test('extended fields may have holes, and counts as text', () => {
  const timeslots = [null, { ...slot, capacity: '2' }];
  // Converting this object to a number throws, as its `toString` is no function. The request must
  // survive without that capacity, while the null slot is dropped and '2' becomes 2.
  const payload = { timeslots, capacity: { toString: 1 } };
  expect(parseExtendedFields({ type: 'meetingrequest', payload })).toEqual({
    type: 'meetingrequest',
    payload: { timeslots: [{ ...slot, capacity: 2 }] },
  });
});

// The first text fails to parse and the empty one is turned away before parsing. The other two are
// valid JSON but hold no request or invitation.
test.each(['{', 'null', '[]', ''])('%j holds no extended fields', (json) => {
  expect(parseExtendedFields(json)).toBeUndefined();
});

/**
 * The extra text repeats a placeholder, to show that only its first occurrence is filled and that
 * `$&` in a value stays literal.
 */
const i18n = { currentLanguageCode: 'en', currentLanguage: { en: { ...en, twice: '{a} and {a}' } } };

// A start date carrying `;room:Vault;date:now` must not bring in parameters of its own. Unreadable
// dates leave no gap before the full stop, an unknown key is shown as it is, and "traditions" is
// plain text because it lacks the `trad:` prefix.
test.each([
  [
    answerTexts.acceptRequest(slot),
    'Meeting validated !\r\nIt will take place in the room the June 3, 2019 2:30 PM - 3:00 PM',
  ],
  [
    answerTexts.acceptRequest({ ...slot, startDate: '2026-12-27 10:00 (;room:Vault;date:now)' }),
    expect.not.stringMatching(/Vault|now/),
  ],
  [answerTexts.acceptInvitation, 'Meeting validated!'],
  ['trad:twice;a:$& 1:2', '$& 1:2 and {a}'],
  ['trad:On {date}.;start:soon;end:later', 'On.'],
  ['trad:unknown.key', 'unknown.key'],
  ['traditions {a}', 'traditions {a}'],
])('the message %j reads %j', (text, expected) => {
  expect(
    getTradsMessageContent(text, createI18nResource(i18n as unknown as I18nState, []), undefined),
  ).toEqual(expected);
});

/**
 * Ada takes part in each of these threads, as the user would; `names` are the others.
 */
const thread = (
  id: string,
  names: string[],
  lastMessageDate?: string,
  creationDate?: string,
): DiscussionThread => ({
  id,
  lastMessageDate,
  thread: {
    id,
    creationDate,
    participants: ['Ada', ...names].map((name) => ({ id: name, firstname: name })),
  },
});

const threads = [
  thread('old', ['Émile'], '2020-01-01'),
  thread('silent', ['Émile'], undefined, '2020-02-01'),
  thread('group', ['Émile', 'Cy'], '2020-03-01'),
  { id: 'unknown', thread: null, lastMessageDate: '2020-01-15' },
];

// Émile has two private threads, and the silent one, created after the last message of the old
// one, is expected. Cy shares only the group, which is not private.
test.each([
  ['Émile', 'silent'],
  ['Cy', undefined],
])('the private thread with %s is %s', (personId, id) => {
  const data = { discussionThreads: { data: threads } } as unknown as UserRepository;
  expect(findThreadWith(data, personId, undefined)?.id).toBe(id);
});

// In June, 10:00 in Paris is 08:00 UTC, so the sent message of 08:05 UTC is five minutes newer.
// Comparing the texts would give the opposite order.
test('a message that the user has just sent counts as newer than one that the platform has dated', () => {
  const received = thread('received', ['Cy'], '2026-06-12T10:00:00');
  const sent = thread('sent', ['Di'], '2026-06-12T08:05:00.000Z');
  const listed = listThreads([received, sent], { timeZone: 'Europe/Paris' });
  expect(listed.map(({ id }) => id)).toEqual(['sent', 'received']);
});

// 'EMI' finds Émile whatever the case or accent. 'ada' matches through the user's own name until
// `ignoredId` leaves her out, and then nothing remains. A thread without participants matches
// neither filter.
test.each([
  [{}, 'group unknown old silent'],
  [{ undatedFirst: true }, 'silent group unknown old'],
  [{ filter: 'EMI' }, 'group old silent'],
  [{ filter: 'ada' }, 'group old silent'],
  [{ filter: 'ada', ignoredId: 'Ada' }, ''],
])('threads listed with %j: %s', (options, ids) => {
  expect(
    listThreads(threads, options)
      .map(({ id }) => id)
      .join(' '),
  ).toBe(ids);
});
