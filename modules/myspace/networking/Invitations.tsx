/*
 * Shows received and sent contact requests in two groups, narrowed by one status picker. The
 * chosen status feeds useContactRequests, whose two lists go to Group, and a group without
 * requests leaves out its heading too. The empty state therefore appears only when both lists are
 * empty.
 */
import './cardLists.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import type { ContactRequest } from '#app/types/records.ts';
import { useContactRequests, useRequestStatus } from '#modules/networking/shared/contacts/requestLists.ts';
import { contactRequestStatuses, StatusPicker } from '#modules/networking/shared/StatusPicker.tsx';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { ContactRequestItem } from './ContactRequestItem.tsx';
import { StaggeredList } from './StaggeredList.tsx';

const timing = { delay: 150, max: 3000, timeout: 600 };

/** The contact requests that the user has received and sent, by status. */
export function Invitations({ style }: Pick<MySpaceModuleProps, 'style'>) {
  const [status, setStatus] = useRequestStatus();
  // The status is also part of each group's key below, so picking another one remounts both groups
  // and their staggered lists start afresh instead of updating in place.
  const { received, sent } = useContactRequests(status);
  return (
    <div className="invitations-list myspace-cardlists" style={style}>
      <StatusPicker
        className="contactrequestfilters blocitem bloc-lightborder"
        choices={contactRequestStatuses}
        showStatus={status}
        onChange={setStatus}
      />
      <Group
        key={`received ${status}`}
        i18n="networking.contactrequest.received"
        requests={received}
        isReceived
      />
      <Group
        key={`sent ${status}`}
        i18n="networking.contactrequest.sended"
        requests={sent}
        isReceived={false}
      />
      {received.length + sent.length === 0 && (
        <AfterFirstSync>
          <EmptyState icon="velmar-inbox" i18n="networking.contactrequest.remark" />
        </AfterFirstSync>
      )}
    </div>
  );
}

interface GroupProps {
  i18n: string;
  requests: readonly ContactRequest[];
  /**
   * Passed on to each card, where it selects the person shown and allows the answer buttons.
   */
  isReceived: boolean;
}

/**
 * The heading's text key doubles as the list's id, which keeps the ids of the received and sent
 * lists apart.
 */
function Group({ i18n, requests, isReceived }: GroupProps) {
  // Returns before the heading, so with 2 received and 0 sent requests only the received heading
  // appears.
  if (requests.length === 0) return null;
  return (
    <>
      <AppTextLabel component="h2" className="separator" i18n={i18n} />
      <StaggeredList items={requests} listId={i18n} className="cards" timing={timing}>
        {(request) => (
          <ContactRequestItem
            key={`${request.personId}${request.targetPersonId}`}
            request={request}
            isReceived={isReceived}
          />
        )}
      </StaggeredList>
    </>
  );
}
