import { getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import type { ExhibitorScan, OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { get, path, postRecord } from './endpoints.ts';

/** Whose scans: an exhibitor's, or with null the registered person's own. */
const scansOf = (exhibitorId: string | null) => (exhibitorId ? path`partnerscans/${exhibitorId}` : 'scans');

export const scanApi = {
  addScan: (
    rm: RequestManagers,
    exhibitorId: string | null,
    badgeId: string,
    data: OpenRecord | null | undefined,
    scanDate: Date | string,
  ) => postRecord<ExhibitorScan>(rm, `${scansOf(exhibitorId)}/front`, { ...data, badgeId, scanDate }),

  updateScan: (
    rm: RequestManagers,
    exhibitorId: string | null,
    scanId: string,
    data: OpenRecord | null | undefined,
  ) => postRecord<unknown>(rm, scansOf(exhibitorId) + path`/front/update/${scanId}`, { ...data, id: scanId }),

  getRank: (rm: RequestManagers, exhibitorId: string) =>
    get<{ rank: number; exAequo?: boolean }>(rm, path`partnerscans/${exhibitorId}/front/myrank`),

  myleads: (rm: RequestManagers, exhibitorId: string | null, since?: Date | string | null) =>
    getFrontDataSource<ExhibitorScan>(rm.apiv2, scansOf(exhibitorId), null, 'myleads').query(
      since ? { expression: { name: 'lastUpdate', op: 'gte', val: since } } : {},
      ['person'],
    ),
};
