import type { EventDetail, Person } from '#app/types/records.ts';

/** Some events show their content to their own people only. */

export function isProtected(event: EventDetail | null | undefined): boolean {
  return Boolean(event?.configuration?.companion?.requireAuthenticationForContent);
}

/** Registered people, and whoever has a part in the event: a speaker need not be registered. */
export function isAdmitted(person: Person | null | undefined): boolean {
  return person?.isRegistered === true || Boolean(person?.kinds?.length);
}
