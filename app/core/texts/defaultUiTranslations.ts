import type { TextResources } from '#app/types/texts.ts';

/** The app's own interface texts, one file per language. */

const files: Record<string, () => Promise<{ default: Record<string, string> }>> = {
  fr: () => import('./fr.json'),
  en: () => import('./en.json'),
};

const loaded: Record<string, TextResources> = {};

/** Picks the built-in language: the user's, as "fr" for "fr-ca", else the event's default, else English. */
function pickBuiltInLanguage(code: string, defaultlng: string | null): string {
  const languages = [code, code.split('-')[0], defaultlng];
  return languages.find((language) => language && Object.hasOwn(files, language)) ?? 'en';
}

/** False after the texts could not be loaded, when those of another language stand in for them. */
export const hasUiTranslations = (
  texts: TextResources | null,
  code: string,
  defaultlng: string | null,
): boolean => texts !== null && Object.hasOwn(texts, pickBuiltInLanguage(code, defaultlng));

/** Returns a language's texts, synchronously if they are cached. */
export function getUiTranslations(
  code: string,
  defaultlng: string | null,
): TextResources | Promise<TextResources> {
  const language = pickBuiltInLanguage(code, defaultlng);
  return loaded[language] ?? loadTable(language);
}

async function loadTable(language: string): Promise<TextResources> {
  const file = await files[language]?.();
  const table = { [language]: file?.default };
  loaded[language] = table;
  return table;
}
