import dayjs from 'dayjs';
import { setPatternZone } from '#app/components/labels/patternTokens.ts';
import { setCurrentLang } from '#app/data/requests/apiClient.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { createReducer } from '#app/helpers/reducer.ts';
import { readTabText, writeTabText } from '#app/helpers/storage/keyValueStorage.ts';
import { setPathLanguages } from '#app/helpers/urls/samePage.ts';
import { onOnline } from '#app/platform/network.ts';
import type { PageArgs, RouterValue } from '#app/types/pages.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';
import type { I18nState } from '#app/types/texts.ts';
import type { DateLocaleCode } from './dateLocaleCodes.ts';
import { isDateLocale, loadDateLocale } from './dateLocales.ts';
import { getUiTranslations, hasUiTranslations } from './defaultUiTranslations.ts';

/** The current language: chosen for the open event or website, and changed through the URL. */

const logger = getLogger('Data');

export const i18nReducer = createReducer<I18nState>(
  {
    defaultlng: null,
    supported: [],
    currentLanguage: null,
    currentLanguageCode: null,
    currentDateDisplayLanguageCode: null,
    isReady: false,
  },
  {
    I18N_INIT: (state, { defaultlng, supported }) => ({ ...state, defaultlng, supported }),
    I18N_SET: (state, { code, dateDisplayLanguage, translations }) => ({
      ...state,
      currentLanguageCode: code,
      currentDateDisplayLanguageCode: dateDisplayLanguage,
      currentLanguage: translations,
      isReady: true,
    }),
    I18N_REFRESH: (state) => ({ ...state }),
  },
);

export interface LanguageChoice {
  language: string;
  dateDisplayLanguage: string;
}

const both = (code: string): LanguageChoice => ({ language: code, dateDisplayLanguage: code });

/** Returns the supported language that best matches the user's; a regional variant is kept for dates. */
export function getBestMatchingLanguage(
  explicit: string | null | undefined,
  userLanguages: readonly string[] | null | undefined,
  appDefault: string | null | undefined,
  supported: readonly string[] | null | undefined,
): LanguageChoice {
  if (!supported?.length) return both(appDefault || 'en');
  if (explicit && supported.includes(explicit)) return both(explicit);
  for (const tag of userLanguages ?? []) {
    const code = tag.toLowerCase();
    const language = [code, code.split('_')[0], code.split('-')[0]].find(
      (candidate) => candidate && supported.includes(candidate),
    );
    if (language) {
      logger.debug(`found language ${language} from ${tag}`);
      return { language, dateDisplayLanguage: code };
    }
  }
  return both(appDefault && supported.includes(appDefault) ? appDefault : (supported[0] ?? 'en'));
}

function languageSettings({ event, rootwebsite }: AppState) {
  return (event.detail ?? rootwebsite.detail)?.configuration?.global;
}

/** The language chosen in this tab. An event's home URL has none, so that a shared link opens in each user's own. */
const chosenLanguageKey = 'language';

/** The language code with which the path goes on after the event's or website's own URL, as in their routes. */
export function languageInPath(
  { match, location }: Pick<PageArgs, 'match' | 'location'>,
  supported: readonly string[] | null | undefined,
): string | undefined {
  const [code] = location.pathname.slice(match.url.length).split('/').filter(Boolean);
  return supported && supported.length > 1 ? supported.find((language) => language === code) : undefined;
}

/** Chooses the language for the open event or website; the route may specify one. */
function autoinit(lng?: string | null): AppThunk<Promise<void>> {
  return (dispatch, getState) => {
    const settings = languageSettings(getState());
    setPatternZone(getState().event.detail?.timeZone);
    const defaultlng = settings?.defaultLanguage ?? null;
    const supported = settings?.supportedLanguages ?? null;
    const match = (code: string | null | undefined) =>
      getBestMatchingLanguage(code, navigator.languages, defaultlng, supported).language;
    const usual = match(readTabText(chosenLanguageKey));
    const language = lng ? match(lng) : usual;
    // The app's own links name the language that is shown. That is no choice, and may not be the user's elsewhere.
    if (lng && language !== usual) writeTabText(chosenLanguageKey, lng);
    // A language of the user keeps its regional dates, however it was chosen: 12/01 is not the same day everywhere.
    const { dateDisplayLanguage } = getBestMatchingLanguage(null, navigator.languages, language, [language]);
    logger.debug(`found language ${language}`);
    const { i18n } = getState();
    if (defaultlng !== i18n.defaultlng || supported !== i18n.supported) {
      dispatch(init(defaultlng, supported));
    }
    return dispatch(loadLanguage(language, dateDisplayLanguage));
  };
}

function init(defaultlng: string | null, supported: string[] | null): AppThunk {
  return (dispatch) => {
    setPathLanguages(supported);
    dispatch({ type: 'I18N_INIT', payload: { defaultlng, supported } });
  };
}

