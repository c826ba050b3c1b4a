// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { removeCookie } from '#app/helpers/storage/cookies.ts';
import type { EventDetail, TrackingConfiguration } from '#app/types/records.ts';
import type { Tracker } from '#app/types/state.ts';
import { storeFactory } from '../store.ts';
import { readConsent } from './trackingConsent.ts';
import { takeNewScripts, tracker, trackingServiceActions } from './trackingService.ts';

const { registerTrackers, registerNonEssentialTrackers, trackConsent, checkTrackingConsent } =
  trackingServiceActions;

/**
 * Both callbacks are spies and the script has only an id, which is what the lists are compared by.
 * `more` comes last, so it can mark the tracker essential or replace a spy.
 */
const custom = (id: string, more: Partial<Tracker> = {}): Tracker => ({
  script: { id },
  trackPage: vi.fn(),
  trackAction: vi.fn(),
  ...more,
});

/**
 * Replaces the list of custom trackers but keeps the rest of `window.velmar`, so a `config` has to
 * be assigned before this call, not after it.
 */
const addCustom = (...trackers: Tracker[]) => {
  window.velmar = { ...window.velmar, tracking: { trackers } };
};

// The global and the cookie outlive a single test, and a leftover answer for E1 would change what
// the next test registers.
beforeEach(() => {
  window.velmar = undefined;
  removeCookie('hasConsentForE1');
});

const ids = (trackers: Tracker[]) => trackers.map(({ script }) => script?.id);

// The third column lists the built-in ids expected before consent, the fourth those expected after
// it. Without settings no built-in tracker is registered even though a key is configured, whereas
// an empty object is enough for `tk-ai`.
it.each<[string, TrackingConfiguration | undefined, string[], string[]]>([
  ['no settings', undefined, [], []],
  ['the build’s own key', {}, ['tk-ai'], ['tk-ai']],
  ['a key that needs consent', { applicationInsightsIsNonEssential: true }, [], ['tk-ai']],
  [
    'essential and other vendors',
    { linkedIn: '7', googleAnalytics: 'G-1', googleAnalyticsIsEssential: true, facebookPixel: 'f' },
    ['tk-ai', 'tk-ga'],
    ['tk-ai', 'tk-ga', 'tk-fbq', 'tk-linkedin'],
  ],
])('registers the trackers of an event with %s, each once', (_case, configuration, essential, all) => {
  window.velmar = { config: { appinsight: 'key' } as never };
  addCustom(custom('own'), custom('own-essential', { isEssential: true }));
  const store = storeFactory();
  store.dispatch(registerTrackers('E1', configuration));
  // The order matters here: custom trackers are appended after the built-in ones, and `own` is
  // left out because it isn't marked essential.
  expect(ids(store.getState().tracking.trackers)).toEqual([...essential, 'own-essential']);

  // An id other than the registered one is ignored, so a late call for a previous event can't add
  // its trackers to the current one.
  store.dispatch(registerNonEssentialTrackers('another', configuration));
  expect(store.getState().tracking.nonEssentialRegistered).toBe(false);
  store.dispatch(registerNonEssentialTrackers('E1', configuration));
  // Sorted, because the essential trackers keep their place at the front and the others are
  // appended behind them. A duplicate would still show up as an extra id.
  expect(ids(store.getState().tracking.trackers).sort()).toEqual([...all, 'own', 'own-essential'].sort());
});

it('keeps a refusal, also where a page view counts as consent', () => {
  vi.useFakeTimers();
  const tracking = { facebookPixel: 'f' };
  const companion = { tracking, cookiesWarning: { enabled: true, implicitConsentEnabled: true } };
  const detail: EventDetail = { id: 'E1', tinyUrl: 'demo', configuration: { companion } };
  // The implicit consent check reads its settings from the event in the store, not from the
  // arguments of the calls below.
  const store = storeFactory({ event: { detail, eventid: 'E1' } });
  const viewPage = () => {
    tracker.trackPage(store.dispatch, store.getState, '/demo');
    // Exactly the delay after which a page view is checked for implicit consent, so the timer has
    // fired when this returns.
    vi.advanceTimersByTime(100);
  };
  // Sets the tracking id, without which the implicit consent check returns at once and the test
  // would prove nothing.
  store.dispatch(registerTrackers('E1', tracking));
  store.dispatch(trackConsent('E1', false, tracking));
  viewPage();
  // The spelling is the one written to the cookie. Any stored answer, this one included, ends the
  // implicit check before it records consent.
  expect(readConsent('E1')?.state).toBe('denyed');
  expect(store.getState().tracking.trackers).toEqual([]);

  // The cookie is the only record of the refusal, since refusing leaves `nonEssentialRegistered`
  // false. With it gone, the next page view counts as consent.
  removeCookie('hasConsentForE1');
  viewPage();
  expect(readConsent('E1')).toMatchObject({ state: 'accepted', consent: expect.stringMatching(/^\d.*Z$/) });
  expect(ids(store.getState().tracking.trackers)).toEqual(['tk-fbq']);
  vi.useRealTimers();
});

