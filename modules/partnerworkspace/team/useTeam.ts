/*
 * Loads the exhibitor with its accounts and quotas, and separately the person kinds that give the
 * quotas their titles. Both results are combined into the quotas that the list, the filter and the
 * modals share. A failure of the person kinds alone does not hide the accounts.
 */
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { partnerApi } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import type { BadgeQuotas } from './badgeQuotas.ts';

const expands = ['exhibitoraccounts', 'exhibitoraccounts.person', 'badgequotainfos'];
/**
 * One shared array keeps the fallback identical between renders, so memos that depend on the
 * quotas are not recomputed.
 */
const none: never[] = [];

/** The exhibitor's accounts and badge quotas. The list stays visible while it reloads. */
export function useTeam() {
  const { rm, exhibitorId } = useWorkspace();
  const team = useAsync(
    async () => {
      const [exhibitor] = await partnerApi.partnerDataSource(rm, exhibitorId).query({}, expands);
      if (!exhibitor) throw new Error(`Partner workspace, exhibitor not found for id ${exhibitorId}`);
      return exhibitor;
    },
    [rm, exhibitorId],
    {
      keepPrevious: true,
      onError: (error) =>
        getLogger('Data').error(`Partner workspace, accounts not found for id ${exhibitorId}`, error),
    },
  );
  const kinds = useAsync(() => partnerApi.personKindsPartners(rm, exhibitorId), [rm, exhibitorId]);
  const quotas: BadgeQuotas = {
    badgeQuotaInfos: team.value?.badgeQuotaInfos ?? none,
    personKinds: kinds.value ?? none,
  };
  return {
    isLoading: (team.status === 'loading' && !team.value) || kinds.status === 'loading',
    /** Undefined after a failure: an outdated list would contradict the change that was just made. */
    accounts: team.status === 'error' ? undefined : team.value?.exhibitorAccounts,
    quotas,
    reload: team.retry,
    // The person kinds are requested again only after their own failure, whereas reload leaves
    // them alone.
    retry() {
      team.retry();
      if (kinds.status === 'error') kinds.retry();
    },
  };
}
