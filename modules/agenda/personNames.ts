import type { Person } from '#app/types/records.ts';

export const fullName = ({ firstname, lastname }: Person): string =>
  `${firstname ?? ''} ${lastname ?? ''}`.trim();

export const nameWithCompany = (person: Person, separator: string): string =>
  [fullName(person), person.company].filter(Boolean).join(separator);
