/*
 * Loads the exhibitor's meetings in one request and does the rest in the browser: it sets apart
 * those that await a response, then searches the others, groups them by status and cuts out a
 * page. Each step works on the result of the one before. The filter by team member is part of the
 * request, so changing it loads again, while search, tab and page do not.
 */
import './BusinessMeetingsList.css';
import { useMemo, useRef, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { reportLoadFailure } from '#app/components/overlays/failures.ts';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { Pager } from '#app/lists/pager/Pager.tsx';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { scrollPageToTop } from '#app/pages/page/scrollPageToTop.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { useWorkspace } from '../../shell/partnerContext.ts';
import { canContact } from '../invitationQuota.ts';
import { useMeetingActions } from '../useMeetingActions.ts';
import { useOutdatedToast } from '../useOutdatedToast.ts';
import type { MemberFilterEntry } from './BusinessMeetingListExhibitorAccountsFilter.tsx';
import { MeetingsListFilters } from './MeetingsListFilters.tsx';
import { MeetingsListGrid } from './MeetingsListGrid.tsx';
import { MeetingsListHeader } from './MeetingsListHeader.tsx';
import { downloadFeedbacks, downloadMeetings } from './meetingExports.ts';
import { groupByStatus, searchMeetings, splitMeetings } from './meetingListRules.ts';

const defaultPageSize = 20;

const selects = {
  $all: true,
  meetingPersons: {
    $all: true,
    exhibitorAccount: { exhibitorId: true },
    person: { id: true, firstname: true, lastname: true, company: true, jobTitle: true, mail: true },
  },
  exhibitor: { id: true },
  timeslots: { $all: true, room: { name: true } },
};

async function loadMeetings(rm: RequestManagers, exhibitorId: string, members: MemberFilterEntry[]) {
  const ids = members.map(({ id }) => id);
  // A meeting matches if at least one of its participants is a chosen account. An empty choice
  // sends no filter.
  const filters =
    ids.length > 0 ? { meetingPersons: { $any: { exhibitorAccountId: { $in: ids } } } } : undefined;
  const { data } = await partnerFrontApi.getExhibitorMeetings(rm, exhibitorId, { filters, selects });
  // The members array is returned with its meetings so that Meetings can tell by identity which
  // choice the result belongs to.
  return { members, ...splitMeetings(data, exhibitorId) };
}

/** All of the exhibitor's meetings, below the requests that wait for its response. */
export function BusinessMeetingsList(props: BlocContentProps<{ pageSize?: number }>) {
  const texts = useI18nResource();
  const { rm, exhibitorId } = useWorkspace();
  // DynamicBloc and BlocTitle get the same actions and handlers. The handlers stand in the order
  // of the actions, so a new export needs the same position in both arrays.
  const downloads = {
    actions: [
      { label: 'partnerwrk.meetings.downloadmeetings', displayOptions: { isSecondary: true } },
      { label: 'partnerwrk.meetings.downloadfeedbacks', displayOptions: { isSecondary: true } },
    ],
    onActionsClick: [downloadMeetings, downloadFeedbacks].map(
      (download) => () => download(rm, exhibitorId, texts).catch(reportLoadFailure(texts)),
    ),
  };
  return (
    <DynamicBloc {...props} {...downloads} className="dynamic-bloc-meetings">
      <BlocTitle {...props} {...downloads} />
      <Meetings pageSize={props.template.properties?.pageSize || defaultPageSize} />
    </DynamicBloc>
  );
}

function Meetings({ pageSize }: { pageSize: number }) {
  const { rm, exhibitorId, settings } = useWorkspace();
  const [members, setMembers] = useState<MemberFilterEntry[]>([]);
  const [search, setSearch] = useState('');
  const [selectedStatus, setSelectedStatus] = useState<string>();
  const [page, setPage] = useState(0);
  const list = useRef<HTMLDivElement>(null);

  const loading = useAsync(() => loadMeetings(rm, exhibitorId, members), [rm, exhibitorId, members], {
    keepPrevious: true,
  });
  // Not requested unless business meetings are enabled in the settings. While the value is
  // undefined, canContact answers true.
  const quota = useAsync(
    () => partnerFrontApi.getExhibitorBusinessMeetingStatus(rm, exhibitorId),
    [rm, exhibitorId],
    { enabled: Boolean(settings?.exhibitors?.businessMeetingConfig?.enabled) },
  );
  // Handing over retry lets an action reload the list with the current members.
  const actions = useMeetingActions(loading.retry);

  // A refresh keeps the list on screen; the list of another member does not stay.
  const loaded = loading.value?.members === members ? loading.value : undefined;
  useOutdatedToast(loaded !== undefined && loading.status === 'error');
  // Setting state during the render makes React render again at once, before an empty tab appears.
  // The test uses loaded.meetings and not the search result, so a search that hides the selected
  // status does not reset the tab.
  if (loaded && selectedStatus && !loaded.meetings.some(({ status }) => status === selectedStatus)) {
    setSelectedStatus(undefined);
  }
  // Searching comes before grouping, so the counts on the tabs are those of the matches. Grouping
  // relies on the order by start that splitMeetings has made and the search keeps.
  const found = useMemo(
    () => groupByStatus(searchMeetings(loaded?.meetings ?? [], search)),
    [loaded, search],
  );
  const listed = selectedStatus ? (found.meetingsByStatus.get(selectedStatus) ?? []) : found.meetings;
  const pageCount = Math.ceil(listed.length / pageSize);
  // Keeps the page in range when the list shrinks: 41 meetings at 20 per page have 2 as their last
  // index, and once one is gone, pageCount is 2 and index 2 becomes 1. An empty list has pageCount
  // 0, and Math.max turns the resulting -1 into 0.
  const currentPage = Math.max(0, Math.min(page, pageCount - 1));

  // Wraps a setter so that a new choice starts at the first page. MeetingsListFilters keeps the
  // onSearch of the first render, which works because React state setters never change.
  const fromFirstPage =
    <T,>(set: (value: T) => void) =>
    (value: T) => {
      set(value);
      setPage(0);
    };
  function turnTo(index: number) {
    setPage(index);
    scrollPageToTop(list.current);
  }

  return (
    <div ref={list} className="meetingslist">
      <MeetingsListFilters
        members={members}
        onMembersChange={fromFirstPage(setMembers)}
        onSearch={fromFirstPage(setSearch)}
      />
      {!loaded && (loading.status === 'error' ? <ErrorState onRetry={loading.retry} /> : <Loader />)}
      {loaded && loaded.meetingsToValidate.length > 0 && (
        <section className="tovalidate">
          <AppTextLabel component="h3" className="wrk-heading" i18n="partnerwrk.meetings.tovalidate" />
          <MeetingsListGrid actions={actions} meetings={loaded.meetingsToValidate} displayAcceptAction />
        </section>
      )}
      {loaded && (
        <section>
          <MeetingsListHeader
            {...found}
            selectedStatus={selectedStatus}
            onSelect={fromFirstPage(setSelectedStatus)}
          >
            {listed.length === 0 && (
              <EmptyState icon="velmar-calendar" i18n="partnerwrk.businessmeetings.grid.meeting.nodatas" />
            )}
            <MeetingsListGrid
              actions={actions}
              meetings={listed.slice(currentPage * pageSize, (currentPage + 1) * pageSize)}
              canContactBusinessMeeting={canContact(quota.value)}
            />
            <Pager
              currentPage={currentPage}
              pageCount={pageCount}
              pageSize={pageSize}
              totalCount={listed.length}
              label="partnerwrk.businessmeetings.grid.meeting.pager"
              swipedTo={turnTo}
            />
          </MeetingsListHeader>
        </section>
      )}
    </div>
  );
}
