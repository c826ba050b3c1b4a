/*
 * Tests the splash from its registry up to what it displays. The first cases drive a real store
 * with fake timers, through registration, failed and repeated steps, and reports that arrive late.
 * The remaining ones check the pure functions for the summary, the language and the texts.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { SplashService } from '#app/types/state.ts';
import { storeFactory } from '../store.ts';
import { appSplashActions } from './appSplashService.ts';
import { runSplashStep, startSplashStep } from './splashStep.ts';
import { retryFailed, summariseSplash } from './splashSummary.ts';
import { splashLanguage, splashTextsFor } from './splashTexts.ts';

// The dismissal runs on a timer, which the tests move forward by hand.
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

const { registerService, unregisterService, progress } = appSplashActions;

it('shows while work is registered, and is dismissed a second after the last entry ends', () => {
  const store = storeFactory();
  const splash = () => store.getState().appsplash;
  expect(splash().show).toBe(true);

  // `a` is registered twice and its fields are merged, while the theme stays that of the first
  // registration.
  store.dispatch(registerService('a', { progress: 10 }, { primaryColor: 'red' }));
  store.dispatch(registerService('b', null, { primaryColor: 'blue' }));
  store.dispatch(registerService('a', { message: 'x' }));
  expect(splash()).toMatchObject({
    visualconf: { primaryColor: 'red' },
    services: { a: { progress: 10, message: 'x' }, b: {} },
  });

  store.dispatch(unregisterService('a'));
  expect(splash().show).toBe(true);
  store.dispatch(unregisterService('b'));
  expect(splash()).toMatchObject({ show: false, dismissed: false });
  // `late` registers one millisecond before the check falls due, so the check finds the splash
  // shown and leaves it undismissed.
  vi.advanceTimersByTime(999);
  store.dispatch(registerService('late'));
  vi.advanceTimersByTime(10);
  expect(splash()).toMatchObject({ show: true, dismissed: false });
  store.dispatch(unregisterService('late'));
  vi.advanceTimersByTime(1000);
  expect(splash()).toMatchObject({ show: false, dismissed: true });
  // A late progress report doesn't show the splash again.
  store.dispatch(progress('late', { progress: 3 }));
  expect(splash().show).toBe(false);
});

it('keeps a failed step on the splash until its retry succeeds', async () => {
  const store = storeFactory();
  const services = () => store.getState().appsplash.services;
  // Each run takes one outcome off the list: the first attempt fails, and the retry succeeds.
  const responses = [Promise.reject(new Error('offline')), Promise.resolve('data')];
  const run = () =>
    runSplashStep(store.dispatch, 'sync', {
      getTheme: () => null,
      beforeRetry: () => {},
      async work(step) {
        step.progress(50);
        await responses.shift();
      },
    });

  await expect(run()).rejects.toThrow('offline');
  expect(services().sync).toMatchObject({ hasError: true, message: 'sync.error', progress: null });
  // The retry runs synchronously up to its first `await`, so the error is cleared and the 50
  // reported before any timer or promise moves on.
  retryFailed(store.getState().appsplash);
  expect(services().sync).toMatchObject({ hasError: false, progress: 50 });
  // Lets the pending promises settle, after which the finished step removes its entry.
  await vi.advanceTimersByTimeAsync(0);
  expect(services()).toEqual({});
});

it('ignores late reports from the step of a previous event', () => {
  const store = storeFactory();
  const services = () => store.getState().appsplash.services;
  // Each call makes a new `onRetry`, and a step recognises its own entry by that function. Sharing
  // one between the calls would make both steps count as current.
  const start = () => startSplashStep(store.dispatch, 'event', { onRetry: () => {} });
  const former = start();
  const current = start();
  former.fail();
  former.done();
  expect(services().event).toMatchObject({ hasError: false });
  // From here on there is no entry at all, and the former step must not create one.
  current.done();
  former.progress(80);
  former.fail();
  expect(services()).toEqual({});
});

const retry = { hasError: true, onRetry: () => {} };
// Each row names only the fields that matter to it. In the mean, the entry with null progress is
// left out: (40 + 80) / 2 = 60. Of two failures with a message, the first registered one gives the
// text.
it.each<[string, Record<string, SplashService>, object]>([
  ['nothing known', { a: {}, b: { progress: null } }, { progress: 0, hasError: false, showRetry: false }],
  [
    'an entry with a message',
    { a: {}, b: { message: 'appupdating.check' } },
    { message: '', tradKey: 'appupdating.check' },
  ],
  ['a mean', { a: { progress: 40 }, b: { progress: 80 }, c: { progress: null } }, { progress: 60 }],
  [
    'an error without retry',
    { a: { hasError: true, message: 'x' } },
    { hasError: true, showRetry: false, message: '' },
  ],
  [
    'two failures',
    { a: retry, b: { ...retry, message: 'b' }, c: { ...retry, message: 'c' } },
    { message: 'b', tradKey: 'b' },
  ],
])('summarises %s', (_name, services, summary) => {
  expect(summariseSplash({ show: true, services })).toMatchObject(summary);
});

// A preference without texts of its own leads to English, even if the device's language has some:
// `de` on a French device gives `en`.
it.each([
  [undefined, 'de-AT', 'en'],
  [undefined, 'fr-CA', 'fr'],
  ['fr', 'en-GB', 'fr'],
  ['de', 'fr-FR', 'en'],
])('with the preference %s and the device language %s, picks %s', (preferred, device, language) => {
  expect(splashLanguage(preferred, device)).toBe(language);
});

// An empty override keeps the built-in text, and a key that the built-in texts lack is dropped.
it('applies only the non-empty text overrides of a build', () => {
  const texts = splashTextsFor('en', { en: { retry: 'Again', error: '', other: 'x' } });
  expect(texts).toMatchObject({ retry: 'Again', error: 'An error has occured' });
  expect(texts).not.toHaveProperty('other');
});
