/*
 * Lists the user's contact requests for one status at a time, received ones before sent ones. The
 * picker sets the status, the buckets read both lists for it, and each bucket draws its own cards.
 * The status is the only state that these components share.
 */
import './ContactRequestsList.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import type { ContactRequest, ContactRequestStatus } from '#app/types/records.ts';
import { useContactRequests, useRequestStatus } from '../shared/contacts/requestLists.ts';
import { jobTitles } from '../shared/networkingHelpers.ts';
import { contactRequestStatuses, StatusPicker } from '../shared/StatusPicker.tsx';
import { ContactRequestItem } from './ContactRequestItem.tsx';
import { Deferred } from './Deferred.tsx';

interface ContactRequestsListProps {
  /** The URL names one of the received requests. */
  onTargeted?(): void;
}

/** The invitations panel: received and sent contact requests, by status. */
export function ContactRequestsList({ onTargeted }: ContactRequestsListProps) {
  const [showStatus, setShowStatus] = useRequestStatus(onTargeted);
  // The key remounts the buckets when the status changes, so the growing lists start again from
  // the top instead of keeping the length reached under the former status.
  return (
    <div className="contactrequests">
      <StatusPicker choices={contactRequestStatuses} showStatus={showStatus} onChange={setShowStatus} />
      <Deferred>
        <ContactRequestBuckets key={showStatus} showStatus={showStatus} />
      </Deferred>
    </div>
  );
}

function ContactRequestBuckets({ showStatus }: { showStatus: ContactRequestStatus }) {
  const { received, sent } = useContactRequests(showStatus);
  // The notice needs both lists to be empty. If only one is, its bucket draws nothing and the
  // other stands alone.
  if (received.length + sent.length === 0)
    return (
      <AfterFirstSync>
        <EmptyState icon="velmar-inbox" i18n="networking.contactrequest.remark" />
      </AfterFirstSync>
    );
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

/**
 * Job titles are read once per bucket and passed down, so the cards need no lookup of their own.
 */
function Bucket({ i18n, requests, isReceived }: BucketProps) {
  const titles = useEventData(jobTitles, []);
  const { shown, endMarker } = useGrowingList(requests, i18n);
  // This return has to stay below the hooks: React needs the same hooks to run on each render, and
  // a bucket may go from empty to filled.
  if (requests.length === 0) return null;
  // Rows come from `shown`, which may be only part of the requests, and the end marker follows the
  // last of them. The key joins both ids, because one side is the user on each card in a bucket.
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
