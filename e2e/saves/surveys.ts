/*
 * Answers the event survey as Camille while her stored answer changes. The first row sends a
 * rating on its own; the second changes an answer that she has sent before from the same device.
 * `answerOf` finds the record for both the change from elsewhere and the final comparison.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { camille } from '#sandbox/demo/people.ts';
import type { EventStore } from '#sandbox/store.ts';
import { button, unsentActions } from '../browser.ts';
import type { SaveCase } from './saveCase.ts';

const eventSurvey = (event: EventStore) => event.all('survey').find(({ surveyId }) => surveyId === 'event');
/**
 * Answers refer to the survey by its record `id`, not by the `surveyId` "event" with which the
 * survey itself is found.
 */
const answerOf = (event: EventStore) =>
  event
    .all('surveyanswer')
    .find(({ surveyId, personId }) => surveyId === eventSurvey(event)?.id && personId === camille);
/**
 * Extends Camille's answer, or starts one with the two ids by which `answerOf` finds it again if
 * she has none yet.
 */
const answerElsewhere = (answer: object) => (event: EventStore) =>
  event.put('surveyanswer', {
    ...(answerOf(event) ?? { surveyId: eventSurvey(event)?.id, personId: camille }),
    ...answer,
  });

const open = (page: Page) => button(page, 'Answer the survey').tap();
const rate = (page: Page, stars: number) => page.getByRole('radio', { name: `${stars} / 5` }).tap();
const next = (page: Page) => button(page, 'Next').tap();

async function sendAll(page: Page) {
  await next(page);
  await next(page);
  await button(page, 'Send').tap();
  await button(page, 'Close').last().tap();
}

export const surveys: SaveCase[] = [
  {
    what: 'an answer to a survey',
    reading: 'surveyanswer/',
    user: 'Camille',
    path: 'content/feedback',
    async edit(page) {
      await open(page);
      await rate(page, 4);
    },
    elsewhere: answerElsewhere({ text: 'More benches', again: true }),
    save: next,
    stored: answerOf,
    expected: { rating: 4, text: 'More benches', again: true },
  },
  {
    what: 'an answer whose earlier version is still on the device',
    user: 'Camille',
    path: 'content/feedback',
    async edit(page) {
      await open(page);
      await rate(page, 2);
      await sendAll(page);
      await expect.poll(() => unsentActions(page)).toEqual([]);
    },
    elsewhere: answerElsewhere({ rating: 5, text: 'More benches' }),
    // The device sent a rating of 2 and the platform now holds 5. This round adds `workshops`
    // without touching the rating, so the old 2 must not be sent over the 5.
    async save(page) {
      await open(page);
      await page.getByText('The workshops').tap();
      await sendAll(page);
    },
    stored: answerOf,
    expected: { rating: 5, text: 'More benches', liked: ['workshops'] },
  },
];
