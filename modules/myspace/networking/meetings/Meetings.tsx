/*
 * Lists the user's meeting requests for one status at a time, in a received and a sent group. The
 * status picked at the top is the only state here; changing it makes groupMeetings select again
 * from the local user data. Each group becomes a growing list of cards and disappears when empty.
 * If both are empty, a message appears after the first sync.
 */
import '../cardLists.css';
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';
import type { Meeting, MeetingStatus } from '#app/types/records.ts';
import { StatusPicker } from '#modules/networking/shared/StatusPicker.tsx';
import type { MySpaceModuleProps } from '../../mySpaceTypes.ts';
import { MeetingItem } from './MeetingItem.tsx';
import type { MeetingItemProps } from './MeetingItemActions.tsx';
import { groupMeetings, meetingStatuses } from './meetingRules.ts';

/**
 * Stands in while there is no user data, so that both groups can be read without a check.
 */
const noMeetings = { received: [], sent: [] };

/** The meeting requests that the user has received and sent, by status. */
export function Meetings({ datacontext, style }: Pick<MySpaceModuleProps, 'datacontext' | 'style'>) {
  const [status, setStatus] = useState<MeetingStatus>('Requested');
  // The status belongs in the dependencies, as the selector would otherwise go on using the
  // earlier one.
  const { received, sent } =
    useUserData((data) => groupMeetings(data.meetings.data, status, data.userId), [status]) ?? noMeetings;
  return (
    <div className="user-meetings myspace-cardlists" style={style}>
      <StatusPicker
        className="meetingrequestsfilters blocitem bloc-lightborder"
        choices={meetingStatuses}
        showStatus={status}
        onChange={setStatus}
      />
      <Group
        i18n="networking.meetings.received"
        meetings={received}
        isOwner={false}
        datacontext={datacontext}
      />
      <Group i18n="networking.meetings.sended" meetings={sent} isOwner datacontext={datacontext} />
      {received.length + sent.length === 0 && (
        <AfterFirstSync>
          <EmptyState icon="velmar-calendar" i18n="networking.meetings.empty" />
        </AfterFirstSync>
      )}
    </div>
  );
}

/**
 * Everything but the meeting itself is the same for a whole group, so it is passed once and spread
 * onto the cards.
 */
interface GroupProps extends Omit<MeetingItemProps, 'meeting'> {
  i18n: string;
  meetings: readonly Meeting[];
}

/**
 * The heading's text key also serves as the list id, which differs between the two groups. The
 * empty check comes after useGrowingList because a hook may not be skipped between renders.
 */
function Group({ i18n, meetings, ...card }: GroupProps) {
  const { shown, endMarker } = useGrowingList(meetings, i18n);
  if (meetings.length === 0) return null;
  return (
    <>
      <AppTextLabel component="h2" className="separator" i18n={i18n} />
      <div className="cards">
        {shown.map((meeting) => (
          <PartBoundary key={meeting.id} name="meeting" record={meeting}>
            <MeetingItem meeting={meeting} {...card} />
          </PartBoundary>
        ))}
      </div>
      {endMarker}
    </>
  );
}
