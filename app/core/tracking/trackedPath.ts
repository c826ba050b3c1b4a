/** Data about a person, and the badge id of opt-out links, which is all it takes to unregister them. */
const personalKeys = new Set([
  'badgeid',
  'firstname',
  'lastname',
  'mail',
  'email',
  'company',
  'jobtitle',
  'phone',
  'telephone',
]);

/** Returns the path to report to trackers, with personal data removed from the query. */
export function trackedPath(pathname: string, search: string): string {
  if (!search) {
    return pathname;
  }
  const query = new URLSearchParams(search);
  for (const key of [...query.keys()]) {
    if (personalKeys.has(key.toLowerCase())) {
      query.delete(key);
    }
  }
  return `${pathname}?${query}`;
}

/** The same for a whole URL, to hand to the vendors' scripts, which would otherwise read it themselves. */
export function trackedUrl(url: string): string {
  return url.replace(/\?[^#]*/, (search) => trackedPath('', search));
}
