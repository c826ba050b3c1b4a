/*
 * Turns the tracking settings into trackers, each with a script to load, the hosts that its
 * content security policy must allow, and callbacks for pages and actions. A table of definitions
 * holds what differs between vendors, and `getBuiltInTrackers` picks the entries that are set and
 * permitted. Most scripts are inline code, built as text at that moment with the settings already
 * written into it. The callbacks look up the vendor's global anew at each call and do nothing
 * while it is missing, so they may be called before the script has run.
 */
import { getLogger } from '#app/helpers/logging.ts';
import type { TrackingConfiguration } from '#app/types/records.ts';
import type { ScriptEntry, Tracker } from '#app/types/state.ts';
import { trackedPath, trackedUrl } from './trackedPath.ts';

/** The analytics vendors that an organiser can switch on, each by its id or its script URL. */

const logger = getLogger('UI');

export interface TrackerSettings {
  tracking: TrackingConfiguration;
  /** The build's own key for Application Insights. */
  appinsight?: string | undefined;
  /** Inside the phone shell only. */
  device?: { uuid?: string | undefined; platform?: string | undefined } | undefined;
}

interface TrackerDefinition {
  id: string;
  /** What switches the tracker on. */
  setting(settings: TrackerSettings): string | undefined;
  /**
   * Undefined counts as not essential, so a tracker waits for consent unless its setting says
   * otherwise.
   */
  isEssential(tracking: TrackingConfiguration): boolean | undefined;
  /**
   * Called only with a setting that is not empty. The result has no id, as `getBuiltInTrackers`
   * adds that of the definition.
   */
  script(setting: string, settings: TrackerSettings): Omit<ScriptEntry, 'id'>;
  /**
   * Allowed for scripts, images and connections alike. Without hosts the three lists stay empty.
   */
  hosts?: string[];
  trackPage?(path: string, tracking: TrackingConfiguration): void;
  trackAction?(category: string, action: string, label?: string): void;
}

type VendorFunction = (...args: unknown[]) => void;

/** Returns a vendor's global; undefined until its script has run. */
function vendor<T = VendorFunction>(name: string): T | undefined {
  // The caller states the type, and nothing checks it at run time.
  return (window as unknown as Record<string, T | undefined>)[name];
}

/** The referrer is the app's own URL after a reload or a redirect. */
const googlePage = () => ({
  page_location: trackedUrl(location.href),
  page_referrer: trackedUrl(document.referrer),
});
/**
 * The addresses are read when this is called. The load script therefore keeps those from the
 * moment its text was built, while `trackPage` sends the current ones.
 */
const insightsPage = () => ({ uri: trackedUrl(location.href), refUri: trackedUrl(document.referrer) });

/** Serialises a value for an inline script, escaping "<" so that it can't close the script tag. */
const literal = (value: unknown) => JSON.stringify(value).replace(/</g, '\\u003c');

/**
 * `onload` is pasted in as source code, not as a string, so it must be a JavaScript expression;
 * the default text `null` sets no handler. The URL goes through `literal` and may be any string.
 */
const loadScript = (src: string, onload = 'null') => `
(function (script) {
  script.async = true;
  script.src = ${literal(src)};
  script.onload = ${onload};
  document.head.appendChild(script);
})(document.createElement('script'));`;

/** A pixel's stub queues calls until the vendor's script has loaded. */
const loadPixel = (name: string, execute: string, version: string, src: string, id: string) => `
if (!window.${name}) {
  window.${name} = function () {
    var pixel = window.${name};
    if (pixel.${execute}) pixel.${execute}.apply(pixel, arguments);
    else pixel.queue.push(arguments);
  };
  ${name}.push = ${name};
  ${name}.loaded = true;
  ${name}.version = ${literal(version)};
  ${name}.queue = [];
  ${loadScript(src)}
}
${name}('init', ${literal(id)});
${name}('track', 'PageView');`;

const loadApplicationInsights = (key: string) => `
(function () {
  var calls = [];
  function later(name) {
    return function () { calls.push([name, arguments]); };
  }
  window.appInsights = { trackPageView: later('trackPageView'), trackEvent: later('trackEvent') };
  ${loadScript(
    'https://js.monitor.azure.com/scripts/b/ai.3.gbl.min.js',
    `function () {
    var insights = new Microsoft.ApplicationInsights.ApplicationInsights({
      config: { instrumentationKey: ${literal(key)} }
    });
    insights.loadAppInsights();
    window.appInsights = insights;
    calls.forEach(function (call) { insights[call[0]].apply(insights, call[1]); });
  }`,
  )}
})();
appInsights.trackPageView(${literal(insightsPage())});`;

