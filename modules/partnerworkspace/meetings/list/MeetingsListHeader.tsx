/*
 * Turns the grouped meetings into tabs and translates between the id of a tab and the selected
 * status, where undefined stands for all.
 */
import type { ReactNode } from 'react';
import { Tabs } from '#app/components/controls/Tabs.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { statusText } from '../participants.ts';
import type { GroupedMeetings } from './meetingListRules.ts';

interface MeetingsListHeaderProps extends GroupedMeetings {
  /** Undefined selects all. */
  selectedStatus: string | undefined;
  onSelect(status: string | undefined): void;
  children: ReactNode;
}

const all = 'all';

/** A tab with a count for each status, above the meetings of the selected one. */
export function MeetingsListHeader(props: MeetingsListHeaderProps) {
  const { meetings, meetingsByStatus, selectedStatus, onSelect, children } = props;
  const texts = useI18nResource();
  // Without meetings there is nothing to choose, so the children appear without tabs.
  if (meetings.length === 0) return children;
  // Three accepted and two requested meetings give tabs with 3, 2 and, last, 5. A meeting without
  // a status counts only in the last.
  const tabs = [...meetingsByStatus, [all, meetings] as const].map(([id, { length }]) => ({
    id,
    label: `${statusText(texts, id)} (${length})`,
  }));
  return (
    <Tabs
      tabs={tabs}
      selected={selectedStatus ?? all}
      onSelect={(id) => onSelect(id === all ? undefined : id)}
    >
      {children}
    </Tabs>
  );
}
