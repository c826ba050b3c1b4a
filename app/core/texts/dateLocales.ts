import { type DateLocaleCode, dateLocaleCodes } from './dateLocaleCodes.ts';

/** Of the languages that the interface has. The table of the others is only fetched when one is needed. */
const frequent = {
  'en-gb': () => import('dayjs/locale/en-gb'),
  fr: () => import('dayjs/locale/fr'),
};

export const isDateLocale = (code: string): code is DateLocaleCode =>
  (dateLocaleCodes as readonly string[]).includes(code);

/** Registers the locale with dayjs. */
export async function loadDateLocale(code: DateLocaleCode): Promise<void> {
  if (code === 'fr' || code === 'en-gb') await frequent[code]();
  else await (await import('./rareDateLocales.ts')).rareDateLocales[code]();
}
