import { escapeHtml } from '#app/helpers/html.ts';
import type { I18nResource, I18nState, InjectMap, Label, TextResources } from '#app/types/texts.ts';

/** Looks texts up: which layer, which language, which values in the braces. Pure functions of their inputs. */

export interface TextLayer {
  resources: TextResources;
  /** Tried first where the current language has no text in any layer. */
  fallbackLanguage?: string | undefined;
}

type Languages = Pick<I18nState, 'currentLanguageCode' | 'defaultlng'>;

const lastLanguage = 'en';

/**
 * The text of a key: the innermost layer that has it in the current language, or else in the next language to fall
 * back to. The built-in texts are the outermost layer.
 */
export function findText(i18n: I18nState, layers: readonly TextLayer[], key: string): string | undefined {
  const all: readonly TextLayer[] = i18n.currentLanguage
    ? [...layers, { resources: i18n.currentLanguage }]
    : layers;
  const languages = [
    () => i18n.currentLanguageCode,
    ({ fallbackLanguage }: TextLayer) => fallbackLanguage,
    () => i18n.defaultlng,
    () => lastLanguage,
  ];
  for (const languageOf of languages) {
    for (const layer of all) {
      const text = textIn(layer.resources, languageOf(layer), key);
      if (text !== undefined) return text;
    }
  }
  return undefined;
}

function textIn(resources: TextResources, language: string | null | undefined, key: string) {
  const texts = language ? resources[language] : undefined;
  // An empty text is a text; a null left by an editor isn't.
  return texts && Object.hasOwn(texts, key) ? (texts[key] ?? undefined) : undefined;
}

/** Fills the placeholders in braces that the map has a value for; the others stay to be seen. */
export function fillText(text: string, inject?: InjectMap | null): string {
  if (!inject) return text;
  return text.replace(/\{([\w.-]+)\}/g, (placeholder, name: string) =>
    Object.hasOwn(inject, name) ? String(inject[name] ?? '') : placeholder,
  );
}

/** For a text that becomes markup: the values stay text whatever they hold. */
export function escapeInjected(inject?: InjectMap | null): InjectMap | undefined {
  if (!inject) return undefined;
  return Object.fromEntries(
    Object.entries(inject).map(([name, value]) => [name, escapeHtml(String(value ?? ''))]),
  );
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
  const languages = [i18n.currentLanguageCode, i18n.defaultlng, lastLanguage, ...Object.keys(bag)];
  const language = languages.find((code) => code && bag[code]);
  return fillText((language && bag[language]) || '', inject);
}

/** The built-in text of a key, outside a view. */
export function translate(i18n: I18nState, key: string, inject?: InjectMap, defaultText?: string): string {
  return createI18nResource(i18n, []).translate(key, inject, defaultText);
}

export function createI18nResource(i18n: I18nState, layers: readonly TextLayer[]): I18nResource {
  return {
    i18n,
    translate: (key, inject, defaultText) =>
      fillText(findText(i18n, layers, key) ?? defaultText ?? key, inject),
    translateBag: (bag, inject) => translateBag(i18n, bag, inject),
  };
}

/** A text layer of the labels that an organiser gave a content; a text left empty there is not a text. */
export function labelsToResources(labels: TextResources | null | undefined): TextResources | undefined {
  if (!labels) return undefined;
  return Object.fromEntries(
    Object.entries(labels).map(([language, texts]) => [
      language,
      Object.fromEntries(Object.entries(texts ?? {}).filter(([, text]) => text)),
    ]),
  );
}
