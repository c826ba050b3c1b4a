import type { ColumnLabels } from '../shared/partnerApi.ts';

/** The header texts of the spreadsheets that the server builds, by the server's column names. */

type Translate = (key: string) => string;

const personProperties = [
  'RegistrationDate',
  'ParticipationDate',
  'PreferredLanguage',
  'InvitationDate',
  'CheckinDate',
  'RegistrationMode',
  'Status',
  'MailIsInvalid',
  'Kinds',
  'CreationDate',
  'IsInvited',
  'IsRegistered',
  'HasAttended',
  'IsConnected',
];

const leadColumns = [
  'ScanDate',
  'LastUpdate',
  'ExhibitorAccount',
  'PersonFirstname',
  'PersonLastname',
  'PersonEmail',
  'PersonCompany',
  'PersonJobTitle',
];

/** The columns that end every export of people. `personPath` leads from the exported record to its person. */
export const personColumnLabels = (labelOf: (column: string) => string, personPath: string): ColumnLabels =>
  Object.fromEntries(personProperties.map((name) => [`${personPath}.${name}`, labelOf(name.toLowerCase())]));

export const leadColumnLabels = (translate: Translate): ColumnLabels => ({
  ...Object.fromEntries(
    leadColumns.map((name) => [name, translate(`partnerwrk.scans.export.column.${name.toLowerCase()}`)]),
  ),
  ...personColumnLabels((name) => translate(`partnerwrk.scans.export.column.person${name}`), 'Person'),
});
