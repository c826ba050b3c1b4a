/*
 * Runs `checkIfNetworkingAllowed` over a table of configurations and people. Each row holds the
 * expected result, the reason for the test's title, and the arguments of the call.
 */
import { expect, it } from 'vitest';
import type { NetworkingConfiguration, Person } from '#app/types/records.ts';
import { checkIfNetworkingAllowed } from './checkIfNetworkingAllowed.ts';

const open: NetworkingConfiguration = { hasNetworking: true };
const forSpeakers: NetworkingConfiguration = { hasNetworking: true, allowedPersonKinds: ['speaker'] };
const person = (overrides: Partial<Person>): Person => ({ id: 'P', allowNetworking: true, ...overrides });

// A row without a fifth value passes undefined, so the default `requireOptIn = true` applies. The
// same undecided person, with `allowNetworking: null`, is therefore refused in one row and
// accepted in the next, which passes false.
it.each<[allowed: boolean, why: string, NetworkingConfiguration | undefined, Person | null, boolean?]>([
  [true, 'a person who opted in', open, person({})],
  [false, 'a visitor', open, null],
  [false, 'a person who has not opted in yet', open, person({ allowNetworking: null })],
  [true, 'an eligible person when no opt-in is required', open, person({ allowNetworking: null }), false],
  [false, 'an event without networking', {}, person({})],
  [true, 'one of the allowed kinds', forSpeakers, person({ kinds: ['attendee', 'speaker'] })],
  [false, 'another kind', forSpeakers, person({ kinds: ['attendee'] })],
  [true, 'an empty list of kinds', { ...open, allowedPersonKinds: [] }, person({})],
])('%s for %s', (allowed, _why, configuration, candidate, requireOptIn) => {
  expect(checkIfNetworkingAllowed(configuration, candidate, requireOptIn)).toBe(allowed);
});
