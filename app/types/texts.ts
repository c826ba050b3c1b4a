/** A text given per language, keyed by language code ("fr", "en" …). */
export type LanguageBag = Record<string, string | null | undefined>;

/** A label in a template or a record: a text key, a plain text or one text per language. */
export type Label = string | LanguageBag;

/** Texts by language code, then by text key. */
export type TextResources = Record<string, Record<string, string> | undefined>;

/** Values for the placeholders in braces of a text. */
export type InjectMap = Record<string, unknown>;

/** The translation API available below a text layer. */
export interface I18nResource {
  translate(key: string, inject?: InjectMap, defaultText?: string): string;
  translateBag(bag: Label | null | undefined, inject?: InjectMap): string;
  /** An organiser's own text in the current language, or else the built-in text that it replaces. */
  translateCustom(textKey: string, custom: Label | null | undefined, inject?: InjectMap): string;
  i18n: I18nState;
}

export interface I18nState {
  /** Default language of the current event or website. */
  defaultlng: string | null;
  /** Languages that the current event or website offers, in its own order. */
  supported: string[] | null;
  /** The built-in texts, as far as they are loaded. */
  currentLanguage: TextResources | null;
  currentLanguageCode: string | null;
  /** The locale in which dates show: a regional code such as "fr-ca", or the language code. */
  currentDateDisplayLanguageCode: string | null;
  isReady: boolean;
}
