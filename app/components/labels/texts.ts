import { escapeHtml } from '#app/helpers/texts/html.ts';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { I18nResource, I18nState, InjectMap, Label, TextResources } from '#app/types/texts.ts';
import { featureTexts } from './featureTexts.ts';

/** Translation lookup: layers, language fallback and placeholders. */

export interface TextLayer {
  resources: TextResources;
  /** Tried first where the current language has no text in any layer. */
  fallbackLanguage?: string | undefined;
}

type Languages = Pick<I18nState, 'currentLanguageCode' | 'defaultlng'>;

const lastResortLanguage = 'en';

/**
 * Looks up a key in the innermost layer that has it in the current language ("fr-ca", then "fr"), then in each
 * fallback language. The features' registered texts rank below the given layers, and the app's built-in texts last.
 */
export function findText(i18n: I18nState, layers: readonly TextLayer[], key: string): string | undefined {
  const all: TextLayer[] = [
    ...layers,
    { resources: featureTexts },
    { resources: i18n.currentLanguage ?? {} },
  ];
  const languages = [
    () => i18n.currentLanguageCode,
    () => i18n.currentLanguageCode?.split('-')[0],
    ({ fallbackLanguage }: TextLayer) => fallbackLanguage,
    () => i18n.defaultlng,
    () => lastResortLanguage,
  ];
  for (const languageOf of languages) {
    for (const layer of all) {
      const text = textOfKey(layer.resources, languageOf(layer), key);
      if (text !== undefined) return text;
    }
  }
  return undefined;
}

function textOfKey(resources: TextResources, language: string | null | undefined, key: string) {
  const texts = language ? resources[language] : undefined;
  // An empty string is a valid translation; a null left by an editor is not.
  return texts && Object.hasOwn(texts, key) ? (texts[key] ?? undefined) : undefined;
}

/** Fills the {placeholders} that have a value; the others are left visible. */
export function fillText(text: string, inject?: InjectMap | null): string {
  if (!inject) return text;
  return text.replace(/\{([\w.-]+)\}/g, (placeholder, name: string) =>
    Object.hasOwn(inject, name) ? String(inject[name] ?? '') : placeholder,
  );
}

/** Escapes placeholder values for a text that is rendered as HTML. */
export function escapeInjected(inject?: InjectMap | null): InjectMap | undefined {
  if (!inject) return undefined;
  return Object.fromEntries(
    Object.entries(inject).map(([name, value]) => [name, escapeHtml(String(value ?? ''))]),
  );
}

/** Any other object is no text, such as a list, a picture or a related record, which may have its "id" only. */
function isLanguageBag(value: object): boolean {
  const keys = Object.keys(value);
  return keys.every((key) => /^[a-z]{2}([-_]\w+)?$/i.test(key)) && String(keys) !== 'id';
}

/**
 * The text of a bag in the current language, or else in the first language that has one. A plain text stays as it
 * is.
 */
export function translateBag(
  i18n: Languages,
  bag: Label | null | undefined,
  inject?: InjectMap | null,
): string {
  if (!bag) return '';
  if (typeof bag === 'string') return fillText(bag, inject);
  const hasText = (code: string | null) => code && bag[code];
  const language =
    [i18n.currentLanguageCode, i18n.defaultlng, lastResortLanguage].find(hasText) ??
    (isLanguageBag(bag) ? Object.keys(bag).find(hasText) : undefined);
  return fillText((language && bag[language]) || '', inject);
}

export function createI18nResource(i18n: I18nState, layers: readonly TextLayer[]): I18nResource {
  const translate: I18nResource['translate'] = (key, inject, defaultText) =>
    fillText(findText(i18n, layers, key) ?? defaultText ?? key, inject);
  return {
    i18n,
    translate,
    translateBag: (bag, inject) => translateBag(i18n, bag, inject),
    translateCustom(textKey, custom, inject) {
      if (typeof custom === 'string') return translate(custom || textKey, inject);
      const own = textIn(custom, i18n.currentLanguageCode);
      // Without a built-in text, one in another language says more than a key.
      return own
        ? fillText(own, inject)
        : translate(textKey, inject, translateBag(i18n, custom) || undefined);
    },
  };
}

/** Converts a content's custom labels to a translation layer, dropping the empty ones. */
export function labelsToResources(labels: TextResources | null | undefined): TextResources | undefined {
  if (!labels) return undefined;
  return Object.fromEntries(
    Object.entries(labels).map(([language, texts]) => [
      language,
      Object.fromEntries(Object.entries(texts ?? {}).filter(([, text]) => text)),
    ]),
  );
}
