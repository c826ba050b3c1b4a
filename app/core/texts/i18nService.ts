import dayjs from 'dayjs';
import { setCurrentLang } from '#app/data/requests/apiClient.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { createReducer } from '#app/helpers/reducer.ts';
import type { RouterValue } from '#app/types/pages.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';
import type { I18nState } from '#app/types/texts.ts';
import { dateLocaleLoaders } from './dateLocales.ts';
import { getUiTranslations } from './defaultUiTranslations.ts';

/** The language in force: chosen for the event or website that is open, and changed through the address. */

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

/** The supported language that suits the reader best; a regional variant still shows its own dates. */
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

/** Chooses the language for what is open now; the route may name one. */
function autoinit(lng?: string | null): AppThunk<Promise<void>> {
  return (dispatch, getState) => {
    const settings = languageSettings(getState());
    const defaultlng = settings?.defaultLanguage ?? null;
    const supported = settings?.supportedLanguages ?? null;
    const { language, dateDisplayLanguage } = getBestMatchingLanguage(
      lng,
      navigator.languages,
      defaultlng,
      supported,
    );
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
    dispatch({ type: 'I18N_INIT', payload: { defaultlng, supported } });
  };
}

// Texts and locales can arrive in another order than they were asked for: the last choice counts.
let lastRequest = 0;

/** Makes a language the interface's; the promise settles when its dates can show too. */
function loadLanguage(code: string, dateCode?: string | null): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const { i18n } = getState();
    const dateLocale = dateCode && isDateLocale(dateCode) ? dateCode : code;
    const isCurrent =
      i18n.currentLanguage !== null &&
      code === i18n.currentLanguageCode &&
      (!dateCode || dateLocale === i18n.currentDateDisplayLanguageCode);
    lastRequest += 1;
    const request = lastRequest;
    // On its way beside the texts: a first start waits for both.
    const dates = loadLocale(code, dateCode);
    // The event's own texts show in the language all the same.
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
    dayjs.locale(getState().i18n.currentDateDisplayLanguageCode ?? code);
    if (isNew) dispatch({ type: 'I18N_REFRESH' });
  };
}

const arriving = new Map<string, Promise<boolean>>();

const isDateLocale = (code: string) => Object.hasOwn(dateLocaleLoaders, code);

/** Gives whether a new locale has come. Without it dates show in English, which is no reason to stop. */
export async function loadLocale(code: string, dateCode?: string | null): Promise<boolean> {
  const locale = [dateCode, code].find((wanted) => wanted && !dayjs.Ls[wanted] && isDateLocale(wanted));
  if (!locale) return false;
  const load = arriving.get(locale) ?? fetchLocale(locale);
  arriving.set(locale, load);
  return load;
}

async function fetchLocale(locale: string): Promise<boolean> {
  try {
    await dateLocaleLoaders[locale]?.();
    return true;
  } catch (error) {
    arriving.delete(locale);
    logger.warn(`cannot load the dates of ${locale}`, error);
    return false;
  }
}

/** Most events speak the reader's language: its texts and dates come while the event does. */
export function fetchOwnLanguage(): void {
  const tag = navigator.languages[0]?.toLowerCase() ?? 'en';
  const [code = tag] = tag.split('-');
  loadLocale(code, tag);
  // Whoever needs the texts asks again, and tells why they don't come.
  Promise.resolve(getUiTranslations(code, null)).catch(() => {});
}

/** Puts the language into the address; the route that then matches switches to it. */
function setCurrentLanguage(router: RouterValue, _params: unknown, lng: string): AppThunk {
  return (_dispatch, getState) => {
    const { location, match } = router.route;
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
