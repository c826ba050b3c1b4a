import { scanApi } from '#app/data/endpoints/scanApi.ts';
import type { ExhibitorAccountRole, ExhibitorScan } from '#app/types/records.ts';
import { lastSyncDate, stampSync } from './lastSyncs.ts';
import type { UserCollectionSync } from './userSyncEngine.ts';

const scanningRoles: ExhibitorAccountRole[] = ['ADMIN', 'ALLOWSCAN'];

/** The leads of every exhibitor that the person scans for, and their own. */
export const syncLeads: UserCollectionSync = async (rm, logger, configuration, repository, force) => {
  const accounts = repository.userDetail.data[0]?.exhibitorAccounts ?? [];
  const hasOwnLeads = configuration?.registered?.allowRegisteredScan === true;
  if (accounts.length === 0 && !hasOwnLeads) return false;

  const startedAt = new Date();
  const since = force ? undefined : lastSyncDate(repository, 'leads');
  const scanningFor = accounts
    .filter(({ roles }) => roles?.some((role) => scanningRoles.includes(role)))
    .map(({ exhibitorId }) => exhibitorId);
  const ask = async (exhibitorId: string | null): Promise<ExhibitorScan[] | undefined> => {
    try {
      return await scanApi.myleads(rm, exhibitorId, since);
    } catch (error) {
      const whose = exhibitorId ? `leads for ${exhibitorId}` : 'my leads';
      logger.error(`Error synchronizing ${whose}`, error);
      return undefined;
    }
  };
  const answers = await Promise.all([...scanningFor, ...(hasOwnLeads ? [null] : [])].map(ask));

  const leads = answers.flatMap((answer) => answer ?? []);
  // A failed request leaves its leads as they are, to be asked for from the same date.
  const isComplete = !answers.includes(undefined);
  const isRebuilt = force && isComplete && repository.userleads.count() > 0;
  if (isRebuilt) repository.userleads.clear();
  for (const lead of leads) repository.userleads.replace(lead);
  if (isComplete) stampSync(repository, 'leads', startedAt);

  const hasChanged = leads.length > 0 || isRebuilt;
  if (hasChanged) repository.updates.userleads = new Date().toISOString();
  return hasChanged;
};
