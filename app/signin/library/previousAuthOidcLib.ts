import { createOnSignedIn } from '../callback/callbackHooks.ts';

/** The library as it was before, for sites whose pages were written against it. */
export { getOidcStore } from '../oidcStores.ts';

export const onSignedIn = createOnSignedIn({
  skewMargin: 0,
  logError: (error) => console.error(error),
  describePage: () => ({}),
});
