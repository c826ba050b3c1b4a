/*
 * Builds the addresses of the partner endpoints and sends the requests. `partnerApi` holds three
 * sorts of member: data sources for lists, single requests, many of which pass their answer
 * through a declared shape, and exports, which post a request and save the answer as a
 * spreadsheet. The small helpers before it join the entity, the encoded exhibitor id and '/front'.
 * Nothing is kept between calls, so the caller passes the request managers each time.
 */
import { get, longRequest, path, post, postRecord, postText } from '#app/data/endpoints/endpoints.ts';
import { lead } from '#app/data/endpoints/scanApi.ts';
import { date, label, listOf, recordOf, type Shape, withShape } from '#app/data/requests/declaredShapes.ts';
import {
  type FrontDataSourceOptions,
  type FrontQuery,
  getFrontDataSource,
} from '#app/data/requests/frontDataSource.ts';
import { account, exhibitor, person } from '#app/data/requests/recordShapes.ts';
import { saveFile } from '#app/data/saveFile.ts';
import type {
  BadgeQuotaInfo,
  EventTheme,
  Exhibitor,
  ExhibitorAccount,
  ExhibitorAccountRole,
  ExhibitorScan,
  OpenRecord,
  Person,
} from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { LanguageBag } from '#app/types/texts.ts';

/** The partner endpoints of the event API. The scanner imports this file too, so it imports no view. */

/** The lists are present only when the query expands them. */
export interface PartnerExhibitor extends Exhibitor {
  eventThemes?: EventTheme[] | null;
  exhibitorAccounts?: ExhibitorAccount[];
  badgeQuotaInfos?: BadgeQuotaInfo[];
}

export interface PartnerLead extends ExhibitorScan {
  /** Absent when the collector has left the team. */
  exhibitorAccount?: ExhibitorAccount | null;
}

export interface PartnerInvitation extends OpenRecord {
  id: string;
  invitationDate?: string;
  invitationStatus?: string;
  person?: Person | null;
  exhibitorAccount?: ExhibitorAccount | null;
}

export interface PersonKind {
  code: string;
  title?: LanguageBag;
}

/**
 * Read the account id first. With neither field set, the event does not know the person.
 */
export interface AccountSearchResult {
  /** Set when the person is already on the team. */
  exhibitorAccountId?: string;
  /** Otherwise set when the event knows the person. */
  person?: Pick<Person, 'id'>;
}

export interface LeaderboardEntry {
  rank?: { rank: number; exAequo?: boolean };
  firstname?: string;
  lastname?: string;
  scanCount: number;
}

/** The header of each of the server's columns. */
export type ColumnLabels = Record<string, string>;

/**
 * `ColumnLabels` set here are replaced by the separate `columnLabels` argument when the export is
 * sent.
 */
export interface SpreadsheetExportRequest extends Pick<FrontQuery, 'order'> {
  ColumnLabels?: ColumnLabels;
}

/**
 * The three arguments that end each export's parameter list, as a tuple, so that the wrappers can
 * pass them on by spreading.
 */
type ExportArguments = [fileName: string, request: SpreadsheetExportRequest, columnLabels: ColumnLabels];

export const newestScansFirst = [{ by: 'ScanDate', desc: true }];

const spreadsheetType = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/**
 * `path` encodes the values put into it: the exhibitor '../X' becomes the single segment '..%2FX'.
 * Data sources take this address as it is, and the helpers below add '/front'.
 */
const under = (entity: string, exhibitorId: string) => path`${entity}/${exhibitorId}`;
const partner = (exhibitorId: string) => `${under('partner', exhibitorId)}/front`;
const accounts = (exhibitorId: string) => `${under('partneraccount', exhibitorId)}/front`;

/**
 * The entity and the shape are fixed when the module loads, the managers and the exhibitor at each
 * call. `record` follows the spread, so the options of a caller cannot replace the shape.
 */
const dataSource =
  <T>(entity: string, record: Shape) =>
  (rm: RequestManagers, exhibitorId: string, options?: FrontDataSourceOptions) =>
    getFrontDataSource<T>(rm.apiv2, under(entity, exhibitorId), { ...options, record });

/**
 * All exports end here. A refused request rejects before anything is saved, and the caller has to
 * report it.
 */
async function saveExport(rm: RequestManagers, url: string, ...[fileName, request, labels]: ExportArguments) {
  // The offset is UTC minus local time in minutes, so a device at UTC+1 sends '?offset=-60'. It
  // starts the query string, so `url` must not have one already.
  const response = await postRecord<Response>(
    rm,
    `${url}?offset=${new Date().getTimezoneOffset()}`,
    { ...request, ColumnLabels: labels },
    longRequest,
  );
  // The workbook is binary, so it is read as a blob. Callers give the file name without its
  // extension.
  saveFile(await response.blob(), `${fileName}.xlsx`, spreadsheetType);
}

