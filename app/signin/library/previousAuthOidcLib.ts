import { createOnSignedIn } from '../callback/callbackHooks.ts';
import { onStoreInitFailure } from '../stores/storeWrapper.ts';

/** The previous version of the library, for sites whose pages still depend on it. */
export { getOidcStore } from '../oidcStores.ts';

onStoreInitFailure((error) => console.warn(error));

export const onSignedIn = createOnSignedIn({
  skewMargin: 0,
  logError: (error) => console.error(error),
  describePage: () => ({}),
});
