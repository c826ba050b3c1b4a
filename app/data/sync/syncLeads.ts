import { scanApi } from '#app/data/endpoints/scanApi.ts';
import type { ExhibitorAccountRole, ExhibitorScan } from '#app/types/records.ts';
import { lastSyncDate, stampSync } from './lastSyncs.ts';
import type { UserCollectionSync } from './userSyncEngine.ts';

const scanningRoles: ExhibitorAccountRole[] = ['ADMIN', 'ALLOWSCAN'];

/** Syncs the user's own leads and those of every exhibitor that the user scans for. */
export const syncLeads: UserCollectionSync = async (rm, logger, configuration, repository, force) => {
  const accounts = repository.userDetail.data[0]?.exhibitorAccounts ?? [];
  const hasOwnLeads = configuration?.registered?.allowRegisteredScan === true;
  if (accounts.length === 0 && !hasOwnLeads) return false;

  const startedAt = new Date();
  const since = force ? undefined : lastSyncDate(repository, 'leads');
  const exhibitorIds = accounts
    .filter(({ roles }) => roles?.some((role) => scanningRoles.includes(role)))
    .map(({ exhibitorId }) => exhibitorId);
  const fetchLeads = async (exhibitorId: string | null): Promise<ExhibitorScan[] | undefined> => {
    try {
      return await scanApi.myleads(rm, exhibitorId, since);
    } catch (error) {
      const subject = exhibitorId ? `leads for ${exhibitorId}` : 'my leads';
      logger.error(`Error synchronizing ${subject}`, error);
      return undefined;
    }
  };
  const responses = await Promise.all([...exhibitorIds, ...(hasOwnLeads ? [null] : [])].map(fetchLeads));

  const leads = responses.flatMap((response) => response ?? []);
  // After a failed request, the stored leads and the sync date are kept, so that the next sync retries.
  const isComplete = !responses.includes(undefined);
  const isRebuilt = force && isComplete && repository.userleads.count() > 0;
  if (isRebuilt) repository.userleads.clear();
  for (const lead of leads) repository.userleads.replace(lead);
  if (isComplete) stampSync(repository, 'leads', startedAt);

  const hasChanged = leads.length > 0 || isRebuilt;
  if (hasChanged) repository.updates.userleads = new Date().toISOString();
  return hasChanged;
};
