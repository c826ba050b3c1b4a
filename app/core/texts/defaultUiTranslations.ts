import type { TextResources } from '#app/types/texts.ts';

/** The app's own interface texts, one file per language. */

const files: Record<string, () => Promise<{ default: Record<string, string> }>> = {
  fr: () => import('./fr.json'),
  en: () => import('./en.json'),
};

const loaded: Record<string, TextResources> = {};

/** The language whose built-in texts serve a reader: their own, else the event's default one, else English. */
function servingLanguage(code: string, defaultlng: string | null): string {
  return [code, defaultlng].find((language) => language && Object.hasOwn(files, language)) ?? 'en';
}

/** The table for a language: at once when it was loaded before. */
export function getUiTranslations(
  code: string,
  defaultlng: string | null,
): TextResources | Promise<TextResources> {
  const language = servingLanguage(code, defaultlng);
  return loaded[language] ?? loadTable(language);
}

async function loadTable(language: string): Promise<TextResources> {
  const file = await files[language]?.();
  const table = { [language]: file?.default };
  loaded[language] = table;
  return table;
}