/**
 * The exhibitor 'X' with 'partnerscans' and 'session/leads' gives
 * 'partnerscans/X/front/session/leads'. The operation is joined as it stands, because encoding
 * would turn its slash into a part of the name.
 */
const exhibitorExport =
  (entity: string, operation: string) =>
  (rm: RequestManagers, exhibitorId: string, ...rest: ExportArguments) =>
    saveExport(rm, `${under(entity, exhibitorId)}/front/${operation}`, ...rest);

/**
 * Names the nested records and the date of an invitation, so that they are treated by their own
 * shapes.
 */
const invitation = recordOf([person, 'person'], [account, 'exhibitorAccount'], [date, 'invitationDate']);

export const partnerApi = {
  partnerDataSource: dataSource<PartnerExhibitor>('partner', exhibitor),
  partnerAccountsDataSource: dataSource<ExhibitorAccount>('partneraccount', account),
  partnerLeadsDataSource: dataSource<PartnerLead>('partnerscans', lead),
  partnerInvitationDataSource: dataSource<PartnerInvitation>('partnerinvitation', invitation),

  // The caller has already serialised `json`, which is sent as text. Members that take an object
  // use `postRecord` instead.
  saveDetails: (rm: RequestManagers, exhibitorId: string, json: string) =>
    postText<unknown>(rm, partner(exhibitorId), json),
  /** The caller encodes any id in `subPath`. */
  discountCodePartners: <T>(rm: RequestManagers, exhibitorId: string, subPath: string) =>
    get<T>(rm, `${partner(exhibitorId)}/${subPath}`).then(
      withShape(recordOf([listOf(recordOf()), 'invitations'])),
    ),
  // The shape describes one entry, although the answer is a list of them.
  personKindsPartners: (rm: RequestManagers, exhibitorId: string) =>
    get<PersonKind[]>(rm, `${partner(exhibitorId)}/personkinds`).then(withShape(recordOf([label, 'title']))),
  leaderboard: (rm: RequestManagers, exhibitorId: string) =>
    get<LeaderboardEntry[]>(rm, path`partnerscans/${exhibitorId}/front/leaderboard`).then(withShape(person)),

  searchForAccount: (rm: RequestManagers, exhibitorId: string, email: string) =>
    postRecord<AccountSearchResult | null>(rm, `${accounts(exhibitorId)}/searchperson`, { email }),
  // An empty or null badge kind becomes undefined, which JSON leaves out: the person 'P' with no
  // roles and '' sends {"person":"P","roles":[]}.
  addPartnerAccount: (
    rm: RequestManagers,
    exhibitorId: string,
    personId: string,
    roles: readonly ExhibitorAccountRole[],
    badgeKind?: string | null,
  ) =>
    postRecord<ExhibitorAccount>(rm, accounts(exhibitorId), {
      person: personId,
      roles,
      badgeKind: badgeKind || undefined,
    }).then(withShape(account)),
  addPartnerAccountPerson: (rm: RequestManagers, exhibitorId: string, json: string) =>
    postText<ExhibitorAccount>(rm, `${accounts(exhibitorId)}/createperson`, json).then(withShape(account)),
  // Only the tail goes through `path`. `accounts` has already encoded the exhibitor id, and
  // encoding it twice would turn '%2F' into '%252F'.
  updatePartnerAccountPerson: (rm: RequestManagers, exhibitorId: string, accountId: string, json: string) =>
    postText<ExhibitorAccount>(rm, accounts(exhibitorId) + path`/updateperson/${accountId}`, json).then(
      withShape(account),
    ),
  getPartnerAccountBadgeUrl: (rm: RequestManagers, exhibitorId: string, accountId: string) =>
    get<string>(rm, accounts(exhibitorId) + path`/${accountId}/badge`),
  removePartnerAccount: (rm: RequestManagers, exhibitorId: string, accountId: string) =>
    post<unknown>(rm, accounts(exhibitorId) + path`/delete/${accountId}`),

  exportLeads: exhibitorExport('partnerscans', 'export'),
  // The address names no exhibitor, unlike that of `exportMyPartnerLeads`, so this one takes no
  // exhibitor id.
  exportMyLeads: (rm: RequestManagers, ...rest: ExportArguments) =>
    saveExport(rm, 'scans/front/exportmyleads', ...rest),
  exportMyPartnerLeads: exhibitorExport('partnerscans', 'exportmyleads'),
  exportSessionLeads: exhibitorExport('partnerscans', 'session/leads'),
  exportMeetingFeedbacks: exhibitorExport('partnermeetingfeedbacks', 'export'),
  exportMeetings: exhibitorExport('partnermeetings', 'export'),
};
