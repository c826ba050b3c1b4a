/*
 * Shows a team's leads one server page at a time and opens a lead in a modal. Two requests run
 * side by side: the current page of leads, and the template that describes a lead's fields.
 * `renderLeads` merges their states into one view, and the row click passes the lead and the
 * template to `EditPartnerScan`. The page index lives here, and changing it triggers the next
 * query.
 */
import './leads.css';
import { useRef, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import { scrollPageToTop } from '#app/pages/page/scrollPageToTop.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import { newestScansFirst, partnerApi } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { useOpenModal } from '../shell/WorkspaceModal.tsx';
import { EditPartnerScan } from './EditPartnerScan.tsx';
import { LeadList, LeadPager } from './LeadList.tsx';
import { useLeadActions } from './useLeadActions.ts';

const pageSize = 50;
/**
 * `LeadList` reads both relations: the scanned person, and the person behind the account that
 * scanned.
 */
const expands = ['Person', 'ExhibitorAccount.Person'];

const options = {
  keepPrevious: true,
  onError: (error: unknown) => getLogger('Data').error('error getting partner scans', error),
};

/** The leads of the whole team, a page at a time from the server. */
export function BlocPartnerScans(props: BlocContentProps) {
  const { rm, exhibitorId } = useWorkspace();
  const openModal = useOpenModal();
  const content = useRef<HTMLDivElement>(null);
  const [page, setPage] = useState(0);
  const leads = useAsync(
    () =>
      partnerApi
        .partnerLeadsDataSource(rm, exhibitorId)
        .query(
          { order: newestScansFirst, page: { index: page, size: pageSize, returnTotalCount: true } },
          expands,
        ),
    [rm, exhibitorId, page],
    options,
  );
  const template = useAsync(
    () => partnerApi.partnerLeadsDataSource(rm, exhibitorId).entitytemplate(true),
    [rm, exhibitorId],
    options,
  );
  const titleActions = useLeadActions(template.retry);

  // The ref points at the bloc's content, so the reader starts the new page at its first row.
  function showPage(index: number) {
    setPage(index);
    scrollPageToTop(content.current);
  }

  // The error view can stem from either request, so both are asked again.
  function retry() {
    leads.retry();
    template.retry();
  }

  function renderLeads() {
    const entitytemplate = template.value;
    // A failed template matters here just when there is no earlier one to use; leads must have
    // loaded for the current page.
    if (leads.status === 'error' || (template.status === 'error' && !entitytemplate)) {
      return <ErrorState onRetry={retry} />;
    }
    if (leads.status !== 'success' || !entitytemplate) return <Loader />;
    if (leads.value.page.length === 0)
      return <EmptyState icon="velmar-scan-line" i18n="partnerwrk.scans.noscan" />;
    return (
      <LeadList
        leads={leads.value.page}
        onOpen={(scan) => openModal('editpartnerscanmodal', EditPartnerScan, { scan, entitytemplate })}
      />
    );
  }

  // The pager sits outside `renderLeads` and doesn't look at the status. With 120 leads it gets
  // ceil(120 / 50) = 3 pages; without a value it gets 0 and draws nothing.
  return (
    <DynamicBloc {...props} className="dynamic-bloc-partnerscans">
      <BlocTitle {...props} {...titleActions} />
      <div ref={content} className="bloc-content">
        {renderLeads()}
        <LeadPager
          page={page}
          pageCount={Math.ceil((leads.value?.totalCount ?? 0) / pageSize)}
          onChange={showPage}
        />
      </div>
    </DynamicBloc>
  );
}
