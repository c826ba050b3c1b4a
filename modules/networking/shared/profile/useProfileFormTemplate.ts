/*
 * Loads a published form template for the profile form and reports problems to the log. The hook
 * takes the request managers from the store and runs the loader through `useAsync`.
 */
import { entityFormTemplateApi } from '#app/data/endpoints/entityFormTemplateApi.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { RequestManagers } from '#app/types/requests.ts';

const logger = getLogger('UI');

async function loadFormTemplate(managers: RequestManagers | null | undefined, id: string | undefined) {
  // Missing managers or a missing id end in undefined and a warning instead of an exception, so
  // this is not handled as a failed request.
  if (!managers || !id) {
    logger.warn('missing user profile form template');
    return undefined;
  }
  const record = await entityFormTemplateApi.get(managers, id, 'published');
  if (!record?.template) logger.error('invalid user profile form template');
  return record?.template;
}

/**
 * Derived from the loader, so that it follows the type of the endpoint's template, without the
 * undefined case.
 */
export type ProfileFormTemplate = NonNullable<Awaited<ReturnType<typeof loadFormTemplate>>>;

/** Loads the published form. Its value is undefined if the event has no such form. */
export function useProfileFormTemplate(id: string | undefined) {
  const managers = useAppSelector(({ event }) => event.requestManagers);
  // Both values that the loader uses are listed as dependencies, so another event or another id
  // loads again.
  return useAsync(() => loadFormTemplate(managers, id), [managers, id], {
    onError: (error) => logger.error('error getting form template ', error),
  });
}
