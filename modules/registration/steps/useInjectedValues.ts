import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { InjectMap } from '#app/types/texts.ts';
import type { RegistrationData } from '../registrationTypes.ts';

/**
 * The placeholder values of a registration's texts: the data's fields, and the person's beside them. What the person has
 * not answered has an empty text.
 */
export function useInjectedValues(data: RegistrationData): InjectMap {
  const template = useAppSelector(({ event }) => findFieldTemplate(event.data, 'Person')?.template);
  const unanswered = Object.fromEntries((template?.fields ?? []).map((field) => [field?.key, '']));
  return { ...unanswered, ...data, ...data.registered };
}
