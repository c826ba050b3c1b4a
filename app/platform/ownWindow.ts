/** What the app reads from the window although it may be absent. */
const optionalGlobals = [
  'phoneShell',
  'startFailed',
  'disableAuthenticatedFeatures',
  'INITIAL_STATE',
  'openDatabase',
  'Mapwize',
  'grecaptcha',
  'ics',
  'mappingIanaToWindows',
  'timezoneInformations',
  // The trackers'.
  'appInsights',
  'Bootstrapper',
  'dataLayer',
  'fbq',
  'gtag',
  'twq',
  '_hsq',
  '_linkedin_data_partner_ids',
  '_satellite',
];

/**
 * An element or a frame becomes the global of its id or name, unless the window has a property of that name. Call it
 * before the page holds any markup from outside.
 */
export function reserveGlobals(): void {
  for (const name of optionalGlobals) {
    if (!Object.hasOwn(window, name)) Object.assign(window, { [name]: undefined });
  }
}

/**
 * Whether this is a frame in which another site has brought the app back into itself, where its user could be made to
 * tap on what they don't see. Only a live's free content frames other sites, in a shadow root.
 */
export function isFramedByStranger(): boolean {
  let isInOtherSite = false;
  for (let view: Window | undefined = window; view; view = view === view.parent ? undefined : view.parent) {
    try {
      const frame = view.frameElement;
      if (isInOtherSite || (frame && 'host' in frame.getRootNode())) return true;
    } catch {
      isInOtherSite = true;
    }
  }
  // An organiser's website may show the app. A phone shell, whose page is a file, does not.
  return /^(null|file)/.test([...(location.ancestorOrigins ?? [])].at(-1) ?? '');
}
