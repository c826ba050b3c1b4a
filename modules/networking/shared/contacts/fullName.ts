import type { Person } from '#app/types/records.ts';

/** Never falls back to the e-mail address, which other attendees must not see. */
export const fullName = ({ firstname, lastname }: Pick<Person, 'firstname' | 'lastname'>): string =>
  `${firstname ?? ''} ${lastname ?? ''}`.trim();