/** The user's own variant of a language, so that switching to it and back keeps the form of their dates. */
function ownRegion(language: string): string | undefined {
  const tags = navigator.languages?.map((tag) => tag.toLowerCase());
  return tags?.find((tag) => tag.split('-')[0] === language);
}

// Loads can finish out of order: the latest request wins.
let lastRequest: { code: string; dateCode: string | null | undefined } | undefined;

/** Switches the interface language; resolves once its date locale has loaded too. */
function loadLanguage(code: string, wantedDateCode?: string | null): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const { i18n } = getState();
    // A page that asks for the language that is already loading keeps its regional dates.
    const dateCode = wantedDateCode ?? (lastRequest?.code === code ? lastRequest.dateCode : ownRegion(code));
    const dateLocale = dateCode && isDateLocale(dateCode) ? dateCode : code;
    const isCurrent =
      hasUiTranslations(i18n.currentLanguage, code, i18n.defaultlng) &&
      code === i18n.currentLanguageCode &&
      (!dateCode || dateLocale === i18n.currentDateDisplayLanguageCode);
    const request = { code, dateCode };
    lastRequest = request;
    // Loaded in parallel with the texts, since a first start waits for both.
    const dates = loadLocale(code, dateCode);
    // Switch anyway: the event's own texts are available in the new language.
    const keepTexts = (error: unknown) => {
      logger.error(`cannot load the texts of ${code}`, error);
      return i18n.currentLanguage;
    };
    if (!isCurrent) {
      const texts = getUiTranslations(code, i18n.defaultlng);
      const translations = texts instanceof Promise ? await texts.catch(keepTexts) : texts;
      if (request !== lastRequest) return;
      dispatch({ type: 'I18N_SET', payload: { code, dateDisplayLanguage: dateLocale, translations } });
      setCurrentLang(code);
      // Screen readers choose their voice by it.
      document.documentElement.lang = code;
    }
    const isNew = await dates;
    const { currentLanguage, currentDateDisplayLanguageCode } = getState().i18n;
    dayjs.locale(currentDateDisplayLanguageCode ?? code);
    if (isNew) dispatch({ type: 'I18N_REFRESH' });
    const isComplete =
      hasUiTranslations(currentLanguage, code, i18n.defaultlng) &&
      (!isDateLocale(dateLocale) || dayjs.Ls[dateLocale]);
    if (!isComplete) {
      const stop = onOnline(() => {
        stop();
        if (request === lastRequest) dispatch(loadLanguage(code, dateCode));
      });
    }
  };
}

const localeLoads = new Map<string, Promise<boolean>>();

/** Returns whether a new locale was loaded. On failure dates fall back to English. */
export async function loadLocale(code: string, dateCode?: string | null): Promise<boolean> {
  const locale = [dateCode ?? '', code].filter(isDateLocale).find((wanted) => !dayjs.Ls[wanted]);
  if (!locale) return false;
  const load = localeLoads.get(locale) ?? fetchLocale(locale);
  localeLoads.set(locale, load);
  return load;
}

async function fetchLocale(locale: DateLocaleCode): Promise<boolean> {
  try {
    await loadDateLocale(locale);
    return true;
  } catch (error) {
    localeLoads.delete(locale);
    logger.warn(`cannot load the dates of ${locale}`, error);
    return false;
  }
}

/** Prefetches the texts and date locale of the user's language, which most events support. */
export async function prefetchUserLanguage(): Promise<void> {
  const tag = navigator.languages[0]?.toLowerCase() ?? 'en';
  const [code = tag] = tag.split('-');
  // Failures are ignored: `loadLanguage` requests the texts again and logs the failure.
  await Promise.allSettled([loadLocale(code, tag), getUiTranslations(code, null)]);
}

/** Puts the language into the URL; the matching route then switches to it. */
function setCurrentLanguage(router: RouterValue, _params: unknown, lng: string): AppThunk {
  return (_dispatch, getState) => {
    const { location, match } = router.route;
    writeTabText(chosenLanguageKey, lng);
    const path = pathInLanguage(location.pathname, lng, match.params.eventtinyurl, getState());
    router.history.replace(`${path}${location.search}`.replace('//', '/'));
  };
}

function pathInLanguage(path: string, lng: string, tinyurl: string | undefined, state: AppState): string {
  const current = `/${state.i18n.currentLanguageCode}`;
  if (path.includes(`${current}/`)) return path.replace(`${current}/`, `/${lng}/`);
  if (path.endsWith(current)) return `${path.slice(0, -current.length)}/${lng}/`;
  if (tinyurl) return path.replace(`/${tinyurl}`, `/${tinyurl}/${lng}`);
  const { isPreview, hasCurrentEvent, customerid, tenantid, websiteid } = state.rootwebsite;
  if (isPreview && !hasCurrentEvent) {
    const preview = `/w/${customerid}/${tenantid}/${websiteid}`.toLowerCase();
    return path.toLowerCase().replace(preview, `${preview}/${lng}`);
  }
  return `/${lng}${path}`;
}

export const actions = { autoinit, init, loadLanguage, setCurrentLanguage };
