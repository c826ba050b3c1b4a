import { useEffect, useState } from 'react';
import { actionQueue, getQueuedByType } from '#app/data/queue/actionQueueService.ts';
import type { AppQueueMessage, QueuedMessage } from '#app/data/queue/queueMessages.ts';
import { type RefusedAction, useRefused } from '#app/data/queue/refusedActions.ts';
import { getRefused } from '#app/data/queue/unsentActions.ts';
import { useEventData, useUserData } from '#app/data/storage/useLocalData.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { findLeadForm, readLeadForm } from '#app/helpers/records/leadForm.ts';
import { textSeparators } from '#app/helpers/records/mergeTexts.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { ExhibitorScan } from '#app/types/records.ts';

/** A scan that the server has not yet returned as a lead. */
export interface PendingLead extends ExhibitorScan {
  isPending: true;
  tmpPersonId: string;
  /** Set if the platform has refused the scan. */
  refusal?: RefusedAction<'exhibitorscan'>;
  /** What the user has noted about a refused one: nobody knows whose badge it was. */
  notedText?: string | undefined;
  /** Unlike `id`, which is the badge, this differs between two scans of one badge. */
  scanKey: string;
}

export const isPendingLead = (lead: ExhibitorScan): lead is PendingLead => lead.isPending === true;

function pendingLead({ id, payload }: QueuedMessage & AppQueueMessage<'exhibitorscan'>): PendingLead {
  const { badgeId, exhibitorId, scanDate } = payload;
  return {
    id: badgeId,
    tmpPersonId: badgeId,
    scanKey: id,
    exhibitorId: exhibitorId ?? undefined,
    scanDate: new Date(scanDate).toISOString(),
    isPending: true,
  };
}

const queuedLeads = () =>
  getQueuedByType('exhibitorscan')
    .filter(({ isRefused }) => !isRefused)
    .map(pendingLead);

/** An accepted scan leaves the queue before the sync brings its lead. It stays listed meanwhile. */
function withQueueChanges(shown: PendingLead[]): PendingLead[] {
  const leads = new Map([...shown, ...queuedLeads()].map((lead) => [lead.scanKey, lead]));
  for (const { id } of getRefused()) leads.delete(id);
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

/** The device dates a scan in UTC, and the platform by the event's clocks. */
function newestFirst(leads: ExhibitorScan[], timeZone: string | undefined): ExhibitorScan[] {
  return leads
    .map((lead) => ({ lead, time: eventInstant(lead.scanDate ?? '', timeZone) || 0 }))
    .sort((a, b) => b.time - a.time)
    .map(({ lead }) => lead);
}

/** The form's fields of free text. Other answers are stored as codes. */
const useTextKeys = (exhibitorId: string | undefined) =>
  useEventData(
    ({ fieldtemplates }) =>
      Object.keys(textSeparators(readLeadForm(findLeadForm(fieldtemplates.data, exhibitorId)).fields)),
    [exhibitorId],
  );

/** The leads of an exhibitor, or the user's own without one, and all scans that are pending or refused. */
export function useLeads(exhibitorId: string | undefined): ExhibitorScan[] {
  const pending = usePendingLeads();
  const refusedScans = useRefused('exhibitorscan');
  const refusedNotes = useRefused('updatescanmetadata');
  const textKeys = useTextKeys(exhibitorId);
  const timeZone = useEventTimeZone();
  const leads = useUserData(
    ({ userleads }) => {
      const notedText = ({ payload: { data } }: RefusedAction<'exhibitorscan'>) =>
        textKeys?.flatMap((key) => data?.[key] ?? []).join(' · ');
      const unsaved = new Set(refusedNotes.map(({ payload }) => payload.scanId));
      const all = [
        ...pending,
        ...refusedScans.map((refusal) => ({
          ...pendingLead(refusal),
          refusal,
          notedText: notedText(refusal),
        })),
        ...userleads.data
          .filter((lead) => sameId(lead.exhibitorId || undefined, exhibitorId))
          .map((lead) => (unsaved.has(lead.id) ? { ...lead, hasRefusedNotes: true } : lead)),
      ];
      return newestFirst(all, timeZone);
    },
    [pending, refusedScans, refusedNotes, textKeys, exhibitorId, timeZone],
  );
  return leads ?? [];
}
