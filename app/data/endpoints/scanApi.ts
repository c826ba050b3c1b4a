/*
 * Records badge scans and reads them back as leads. A null exhibitor id switches adding, updating
 * and listing from the exhibitor's scans to the user's own through `scansPath`, so the same calls
 * serve both. New and listed scans share the `lead` shape.
 */
import { date, recordOf, withShape } from '#app/data/requests/declaredShapes.ts';
import { getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import { account, person } from '#app/data/requests/recordShapes.ts';
import type { ExhibitorScan, OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { get, path, postRecord } from './endpoints.ts';

/** The base path of an exhibitor's scans or, for null, of the user's own scans. */
const scansPath = (exhibitorId: string | null) => (exhibitorId ? path`partnerscans/${exhibitorId}` : 'scans');

/** The answers of a lead form are beside these fields. */
export const lead = recordOf([person, 'person'], [account, 'exhibitorAccount'], [date, 'scanDate']);

export const scanApi = {
  // `data` is spread first, so an answer called `badgeId` or `scanDate` cannot replace the real
  // value. Null data adds nothing.
  addScan: (
    rm: RequestManagers,
    exhibitorId: string | null,
    badgeId: string,
    data: OpenRecord | null | undefined,
    scanDate: Date | string,
  ) =>
    postRecord<ExhibitorScan>(rm, `${scansPath(exhibitorId)}/front`, { ...data, badgeId, scanDate }).then(
      withShape(lead),
    ),

  // The id goes into both the path and the body, after the answers so that it wins. For a null
  // exhibitor and the scan `s1` the path is `scans/front/update/s1`.
  updateScan: (
    rm: RequestManagers,
    exhibitorId: string | null,
    scanId: string,
    data: OpenRecord | null | undefined,
  ) =>
    postRecord<unknown>(rm, scansPath(exhibitorId) + path`/front/update/${scanId}`, { ...data, id: scanId }),

  getRank: (rm: RequestManagers, exhibitorId: string) =>
    get<{ rank: number; exAequo?: boolean }>(rm, path`partnerscans/${exhibitorId}/front/myrank`),

  // Runs the query at once instead of returning the data source. The bound is inclusive, so a lead
  // updated exactly at `since` comes again and callers should merge by id. Without `since` there
  // is no filter.
  myleads: (rm: RequestManagers, exhibitorId: string | null, since?: Date | string | null) =>
    getFrontDataSource<ExhibitorScan>(rm.apiv2, scansPath(exhibitorId), { record: lead }, 'myleads').query(
      since ? { expression: { name: 'lastUpdate', op: 'gte', val: since } } : {},
      ['person'],
    ),
};
