import { expect, it } from 'vitest';
import type { NetworkingConfiguration, Person } from '#app/types/records.ts';
import { checkIfNetworkingAllowed } from './checkIfNetworkingAllowed.ts';

const open: NetworkingConfiguration = { hasNetworking: true };
const forSpeakers: NetworkingConfiguration = { hasNetworking: true, allowedPersonKinds: ['speaker'] };
const person = (more: Partial<Person>): Person => ({ id: 'P', allowNetworking: true, ...more });

it.each<[allowed: boolean, why: string, NetworkingConfiguration | undefined, Person | null, boolean?]>([
  [true, 'whoever takes part', open, person({})],
  [false, 'a visitor', open, null],
  [false, 'whoever has not chosen yet', open, person({ allowNetworking: null })],
  [true, 'whoever may choose', open, person({ allowNetworking: null }), false],
  [false, 'an event without networking', {}, person({})],
  [true, 'one of the admitted kinds', forSpeakers, person({ kinds: ['attendee', 'speaker'] })],
  [false, 'another kind', forSpeakers, person({ kinds: ['attendee'] })],
  [true, 'an empty list of kinds', { ...open, allowedPersonKinds: [] }, person({})],
])('%s for %s', (allowed, _why, configuration, who, requireOptIn) => {
  expect(checkIfNetworkingAllowed(configuration, who, requireOptIn)).toBe(allowed);
});
