import type { Entity } from '../../model.ts';
import type { ApiCall } from '../../routes.ts';
import type { EventStore } from '../../store.ts';

/** Who sees whom in networking. */

export const isInNetworking = (person: Entity): boolean =>
  Boolean(person.isRegistered) && person.allowNetworking === true;

/** Whether the person has consented, and is of a kind that the event admits. */
export function isVisible(event: EventStore, person: Entity): boolean {
  const { networking } = (event.detail.configuration ?? {}) as {
    networking?: { allowedPersonKinds?: string[] };
  };
  const admitted = networking?.allowedPersonKinds ?? [];
  const kinds = (person.kinds ?? []) as string[];
  const isAdmitted = admitted.length === 0 || admitted.some((kind) => kinds.includes(kind));
  return isInNetworking(person) && isAdmitted;
}

/** The people whom the caller may see. Consent goes both ways: a caller who is not visible sees nobody. */
export function others({ event, me }: ApiCall): Entity[] {
  if (!isVisible(event, me)) return [];
  return event.all('person').filter((person) => person.id !== me.id && isVisible(event, person));
}

/** The caller's contact requests with people whom they may see. Nobody learns that they were excluded. */
export function requestsOf(call: ApiCall): Entity[] {
  const visible = new Set<unknown>(others(call).map(({ id }) => id));
  return call.event
    .all('contactrequest')
    .filter(({ personId, targetPersonId, status }) =>
      personId === call.me.id
        ? visible.has(targetPersonId)
        : targetPersonId === call.me.id && visible.has(personId) && status !== 'Exclude',
    );
}
