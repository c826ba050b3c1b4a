/*
 * Times the sorting of one long thread and the filtering of a long list of threads, each against a
 * plain sort of the date texts. The data is the same on every run, and toSorted copies it, so the
 * yardsticks leave its order alone.
 */
import { bench, describe } from 'vitest';
import { oldestFirst } from '#modules/networking/discussions/thread/useThreadMessages.ts';
import { listThreads } from '#modules/networking/shared/threads.ts';

/** Both run again whenever the user's data changes, so each must take a small part of a frame. */

const dateAt = (minute: number) => new Date(Date.UTC(2030, 4, 1, 0, minute)).toISOString();
/**
 * Compares by code unit, which puts ISO dates of equal form in order of time.
 */
const byText = (a: string, b: string) => (a < b ? -1 : Number(a > b));

/**
 * One message in 50 is out of order: number 100 gets minute 70.
 */
const messages = Array.from({ length: 5000 }, (_, index) => ({
  id: `m${index}`,
  userMessageDate: dateAt(index % 50 ? index : index - 30),
}));

const threads = Array.from({ length: 2000 }, (_, index) => ({
  id: `t${index}`,
  lastMessageDate: dateAt((index * 7919) % 2000),
  thread: {
    id: `t${index}`,
    participants: [{ id: 'me' }, { id: `p${index}`, firstname: 'Inès', lastname: `Roux ${index}` }],
  },
}));

describe(`a thread of ${messages.length} messages`, () => {
  bench('oldest first', () => {
    oldestFirst(messages, undefined);
  });
  bench('yardstick: a sort by the unparsed dates', () => {
    messages.toSorted((a, b) => byText(a.userMessageDate, b.userMessageDate));
  });
});

describe(`a list of ${threads.length} threads`, () => {
  bench('filtered by name, newest first', () => {
    listThreads(threads, { filter: 'ines', ignoredId: 'me' });
  });
  bench('yardstick: a sort by the unparsed dates', () => {
    threads.toSorted((a, b) => byText(b.lastMessageDate, a.lastMessageDate));
  });
});
