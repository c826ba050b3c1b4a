import { useEffect, useState } from 'react';
import { actionQueue, getQueuedByType } from '#app/data/queue/actionQueueService.ts';
import type { ActionQueueMessage } from '#app/data/queue/queueMessages.ts';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import type { ExhibitorScan } from '#app/types/records.ts';

/** A scan that the server has not yet returned as a lead. */
export interface PendingLead extends ExhibitorScan {
  isPending: true;
  tmpPersonId: string;
  /** Unlike `id`, which is the badge, this differs between two scans of one badge. */
  scanKey: string;
}

export const isPendingLead = (lead: ExhibitorScan): lead is PendingLead => lead.isPending === true;

/** Not the message's id, which changes when it moves to the dead queue. */
const scanKeyOf = ({ payload }: ActionQueueMessage) => JSON.stringify(payload);

const queuedLeads = (): PendingLead[] =>
  getQueuedByType('exhibitorscan').map((message) => ({
    id: message.payload.badgeId,
    tmpPersonId: message.payload.badgeId,
    scanKey: scanKeyOf(message),
    exhibitorId: message.payload.exhibitorId ?? undefined,
    scanDate: new Date(message.payload.scanDate).toISOString(),
    isPending: true,
  }));

/** An accepted scan leaves the queue before the sync brings its lead. It stays listed meanwhile; a refused one goes. */
function withQueueChanges(shown: PendingLead[]): PendingLead[] {
  const leads = new Map([...shown, ...queuedLeads()].map((lead) => [lead.scanKey, lead]));
  for (const message of actionQueue.deadqueue) leads.delete(scanKeyOf(message));
  return [...leads.values()];
}

/** Changes whenever a sync brings leads. */
export const useLeadsUpdate = () => useUserData((data) => data.updates.userleads, []);

function usePendingLeads(): PendingLead[] {
  const updated = useLeadsUpdate();
  const [pending, setPending] = useState(() => ({ updated, leads: queuedLeads() }));
  if (pending.updated !== updated) setPending({ updated, leads: queuedLeads() });
  useEffect(() => {
    const refresh = () => setPending((shown) => ({ ...shown, leads: withQueueChanges(shown.leads) }));
    refresh();
    return actionQueue.queueCount$.subscribe(refresh);
  }, []);
  return pending.leads;
}

function newestFirst({ scanDate: one = '' }: ExhibitorScan, { scanDate: other = '' }: ExhibitorScan): number {
  return Number(one < other) - Number(one > other);
}

/** The leads of an exhibitor, or the user's own without one, and all pending scans. */
export function useLeads(exhibitorId: string | undefined): ExhibitorScan[] {
  const pending = usePendingLeads();
  const leads = useUserData(
    ({ userleads }) =>
      [...pending, ...userleads.data.filter((lead) => (lead.exhibitorId || undefined) === exhibitorId)].sort(
        newestFirst,
      ),
    [pending, exhibitorId],
  );
  return leads ?? [];
}
