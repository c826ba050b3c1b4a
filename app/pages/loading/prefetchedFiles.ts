/**
 * The files that the app prefetches without a template naming them, by the name of their source file. The build fails
 * when it has no such file (`tools/moduleFiles.ts`), so this file imports nothing.
 */

/** Toasts, which report failures, modals, the queue's handlers, and what checks a sign-in's tokens: any tap may ask for them. */
export const neededFirst = ['toastContainer', 'AppUserMessage', 'queueRuns', 'tokenCryptography'];
/** The user's own space, and the tags of detail pages. */
export const neededLast = ['module.me', 'TagsList'];

/** What a change of language loads. The dates may be in the user's own variant of it. */
export function textsAndDates(code: string, userLanguages: readonly string[]): string[] {
  const variants = userLanguages.map((tag) => tag.toLowerCase()).filter((tag) => tag.startsWith(`${code}-`));
  return [
    `texts/${code}.json`,
    'rareDateLocales',
    ...[code, ...variants].map((locale) => `locale/${locale}.js`),
  ];
}

/** Only exhibitors' staff get it in advance; others load it when they open the scan page. */
export const qrDecoder = 'zxing_reader.wasm';

export const partnerScan = 'module.partnerscan';

/** The module, and the folder of the scripts that write calendar files. */
export const calendarExport = ['module.calendarexport', 'icsgeneration'];
const formEditors = ['DateFieldEditors', 'FileFieldEditor'];
const meetingModals = ['MeetingRequest', 'MeetingDetail', 'MeetingFeedback', ...formEditors];

/** What a module loads on demand. */
export const loadedLater: Record<string, string[] | undefined> = {
  'module.commonteasers': [...calendarExport, 'module.surveys', ...formEditors],
  'module.agenda': [...calendarExport, 'excelWriter', 'module.networkingteasers', 'MeetingDetail'],
  'module.user': ['module.surveys', 'module.networkingteasers', ...meetingModals],
  'module.networking': ['module.discussions', ...meetingModals],
  'module.networking.old': ['module.networking', 'module.discussions', ...meetingModals],
  'module.networkingteasers': ['module.networking', 'module.discussions', ...meetingModals],
  'module.livesessionteaser': ['module.livesession'],
  [partnerScan]: formEditors,
  'module.search': ['globalsearch.worker'],
  'module.surveys': formEditors,
  'module.surveys.teaser': formEditors,
};

/** The "myspace" bloc's module is loaded by its route, and loads each section on demand. */
export const mySpaceSections = [
  'MySpaceProfile',
  'MySpaceNetworking',
  'MySpaceAgenda',
  'messagesSection',
  'module.discussions',
  'excelWriter',
  ...calendarExport,
];

export const prefetchedFiles = [
  ...neededFirst,
  ...textsAndDates('fr', ['fr-CA']),
  ...neededLast,
  qrDecoder,
  ...mySpaceSections,
  ...Object.entries(loadedLater).flatMap(([module, files]) => [module, ...(files ?? [])]),
];
