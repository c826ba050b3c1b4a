import { useEffect, useEffectEvent, useState } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { parseQuery } from '#app/helpers/urls/queryString.ts';
import type { ContactRequest, ContactRequestStatus } from '#app/types/records.ts';
import { receivedRequests, sentRequests } from '../networkingHelpers.ts';
import { contactRequestStatuses } from '../StatusPicker.tsx';

/** Links name a request by its sender ("from") or by its recipient ("targeting"). */
function findTargeted(received: readonly ContactRequest[], search: string) {
  const { from, targeting } = parseQuery(search);
  return received.find(
    ({ personId, targetPersonId }) =>
      (from && sameId(personId, String(from))) || (targeting && sameId(targetPersonId, String(targeting))),
  );
}

/** The status filter of a list of contact requests. It moves to the received request that the URL names. */
export function useRequestStatus(onTargeted?: () => void) {
  const [showStatus, setShowStatus] = useState<ContactRequestStatus>('Requested');
  const { search, key } = useRouter().route.location;
  const targeted = useUserData((data) => findTargeted(data.receivedContactRequests.data, search), [search]);

  const showTargeted = useEffectEvent(() => {
    const choice = contactRequestStatuses.find(({ status }) => status === targeted?.status);
    if (!choice) return;
    setShowStatus(choice.status);
    onTargeted?.();
  });
  // The request may only arrive with a later sync. Answering it must not move the filter.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each navigation, once its request is known
  useEffect(() => showTargeted(), [key, Boolean(targeted)]);
  return [showStatus, setShowStatus] as const;
}

function newestFirst(requests: ContactRequest[], timeZone: string | undefined): ContactRequest[] {
  const timeOf = ({ creationDate }: ContactRequest) => eventInstant(creationDate ?? '', timeZone) || 0;
  return requests.sort((a, b) => timeOf(b) - timeOf(a));
}

/** The user's contact requests of one status, newest first. */
export function useContactRequests(status: ContactRequestStatus) {
  const timeZone = useEventTimeZone();
  const requests = useUserData(
    (data) => ({
      received: newestFirst(receivedRequests(data, status), timeZone),
      sent: newestFirst(sentRequests(data, status), timeZone),
    }),
    [status, timeZone],
  );
  return requests ?? { received: [], sent: [] };
}
