/*
 * Joins a person's full name and company, leaving out an empty part with its separator.
 */
import { fullName } from '#app/helpers/records/personName.ts';
import type { Person } from '#app/types/records.ts';

export const nameWithCompany = (person: Person, separator: string): string =>
  [fullName(person), person.company].filter(Boolean).join(separator);
