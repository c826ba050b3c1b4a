/*
 * Loads four things side by side: the exhibitor's meetings, one page of attendees, the number of
 * attendees that match the filters, and the meeting status. The first two are joined into rows by
 * attendeeRow, so rows need both. Each request has its own dependencies, so turning a page does
 * not load the meetings or the status again.
 */
import { useCallback, useMemo } from 'react';
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { order } from '#app/data/filters/expressionBuilders.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import type { QueryExpression } from '#app/types/filters.ts';
import { useWorkspace } from '../../shell/partnerContext.ts';
import { useOutdatedToast } from '../useOutdatedToast.ts';
import { attendeeRow, attendeeSelects } from './attendeeRules.ts';

export const pageSize = 20;

const orders = order([(by) => by.By('lastname').Asc()]);

const meetingSelects = {
  $all: false,
  status: true,
  meetingCreationDate: true,
  lastContactDate: true,
  id: true,
  meetingPersons: { status: true, notes: true, exhibitorAccountId: true, personId: true },
};

const keep = { keepPrevious: true };

/** A new object loads its page, even the one that is shown. */
export interface AttendeesQuery {
  page: number;
  filters?: QueryExpression | undefined;
}

/** One page of the attendees whom an exhibitor may meet. What was loaded stays until it is replaced. */
export function useAttendees(fieldKeys: readonly string[], query: AttendeesQuery) {
  const { rm, exhibitorId } = useWorkspace();
  const { filters } = query;
  const meetings = useAsync(
    () => partnerFrontApi.getExhibitorBusinessMeetings(rm, exhibitorId, { selects: meetingSelects }),
    [rm, exhibitorId],
    keep,
  );
  const people = useAsync(
    async () => {
      const { data } = await partnerFrontApi.getExhibitorBusinessMeetingPerson(rm, exhibitorId, {
        selects: attendeeSelects(fieldKeys),
        orders,
        page: { index: query.page, size: pageSize, returnTotalCount: true },
        filters: query.filters,
      });
      // The page index is returned with its rows: if page 3 fails to load while the rows of page 2
      // stay, the hook can still report 2.
      return { data, page: query.page };
    },
    [rm, exhibitorId, fieldKeys, query],
    keep,
  );
  // Depends on the filters alone, not on the whole query, so a new page with the same filters
  // object does not count again.
  const count = useAsync(
    () => partnerFrontApi.getExhibitorBusinessMeetingPersonCount(rm, exhibitorId, { filters }),
    [rm, exhibitorId, filters],
    keep,
  );
  const status = useAsync(
    () => partnerFrontApi.getExhibitorBusinessMeetingStatus(rm, exhibitorId),
    [rm, exhibitorId],
    keep,
  );

  const rows = useMemo(() => {
    // The rows stay undefined until both requests have delivered; an empty list of people gives an
    // empty array instead.
    const known = meetings.value?.data;
    return known && people.value?.data.map((person) => attendeeRow(person, known));
  }, [meetings.value, people.value]);

  const refresh = useCallback(() => {
    for (const retry of [meetings.retry, people.retry, count.retry, status.retry]) retry();
  }, [meetings.retry, people.retry, count.retry, status.retry]);

  // Count and status are left out, as the rows can be shown without them. As long as they have no
  // value, totalCount is 0 and status undefined.
  const statuses = [meetings.status, people.status];
  const isLoading = statuses.includes('loading');
  const hasFailed = statuses.includes('error');
  useOutdatedToast(hasFailed && !isLoading && Boolean(rows?.length));
  return {
    rows,
    /** After a failure, the page of the rows that have stayed. */
    page: people.status === 'error' ? (people.value?.page ?? 0) : query.page,
    totalCount: count.value ?? 0,
    status: status.value,
    isLoading,
    hasFailed,
    hasNoAccess: people.error instanceof Response && people.error.status === 403,
    refresh,
    refreshStatus: status.retry,
  };
}
