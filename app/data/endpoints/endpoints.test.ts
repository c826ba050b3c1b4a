import { expect, it, vi } from 'vitest';
import type { RequestManagers } from '#app/types/requests.ts';
import { contactRequestApi } from './contactRequestApi.ts';
import { eventMessageApi } from './eventMessageApi.ts';
import { personApi } from './personApi.ts';
import { sessionApi } from './sessionApi.ts';
import { GatheringTypes, timeslotApi } from './timeslotApi.ts';

/** Checks the exact requests in cases where the sandbox would also accept a wrong one. */

const json = { headers: { 'Content-Type': 'application/json' } };
/**
 * A fixed UTC instant, so that the expected query text is the same in every time zone.
 */
const date = new Date('2030-05-01T10:00:00Z');

// `rest` lists what must follow the path. Rows that go through `get` expect an explicit undefined,
// because it passes its options on even when there are none. The `accept` row lists nothing,
// because `post` passes the path alone.
it.each<[path: string, call: (rm: RequestManagers) => unknown, ...rest: unknown[]]>([
  [
    'person/front/me?currentLng=fr&currentDateLng=fr-ca&expand=',
    (rm) => personApi.me(rm, 'fr', 'fr-ca', []),
    undefined,
  ],
  [
    'person/front/me?currentLng=fr&currentDateLng=fr&expand=a&expand=b',
    (rm) => personApi.me(rm, 'fr', 'fr', ['a', 'b'], 5000),
    { timeout: 5000 },
  ],
  [
    'person/front/search?search=J%C3%BCrgen%20%26%20Co',
    (rm) => personApi.search(rm, 'Jürgen & Co'),
    undefined,
  ],
  ['contactrequest/front/received', (rm) => contactRequestApi.received(rm), undefined],
  [
    'contactrequest/front/received?fromDate=2030-05-01T10:00:00.000Z',
    (rm) => contactRequestApi.received(rm, date),
    undefined,
  ],
  ['contactrequest/front/accept/..%2F..%2Fme', (rm) => contactRequestApi.accept(rm, '../../me')],
  ['session/front/S1/register', (rm) => sessionApi.registerToSession(rm, 'S1'), '', json],
  [
    'timeslot/front/availableDates?threadId=T&capacity=2&gatheringType=2',
    (rm) => timeslotApi.availableDates(rm, 'T', 2, GatheringTypes.Meeting),
    undefined,
  ],
  [
    'timeslot/front/availableDates',
    (rm) => timeslotApi.availableDates(rm, null, 0, GatheringTypes.All),
    undefined,
  ],
  [
    'eventmessage/front',
    (rm) => eventMessageApi.addEventMessageLite(rm, 'a', null, null, { text: 'x' }),
    '{"text":"x","replyToId":null,"picture":null}',
    json,
  ],
])('requests %s', (path, call, ...rest) => {
  // The call below is not awaited, so the request must be made synchronously for the check to see
  // it.
  const request = vi.fn(async () => null);
  // GET and POST share one mock, so the table does not tell the methods apart. There is no
  // `apiFront` here, so a method that needs it cannot be tested in this table.
  call({ apiv2: { getEventJson: request, postEventJson: request } } as unknown as RequestManagers);
  expect(request).toHaveBeenCalledExactlyOnceWith(path, ...rest);
});
