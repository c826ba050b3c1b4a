const personalKeys = new Set([
  'firstname',
  'lastname',
  'mail',
  'email',
  'company',
  'jobtitle',
  'phone',
  'telephone',
]);

/** A page's path as trackers may see it: without what its query says of a person. */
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
