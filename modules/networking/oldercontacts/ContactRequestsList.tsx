import './ContactRequestsList.css';
import { useEffect, useEffectEvent, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { useRouter } from '#app/components/router.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { useEventData, useUserData } from '#app/data/storage/useLocalData.ts';
import { parseQuery } from '#app/helpers/queryString.ts';
import type { ContactRequest, ContactRequestStatus } from '#app/types/records.ts';
import { jobTitles } from '../shared/networkingHelpers.ts';
import { contactRequestStatuses, StatusPicker } from '../shared/StatusPicker.tsx';
import { ContactRequestItem } from './ContactRequestItem.tsx';
import { Deferred } from './Deferred.tsx';

interface ContactRequestsListProps {
  /** The URL names one of the received requests. */
  onTargeted?(): void;
}

/** Links name a request by its sender ("from") or by its recipient ("targeting"). */
function findTargeted(received: readonly ContactRequest[], search: string) {
  const { from, targeting } = parseQuery(search);
  return received.find(
    ({ personId, targetPersonId }) =>
      (from && personId === from) || (targeting && targetPersonId === targeting),
  );
}

/** The invitations panel: received and sent contact requests, by status. */
export function ContactRequestsList({ onTargeted }: ContactRequestsListProps) {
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

  return (
    <div className="contactrequests">
      <StatusPicker choices={contactRequestStatuses} showStatus={showStatus} onChange={setShowStatus} />
      <Deferred>
        <ContactRequestBuckets key={showStatus} showStatus={showStatus} />
      </Deferred>
    </div>
  );
}

const timeOf = ({ creationDate }: ContactRequest) => Date.parse(creationDate ?? '') || 0;

const newestWithStatus = (requests: readonly ContactRequest[], status: ContactRequestStatus) =>
  requests.filter((request) => request.status === status).sort((a, b) => timeOf(b) - timeOf(a));

function ContactRequestBuckets({ showStatus }: { showStatus: ContactRequestStatus }) {
  const received =
    useUserData((data) => newestWithStatus(data.receivedContactRequests.data, showStatus), [showStatus]) ??
    [];
  const sent =
    useUserData((data) => newestWithStatus(data.sendedContactRequests.data, showStatus), [showStatus]) ?? [];
  if (received.length + sent.length === 0)
    return <EmptyState icon="velmar-inbox" i18n="networking.contactrequest.remark" />;
  return (
    <>
      <Bucket i18n="networking.contactrequest.received" requests={received} isReceived />
      <Bucket i18n="networking.contactrequest.sended" requests={sent} isReceived={false} />
    </>
  );
}

interface BucketProps {
  i18n: string;
  requests: readonly ContactRequest[];
  isReceived: boolean;
}

function Bucket({ i18n, requests, isReceived }: BucketProps) {
  const titles = useEventData(jobTitles, []);
  const { shown, endMarker } = useGrowingList(requests, i18n);
  if (requests.length === 0) return null;
  return (
    <div className="bucket">
      <AppTextLabel component="h4" className="bloc-lighttext" i18n={i18n} />
      {shown.map((request) => (
        <ContactRequestItem
          key={`${request.personId}${request.targetPersonId}`}
          contactrequest={request}
          isReceived={isReceived}
          jobTitles={titles}
        />
      ))}
      {endMarker}
    </div>
  );
}
