import { createI18nResource } from '#app/components/labels/texts.ts';
import type { AppState } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { getTrads } from './templateGetters.ts';

/** `useI18nResource` for thunks and other code outside components: the event's texts over the built-in ones. */
export function getI18nResource({ i18n, event }: Pick<AppState, 'i18n' | 'event'>): I18nResource {
  const resources = getTrads(event.data)?.labels;
  return createI18nResource(i18n, resources ? [{ resources }] : []);
}