function loadGoogleAnalytics(id: string, device: TrackerSettings['device']): string {
  // Cookies don't persist in a web view, so the device id identifies the client.
  const options = device && {
    client_storage: 'none',
    client_id: device.uuid,
    app_name: `velmarapp-${device.platform}`,
  };
  // The stub has to push `arguments` itself, as gtag.js does not treat a plain array as a command.
  // `set` comes before `config` because `config` sends the first page view, which should carry the
  // tracked addresses. Outside the phone shell the options are an empty object.
  return `
window.dataLayer = window.dataLayer || [];
window.gtag = window.gtag || function () { dataLayer.push(arguments); };
${loadScript(`https://www.googletagmanager.com/gtag/js?id=${encodeURIComponent(id)}`)}
gtag('js', new Date());
gtag('set', ${literal(googlePage())});
gtag('config', ${literal(id)}, ${literal(options ?? {})});`;
}

/**
 * An existing `dataLayer` is kept, since the Google Analytics script uses the same array. The
 * addresses are pushed before the `gtm.js` event, so that tags started by that event can read
 * them.
 */
const loadTagManager = (id: string) => `
window.dataLayer = window.dataLayer || [];
dataLayer.push(${literal(googlePage())});
dataLayer.push({ 'gtm.start': Date.now(), event: 'gtm.js' });
${loadScript(`https://www.googletagmanager.com/gtm.js?id=${encodeURIComponent(id)}`)}`;

/**
 * The path is queued ahead of the vendor's script, which records a page view as it loads and would
 * otherwise take the path from the browser.
 */
const loadHubSpot = (src: string) => `
window._hsq = window._hsq || [];
_hsq.push(['setPath', ${literal(trackedPath(location.pathname, location.search))}]);
${loadScript(src)}`;

/**
 * The id is added to a list that may exist already, so ids put there by other scripts stay.
 */
const loadLinkedIn = (id: string) => `
window._linkedin_data_partner_ids = window._linkedin_data_partner_ids || [];
_linkedin_data_partner_ids.push(${literal(id)});
${loadScript('https://snap.licdn.com/li.lms-analytics/insight.min.js')}`;

/**
 * Leaves out missing and empty parts, so `('agenda', 'open', undefined)` gives `agenda open` with
 * no space at the end.
 */
const words = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(' ');

const triggerEnsighten = (name: string) =>
  vendor<{ ensEvent?: { trigger: VendorFunction } }>('Bootstrapper')?.ensEvent?.trigger(name);

interface Insights {
  trackPageView(page: { name: string; uri: string; refUri: string }): void;
  trackEvent(event: { name: string }): void;
}

/** Scripts are loaded, and trackers called, in this order. */
const definitions: TrackerDefinition[] = [
  {
    id: 'tk-ai',
    // This key comes from the build, so the tracker can be on even when the organiser has set no
    // tracker at all.
    setting: ({ appinsight }) => appinsight,
    // The other way round from the other trackers: essential unless the setting says that it
    // isn't.
    isEssential: (tracking) => !tracking.applicationInsightsIsNonEssential,
    script: (key) => ({ innerContent: loadApplicationInsights(key) }),
    hosts: ['https://js.monitor.azure.com', 'https://*.services.visualstudio.com'],
    trackPage: (path) => vendor<Insights>('appInsights')?.trackPageView({ name: path, ...insightsPage() }),
    // Category, action and label become one name: `agenda`, `open` and no label give
    // `agenda:open`.
    trackAction: (...action) =>
      vendor<Insights>('appInsights')?.trackEvent({ name: action.filter(Boolean).join(':') }),
  },
  {
    id: 'tk-ga',
    setting: ({ tracking }) => tracking.googleAnalytics,
    isEssential: (tracking) => tracking.googleAnalyticsIsEssential,
    script: (id, { device }) => ({ innerContent: loadGoogleAnalytics(id, device) }),
    hosts: ['https://*.googletagmanager.com', 'https://*.google-analytics.com'],
    trackPage: (path) => {
      const gtag = vendor('gtag');
      // The inline script defines `gtag` as soon as it runs, before the vendor's code arrives.
      // Only calls made earlier than that are dropped.
      if (!gtag) return;
      logger.debug(`tracking page ${path}`);
      // Values that are `set` apply to the events after them, so both calls must come before
      // `page_view`, or it would report the previous page.
      gtag('set', 'page_path', path);
      gtag('set', googlePage());
      gtag('event', 'page_view');
    },
    trackAction: (category, action, label) => {
      const gtag = vendor('gtag');
      if (!gtag) return;
      logger.debug(`tracking action ${category} ${action} ${label ?? ''}`);
      gtag('event', action, { event_category: category, event_label: label });
    },
  },
  {
    id: 'tk-adobeDTM',
    setting: ({ tracking }) => tracking.adobeDTM,
    isEssential: (tracking) => tracking.adobeDTMIsEssential,
    // The setting is itself the address of the script, so there is no inline code to build.
    script: (src) => ({ src }),
    trackPage: () => vendor<{ track: VendorFunction }>('_satellite')?.track('pageView'),
  },
  {
    id: 'tk-fbq',
    setting: ({ tracking }) => tracking.facebookPixel,
    isEssential: (tracking) => tracking.facebookPixelIsEssential,
    script: (id) => ({
      innerContent: loadPixel(
        'fbq',
        'callMethod',
        '2.0',
        'https://connect.facebook.net/en_US/fbevents.js',
        id,
      ),
    }),
    hosts: ['https://connect.facebook.net', 'https://www.facebook.com'],
    // The path is not passed on. The load script sends a `PageView` of its own, in addition to
    // these calls.
    trackPage: () => vendor('fbq')?.('track', 'PageView'),
  },
  {
    id: 'tk-twq',
    setting: ({ tracking }) => tracking.twitterPixel,
    isEssential: (tracking) => tracking.twitterPixelIsEssential,
    script: (id) => ({
      innerContent: loadPixel('twq', 'exe', '1.1', 'https://static.ads-twitter.com/uwt.js', id),
    }),
    hosts: ['https://static.ads-twitter.com', 'https://analytics.twitter.com', 'https://t.co'],
    trackPage: () => vendor('twq')?.('track', 'PageView'),
  },
  {
    id: 'tk-hubspot',
    setting: ({ tracking }) => tracking.hubspotAnalytics,
    isEssential: (tracking) => tracking.hubspotAnalyticsIsEssential,
    script: (src) => ({ innerContent: loadHubSpot(src) }),
    hosts: ['https://*.hs-scripts.com', 'https://*.hubspot.com'],
    trackPage: (path) => {
      const queue = vendor<unknown[]>('_hsq');
      // The order counts: `trackPageView` reports the path that was set last.
      queue?.push(['setPath', path]);
      queue?.push(['trackPageView']);
    },
    trackAction: (...action) => {
      vendor<unknown[]>('_hsq')?.push(['trackEvent', { id: words(...action) }]);
    },
  },
  {
    id: 'tk-gtm',
    setting: ({ tracking }) => tracking.googleTagManager,
    isEssential: (tracking) => tracking.googleTagManagerIsEssential,
    script: (id) => ({ innerContent: loadTagManager(id) }),
    hosts: ['https://*.googletagmanager.com'],
    trackPage: () => vendor<unknown[]>('dataLayer')?.push(googlePage()),
  },
  {
    id: 'tk-linkedin',
    setting: ({ tracking }) => tracking.linkedIn,
    isEssential: (tracking) => tracking.linkedInIsEssential,
    // Loading the script is all there is for this vendor; later pages and actions are not passed
    // to it.
    script: (id) => ({ innerContent: loadLinkedIn(id) }),
    hosts: ['https://snap.licdn.com', 'https://px.ads.linkedin.com'],
  },
  {
    id: 'tk-ensighten',
    setting: ({ tracking }) => tracking.ensightenBootstraper,
    isEssential: (tracking) => tracking.ensightenIsEssential,
    script: (src) => ({ src }),
    trackPage: (path, tracking) => {
      // A configured tag replaces the path, so every page is then reported under the same name. An
      // empty tag falls back to the path.
      const name = tracking.ensightenBootstraperTag || path;
      logger.info(`ensighten tracking ${name}`);
      triggerEnsighten(name);
    },
    trackAction: (...action) => triggerEnsighten(words(...action)),
  },
];

/** The trackers that the settings switch on, or only those of them that need no consent. */
export function getBuiltInTrackers(settings: TrackerSettings, essentialOnly: boolean): Tracker[] {
  const { tracking } = settings;
  return definitions.flatMap(({ id, hosts = [], trackPage, trackAction, ...definition }) => {
    const setting = definition.setting(settings);
    // With `{ facebookPixel: 'f' }` the pixel is returned when `essentialOnly` is false and left
    // out when it is true, unless `facebookPixelIsEssential` is set. An empty setting switches a
    // tracker off in both cases.
    if (!setting || (essentialOnly && !definition.isEssential(tracking))) return [];
    // `trackPage` keeps the settings given here, so changed settings take effect only through
    // newly built trackers. A callback that the definition lacks stays undefined, and callers have
    // to allow for that.
    return {
      script: { id, ...definition.script(setting, settings) },
      csp: { 'script-src': hosts, 'img-src': hosts, 'connect-src': hosts },
      trackPage: trackPage && ((path) => trackPage(path, tracking)),
      trackAction,
    };
  });
}
