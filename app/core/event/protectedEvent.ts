import type { EventDetail, Person } from '#app/types/records.ts';

/** A protected event shows its content to admitted users only. */

export function isProtected(event: EventDetail | null | undefined): boolean {
  return Boolean(event?.configuration?.companion?.requireAuthenticationForContent);
}

/** Admits registered users and anyone with a role in the event: a speaker need not be registered. */
export function isAdmitted(person: Person | null | undefined): boolean {
  return person?.isRegistered === true || Boolean(person?.kinds?.length);
}
