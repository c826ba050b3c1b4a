/*
 * Translates the column headers and passes them, with the newest scans first, to the partner API,
 * which requests the spreadsheet and saves it.
 */
import '../texts/register.ts';
import { reportLoadFailure } from '#app/components/overlays/failures.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { newestScansFirst, partnerApi } from './partnerApi.ts';

const columns = [
  'Session',
  'RegistrationDate',
  'ParticipationDate',
  'PersonFirstname',
  'PersonLastname',
  'PersonEmail',
  'PersonCompany',
  'PersonJobTitle',
];

/** Saves the leads of all the exhibitor's sessions as a spreadsheet, and tells the user if that fails. */
export async function exportSessionLeads(
  rm: RequestManagers,
  exhibitorId: string,
  fileName: string,
  texts: I18nResource,
): Promise<void> {
  // Text keys are in lower case, while the keys sent to the server keep theirs: 'PersonEmail' is
  // labelled by the text 'partnerwrk.sessions.export.column.personemail'.
  const labels = Object.fromEntries(
    columns.map((name) => [name, texts.translate(`partnerwrk.sessions.export.column.${name.toLowerCase()}`)]),
  );
  await partnerApi
    .exportSessionLeads(rm, exhibitorId, fileName, { order: newestScansFirst }, labels)
    .catch(reportLoadFailure(texts));
}
