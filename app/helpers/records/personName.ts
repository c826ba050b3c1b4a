import type { Person } from '#app/types/records.ts';

type Named = Pick<Person, 'firstname' | 'lastname'>;

/** For what other attendees see: it never falls back to the e-mail address. */
export const fullName = ({ firstname, lastname }: Named): string =>
  `${firstname ?? ''} ${lastname ?? ''}`.trim();

/** For the user's own record and an exhibitor's team: a person without a name is shown by their e-mail address. */
export const nameOrMail = (person: Named & Pick<Person, 'mail'>): string =>
  fullName(person) || person.mail || '';
