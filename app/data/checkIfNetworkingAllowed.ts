import type { NetworkingConfiguration, Person } from '#app/types/records.ts';

/** Whether the person has joined the event's networking or, without `requireOptIn`, is eligible to join. */
export function checkIfNetworkingAllowed(
  networking: NetworkingConfiguration | null | undefined,
  person: Person | null | undefined,
  requireOptIn = true,
): boolean {
  if (!person || !networking?.hasNetworking) return false;
  if (requireOptIn && person.allowNetworking !== true) return false;
  const allowedKinds = networking.allowedPersonKinds ?? [];
  return allowedKinds.length === 0 || allowedKinds.some((kind) => person.kinds?.includes(kind));
}
