import '../texts/register.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { partnerApi } from './partnerApi.ts';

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
  { translate }: I18nResource,
): Promise<void> {
  const labels = Object.fromEntries(
    columns.map((name) => [name, translate(`partnerwrk.sessions.export.column.${name.toLowerCase()}`)]),
  );
  try {
    await partnerApi.exportSessionLeads(
      rm,
      exhibitorId,
      fileName,
      { order: [{ by: 'ScanDate', desc: true }] },
      labels,
    );
  } catch (error) {
    renderToast(translate('error.dataload'), 'error');
    throw error;
  }
}
