/*
 * Shows a searchable, filterable and paged list of attendees together with the exhibitor's booking
 * status. The filter widgets change a local filter set at once, and a delayed step turns it into
 * the query that useAttendees loads. Meeting actions refresh the attendees, while a booking
 * refreshes only the status. The field template arrives separately and supplies the column titles,
 * the cell formats and the types that the filters need.
 */
import './BlocBusinessMeetings.css';
import { useMemo, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { SearchField } from '#app/components/controls/SearchField.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { eventFrontApi } from '#app/data/endpoints/eventFrontApi.ts';
import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { debounced } from '#app/helpers/async/rateLimit.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import type { EntityFilterSet, ListFiltersSchema } from '#app/lists/filters/filterTypes.ts';
import { EntityFilters } from '#app/lists/widgets/EntityFilters.tsx';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { FilterExpression, QueryExpression } from '#app/types/filters.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { Label } from '#app/types/texts.ts';
import { useWorkspace } from '../../shell/partnerContext.ts';
import { useMeetingActions } from '../useMeetingActions.ts';
import { AttendeesListGrid } from './AttendeesListGrid.tsx';
import { attendeeExpression } from './attendeeRules.ts';
import { BookingStatus } from './BookingStatus.tsx';
import { type AttendeesQuery, pageSize, useAttendees } from './useAttendees.ts';

type BusinessMeetingsProps = BlocContentProps<{
  /** Keys of a person's fields. */
  columnsToDisplay?: string[];
  filters?: ListFiltersSchema;
  filterexpr?: FilterExpression[];
  disableSearch?: boolean;
  pagerPosition?: string;
  itemslabel?: Label;
}>;

/**
 * In milliseconds, counted by the debounce between a change of the filters and the new query.
 */
const filterDelay = 500;
/**
 * One shared array, because a new [] on each render would be a different fieldKeys value for the
 * memoised rows and for useAttendees.
 */
const noColumns: string[] = [];

/** The attendees whom the exhibitor can ask for a meeting. */
export function BlocBusinessMeetings(props: BusinessMeetingsProps) {
  return (
    <DynamicBloc {...props} className="dynamic-bloc-businessmeetings-participants">
      <BlocTitle {...props} />
      <BusinessMeetingAttendees {...props} />
    </DynamicBloc>
  );
}

function BusinessMeetingAttendees(props: BusinessMeetingsProps) {
  const { rm } = useWorkspace();
  const properties = props.template.properties ?? {};
  const { filters: schema, filterexpr } = properties;
  const fieldKeys = properties.columnsToDisplay ?? noColumns;
  const { translateCustom } = useI18nResource();

  const fields = useAsync(() => eventFrontApi.fieldtemplate(rm, 'person'), [rm]);
  const template = fields.value;
  // Keeps the same object until the template changes, so EntityFilters does not get a new schema
  // on each render. It stays undefined until the template is there, which also hides the widgets.
  const entitySchema = useMemo(() => template && { entityName: 'person', template }, [template]);
  // Holds what the fields show right now, whereas the query below holds what was last asked for.
  // Typing therefore stays immediate although loading waits.
  const [filterSet, setFilterSet] = useState<EntityFilterSet>({});
  const [query, setQuery] = useState<AttendeesQuery>({ page: 0 });
  // The state initialiser runs once, so all renders share one debounced function and its timer.
  // Creating it in the render would give each keystroke its own timer and a query of its own. The
  // page goes back to 0 because the old page number may not exist in the newly filtered list.
  const [applyFilters] = useState(() =>
    debounced((filters: QueryExpression) => setQuery({ page: 0, filters }), filterDelay),
  );
  const attendees = useAttendees(fieldKeys, query);
  const { rows, status, totalCount, isLoading } = attendees;
  const actions = useMeetingActions(attendees.refresh);

  function changeFilters(changed: EntityFilterSet) {
    setFilterSet(changed);
    // Until the template has loaded no field type is known, so only the search text can add a
    // condition.
    applyFilters(attendeeExpression(changed, schema?.textsearch, template));
  }
  // The field template is requested again only if it had failed, whereas the attendees are always
  // refreshed.
  function retry() {
    attendees.refresh();
    if (fields.status === 'error') fields.retry();
  }
  function turnTo(page: number) {
    // The pager may report the page that is already shown, because canReselect is set. In that
    // case the status is refreshed as well.
    if (page === attendees.page) attendees.refreshStatus();
    // Spreading the query keeps the current filters while the page changes.
    setQuery({ ...query, page });
  }

  // Rows that are already there stay visible during loading, and the pager shows the progress.
  // Missing and empty rows both lead to NoRows.
  return (
    <>
      <div className="attendeesfilters">
        {status && <BookingStatus status={status} onBooked={attendees.refreshStatus} />}
        {!properties.disableSearch && (
          <SearchField
            label={translateCustom('actions.search', schema?.textsearchPlaceholder)}
            value={filterSet.searchtext ?? ''}
            onChange={(searchtext) => changeFilters({ ...filterSet, searchtext })}
          />
        )}
        {entitySchema && (
          <div className="wrk-filters">
            <EntityFilters
              event={props.event}
              filters={filterSet}
              entitySchema={entitySchema}
              filtersSchema={schema}
              basePredicate={filterexpr && getPredicate(filterexpr)}
              onFiltersChanged={changeFilters}
            />
          </div>
        )}
      </div>
      {rows?.length ? (
        <AttendeesListGrid
          persons={rows}
          fieldKeys={fieldKeys}
          entityTemplate={template}
          status={status}
          actions={actions}
          pagerPosition={properties.pagerPosition}
          pager={{
            currentPage: attendees.page,
            pageCount: Math.ceil(totalCount / pageSize),
            pageSize,
            totalCount,
            loading: isLoading,
            label: properties.itemslabel,
            canReselect: true,
            swipedTo: turnTo,
          }}
        />
      ) : (
        <NoRows {...attendees} refresh={retry} />
      )}
    </>
  );
}

/**
 * The order of the checks matters: loading hides an earlier outcome, and a refused access is told
 * apart from a failure, which alone offers a retry. Only when none of these holds is the list
 * reported as empty.
 */
function NoRows({ isLoading, hasNoAccess, hasFailed, refresh }: ReturnType<typeof useAttendees>) {
  if (isLoading) return <Loader />;
  if (hasNoAccess)
    return <EmptyState icon="velmar-lock" i18n="partnerwrk.businessmeetings.grid.attendees.noaccess" />;
  if (hasFailed) return <ErrorState onRetry={refresh} />;
  return <EmptyState i18n="partnerwrk.businessmeetings.grid.attendees.nodatas" />;
}