it('loads each script once per event, so that consent sends no second page view', () => {
  const tracking = { googleAnalytics: 'G-1', googleAnalyticsIsEssential: true, googleTagManager: 'T' };
  const store = storeFactory();
  // Taking also marks the scripts as injected, so each call returns just what was added since the
  // previous one.
  const take = () => takeNewScripts(store.getState().tracking).map(({ id }) => id);
  store.dispatch(registerTrackers('E1', tracking));
  expect(take()).toEqual(['tk-ga']);
  store.dispatch(trackConsent('E1', true, tracking));
  expect(take()).toEqual(['tk-gtm']);
  // Another id clears the memory of injected scripts and resets the list to the essential
  // trackers, hence `tk-ga` again but no `tk-gtm`.
  store.dispatch(registerTrackers('E2', tracking));
  expect(take()).toEqual(['tk-ga']);

  // Only the latest id is remembered, so returning to E1 starts afresh. Its cookie still holds the
  // acceptance given above, which brings back `tk-gtm` before the scripts are taken.
  store.dispatch(registerTrackers('E1', tracking));
  expect(store.dispatch(checkTrackingConsent('E1', tracking))?.state).toBe('accepted');
  expect(take()).toEqual(['tk-ga', 'tk-gtm']);
});

it('notifies every tracker even if another one throws', () => {
  const second = custom('second');
  const fails = () => {
    throw new Error('vendor');
  };
  // The failing tracker comes first because trackers are notified in list order; behind `second`
  // it couldn't keep anything from it.
  addCustom(custom('first', { trackPage: fails, trackAction: fails }), second);
  const store = storeFactory();
  store.dispatch(registerTrackers('E1', {}));
  // Neither custom tracker is essential, so both join the list only with this call.
  store.dispatch(registerNonEssentialTrackers('E1', {}));
  tracker.trackPage(store.dispatch, store.getState, '/demo', 'location');
  tracker.trackAction(store.dispatch, store.getState, 'session', 'register', 'S1');
  expect(second.trackPage).toHaveBeenCalledWith('/demo', 'location');
  expect(second.trackAction).toHaveBeenCalledWith('session', 'register', 'S1');
});

it('runs the vendors’ loaders, which queue calls until their scripts have loaded', () => {
  // A closing script tag would end an inline script early and the quote would end a string
  // literal, so this key shows that the loaders escape both.
  window.velmar = { config: { appinsight: '</script>"key' } as never };
  const store = storeFactory();
  const everything: TrackingConfiguration = {
    googleAnalytics: 'G-1',
    facebookPixel: 'f',
    twitterPixel: 't',
    googleTagManager: 'T',
    linkedIn: '7',
    hubspotAnalytics: 'https://js.hs-scripts.com/1.js',
  };
  // Has to precede the loaders, as the first page view is about this address. The email is dropped
  // from it and `x=1` stays.
  history.replaceState(null, '', '/demo?email=ada%40example.org&x=1');
  store.dispatch(registerTrackers('E1', everything));
  store.dispatch(registerNonEssentialTrackers('E1', everything));
  for (const { script } of store.getState().tracking.trackers) {
    expect(script?.innerContent).not.toContain('</script>');
    // Runs the loader's text as the page would; a badly escaped key would throw a syntax error
    // here.
    new Function(script?.innerContent ?? '')();
  }
  tracker.trackPage(store.dispatch, store.getState, '/demo/sessions');
  tracker.trackAction(store.dispatch, store.getState, 'session', 'register', 'S1');

  const vendors = window as unknown as {
    dataLayer: ArrayLike<unknown>[];
    _hsq: unknown[];
    fbq: { queue: ArrayLike<unknown>[] };
    twq: { queue: ArrayLike<unknown>[] };
  };
  // Queued calls may be `arguments` objects, which are turned into real arrays to be comparable.
  const calls = (queue: ArrayLike<unknown>[]) => queue.map((call) => Array.from(call));
  expect(calls(vendors.dataLayer)).toContainEqual(['set', 'page_path', '/demo/sessions']);
  const firstPage = { page_location: `${location.origin}/demo?x=1`, page_referrer: '' };
  // The cleaned address must be set before `config`, because that call sends the first page view.
  // The entry before these two is skipped.
  expect(calls(vendors.dataLayer).slice(1, 3)).toEqual([
    ['set', firstPage],
    ['config', 'G-1', {}],
  ]);
  expect(vendors._hsq[0]).toEqual(['setPath', '/demo?x=1']);
  expect(calls(vendors.dataLayer)).toContainEqual([
    'event',
    'register',
    { event_category: 'session', event_label: 'S1' },
  ]);
  // After the skipped first call, one page view comes from the loader and one from `trackPage`.
  // The exact match also shows that the action adds nothing to these two queues.
  for (const { queue } of [vendors.fbq, vendors.twq]) {
    expect(calls(queue).slice(1)).toEqual([
      ['track', 'PageView'],
      ['track', 'PageView'],
    ]);
  }
});
