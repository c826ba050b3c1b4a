import type { InjectMap } from '#app/types/texts.ts';
import type { RegistrationData } from '../registrationTypes.ts';

/** The placeholder values of a registration's texts: the data's fields, and the person's beside them. */
export const injectedValues = (data: RegistrationData): InjectMap => ({ ...data, ...data.registered });

const unsafeCharacters = /[&<>"'`$\\\r\n\u2028\u2029]/g;

/**
 * Escapes placeholder values for HTML whose scripts run. A placeholder may be inside a script's string, as in
 * `track('{mail}')`, so whatever could end a string or start an expression in one is escaped too.
 */
export function escapeForScripts(values: InjectMap): InjectMap {
  const escapeText = (text: string) =>
    text.replace(unsafeCharacters, (character) => `&#${character.charCodeAt(0)};`);
  return Object.fromEntries(
    Object.entries(values).map(([name, value]) => [name, escapeText(String(value ?? ''))]),
  );
}
