/*
 * Fetches leads with one request per exhibitor the user may scan for, plus one for the user's own,
 * and merges the answers into a single collection. Unsent notes are replayed onto each response
 * before it is stored, so a sync does not undo them. A failed request does not stop the others,
 * but it holds back both the rebuild and the new sync date.
 */
import { stopwatch } from '#app/data/changeDates.ts';
import { scanApi } from '#app/data/endpoints/scanApi.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import { withUnsentActions } from '#app/data/queue/unsentActions.ts';
import { changedAnswers } from '#app/helpers/records/leadForm.ts';
import type { ExhibitorAccountRole, ExhibitorScan } from '#app/types/records.ts';
import { stampReceived, syncedUntil } from './lastSyncs.ts';
import type { UserCollectionSync } from './userSyncEngine.ts';

const scanningRoles: ExhibitorAccountRole[] = ['ADMIN', 'ALLOWSCAN'];

/** Replays unsent notes on the leads that a sync has received. */
export function replayLeadNotes(leads: ExhibitorScan[], { type, payload }: AppQueueMessage): ExhibitorScan[] {
  if (type !== 'updatescanmetadata') return leads;
  const { scanId } = payload;
  // The id is written last, so nothing in the changed answers can replace it.
  return leads.map((lead) =>
    lead.id === scanId ? { ...lead, ...changedAnswers(payload, lead), id: scanId } : lead,
  );
}

/** Syncs the user's own leads and those of every exhibitor that the user scans for. */
export const syncLeads: UserCollectionSync = async (rm, logger, configuration, repository, force) => {
  // The accounts come from the stored user record, so without one only the user's own leads can be
  // requested.
  const accounts = repository.userDetail.data[0]?.exhibitorAccounts ?? [];
  const hasOwnLeads = Boolean(configuration?.registered?.allowRegisteredScan);
  if (accounts.length === 0 && !hasOwnLeads) return false;

  const elapsed = stopwatch();
  const since = syncedUntil(repository, 'leads', force);
  const exhibitorIds = accounts
    .filter(({ roles }) => roles?.some((role) => scanningRoles.includes(role)))
    .map(({ exhibitorId }) => exhibitorId);
  const fetchLeads = async (exhibitorId: string | null): Promise<ExhibitorScan[] | undefined> => {
    try {
      const request = () => scanApi.myleads(rm, exhibitorId, since);
      return (await withUnsentActions(repository.eventId, request, replayLeadNotes)) ?? [];
    } catch (error) {
      const subject = exhibitorId ? `leads for ${exhibitorId}` : 'my leads';
      logger.error(`Error synchronizing ${subject}`, error);
      // Undefined marks a failure, whereas an empty list is a valid answer without leads.
      return undefined;
    }
  };
  // Null stands for the user's own leads: exhibitors 4 and 7 with own leads allowed give three
  // requests, for 4, 7 and null.
  const responses = await Promise.all([...exhibitorIds, ...(hasOwnLeads ? [null] : [])].map(fetchLeads));

  const milliseconds = elapsed();

  const { userleads } = repository;
  const records = responses.flatMap((response) => response ?? []);
  // After a failed request, the stored leads and the sync date are kept, so that the next sync retries.
  const isComplete = !responses.includes(undefined);
  // Taken as text before the collection is cleared or written to, as the old values could not be
  // compared afterwards.
  const before = new Map(userleads.data.map((lead) => [lead.id, JSON.stringify(lead)]));
  const isRebuilt = force && isComplete && before.size > 0;
  if (isRebuilt) userleads.clear();
  for (const lead of records) userleads.replace(lead);
  // A new lead has no earlier text and therefore counts as changed.
  const hasChanges = records.some((lead) => before.get(lead.id) !== JSON.stringify(lead));
  if (isComplete)
    stampReceived(repository, 'leads', { records, format: 'instant', hasChanges, milliseconds, since });

  // A rebuild counts even if no received lead differs: with three stored and two returned
  // unchanged, `hasChanges` is false although one lead is gone.
  if (hasChanges || isRebuilt) repository.updates.userleads = new Date().toISOString();
  return hasChanges || isRebuilt;
};
