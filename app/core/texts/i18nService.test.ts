// @vitest-environment jsdom
import dayjs from 'dayjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { getMoment } from '#app/components/labels/dates.ts';
import { fillText, findText } from '#app/components/labels/texts.ts';
import type { AppAction } from '#app/types/actions.ts';
import type { PageArgs, RouterValue } from '#app/types/pages.ts';
import type { AppDispatch, AppState, AppThunk } from '#app/types/state.ts';
import { getUiTranslations } from './defaultUiTranslations.ts';
import { actions, getBestMatchingLanguage, i18nReducer, languageInPath } from './i18nService.ts';

// Vitest hoists these mocks above the imports, so the service gets them. This one replaces the API
// client with a stub.
vi.mock('#app/data/requests/apiClient.ts', () => ({ setCurrentLang: vi.fn() }));
// With the spy option the real functions still run, until a test replaces a single call.
vi.mock('./defaultUiTranslations.ts', { spy: true });

/** The slice alone, with the event and the website that the service reads. */
function makeStore(around: Partial<AppState> = {}) {
  // One object is changed in place throughout, so a test can add an event later and the next thunk
  // sees it through getState.
  const state = { event: {}, rootwebsite: {}, ...around } as AppState;
  // Records the plain actions in order; thunks are run and leave no entry of their own.
  const types: string[] = [];
  const getState = () => state;
  const dispatch = ((action: AppAction | AppThunk<unknown>) => {
    if (typeof action === 'function') return action(dispatch, getState);
    types.push(action.type);
    state.i18n = i18nReducer(state.i18n, action);
    return action;
  }) as AppDispatch;
  // Fills the slice with the reducer's defaults. It bypasses dispatch, so this action doesn't show
  // up in the recorded types.
  state.i18n = i18nReducer(undefined, { type: 'I18N_REFRESH' });
  return { state, dispatch, types };
}

function eventWith(global: { defaultLanguage?: string; supportedLanguages?: string[] }): Partial<AppState> {
  return { event: { detail: { id: 'e', configuration: { global } } } } as unknown as Partial<AppState>;
}

describe('the choice of a language', () => {
  // In the third row neither it nor the default de is supported, so the first supported language,
  // fr, is taken. Codes are compared with their case: 'EN' doesn't match 'en', so the user's fr
  // wins, and a supported 'FR' doesn't match 'fr', so the default en does. The dates keep the
  // region, as pt_br for pt_BR, while the texts use the bare language.
  it.each([
    // explicit, user's languages, default, supported, language, dates
    ['de', ['de-DE'], null, null, 'en', 'en'],
    ['de', ['de-DE'], 'fr', [], 'fr', 'fr'],
    [null, ['it-IT'], 'de', ['fr', 'en'], 'fr', 'fr'],
    [null, ['fr-CA', 'en'], 'en', ['fr', 'en'], 'fr', 'fr-ca'],
    [null, ['pt_BR'], 'en', ['en', 'pt'], 'pt', 'pt_br'],
    ['en', ['fr'], 'fr', ['fr', 'en'], 'en', 'en'],
    ['EN', ['fr'], 'en', ['fr', 'en'], 'fr', 'fr'],
    [null, ['fr'], 'en', ['FR', 'en'], 'en', 'en'],
  ])('%s for %j, default %s of %j: %s, dates %s', (explicit, user, byDefault, supported, language, dates) => {
    expect(getBestMatchingLanguage(explicit, user, byDefault, supported)).toEqual({
      language,
      dateDisplayLanguage: dates,
    });
  });
});

describe('loading a language', () => {
  // The browser's region is what makes the dates fr-ca in the tests below.
  beforeEach(() => vi.stubGlobal('navigator', { languages: ['fr-CA'] }));
  afterEach(() => {
    vi.unstubAllGlobals();
    // Whatever was stored for the tab would otherwise carry over into the next test.
    sessionStorage.clear();
  });

  // A supported choice outlasts the browser's fr-CA, as en does. The unsupported de is dropped,
  // and the browser's language decides.
  it.each([
    ['en', 'en', 'en'],
    ['fr', 'fr', 'fr-ca'],
    ['de', 'fr', 'fr-ca'],
  ])('after %s in this tab, a URL without a language opens in %s, dates %s', async (chosen, code, dates) => {
    const { state, dispatch } = makeStore(eventWith({ supportedLanguages: ['en', 'fr'] }));
    await dispatch(actions.autoinit(chosen));
    await dispatch(actions.autoinit(''));
    expect(state.i18n).toMatchObject({
      currentLanguageCode: code,
      currentDateDisplayLanguageCode: dates,
    });
  });

  it('keeps the dates of the region when the URL names the language', async () => {
    const { state, dispatch } = makeStore(eventWith({ supportedLanguages: ['en', 'fr'] }));
    await dispatch(actions.autoinit('fr'));
    expect(state.i18n).toMatchObject({ currentLanguageCode: 'fr', currentDateDisplayLanguageCode: 'fr-ca' });
  });

  it('follows the event: texts of the one language, dates of the region', async () => {
    const { state, dispatch } = makeStore();
    await dispatch(actions.autoinit());
    expect(state.i18n).toMatchObject({ currentLanguageCode: 'en', supported: null, isReady: true });

    // The event arrives after the first language was chosen, as when a visitor opens one. The
    // empty code stands for a URL that names no language, so English gives way to the browser's
    // French.
    Object.assign(state, eventWith({ defaultLanguage: 'en', supportedLanguages: ['en', 'fr'] }));
    await dispatch(actions.autoinit(''));
    expect(state.i18n).toMatchObject({ currentLanguageCode: 'fr', currentDateDisplayLanguageCode: 'fr-ca' });
    // The table holds the current language alone; the English texts don't stay in it.
    expect(Object.keys(state.i18n.currentLanguage ?? {})).toEqual(['fr']);
    expect(getMoment(state.i18n, '2026-03-02').format('dddd D MMMM')).toBe('lundi 2 mars');
  });

  it('ends on the last requested language, whichever loads first', async () => {
    const { state, dispatch } = makeStore();
    // Both requests start before either has finished. The state and the lang attribute of the
    // document must agree on the later one.
    await Promise.all([dispatch(actions.loadLanguage('de')), dispatch(actions.loadLanguage('en'))]);
    expect([state.i18n.currentLanguageCode, document.documentElement.lang]).toEqual(['en', 'en']);
  });

  it('keeps the dates of the region when a page asks for the language that is loading', async () => {
    const { state, dispatch } = makeStore();
    // A promise, even one with an empty table, keeps the language loading while the second request
    // comes in. Cached texts would be returned synchronously.
    vi.mocked(getUiTranslations).mockResolvedValueOnce({});
    // The second request names no region and must not reset the dates from en-gb to en.
    await Promise.all([dispatch(actions.loadLanguage('en', 'en-gb')), dispatch(actions.loadLanguage('en'))]);
    expect(state.i18n.currentDateDisplayLanguageCode).toBe('en-gb');
  });

  it('returns to the dates of the region with the language', async () => {
    const { state, dispatch } = makeStore();
    for (const code of ['fr', 'en', 'fr']) await dispatch(actions.loadLanguage(code));
    expect(state.i18n.currentDateDisplayLanguageCode).toBe('fr-ca');
  });

  // The texts and the date locale load separately, so labels with dates need one more refresh
  // after dayjs has switched. The second, identical request must not swallow it.
  it('refreshes once the date locale has loaded, even if the language was requested twice', async () => {
    const { dispatch, types } = makeStore();
    await dispatch(actions.loadLanguage('en'));
    await Promise.all([dispatch(actions.loadLanguage('it')), dispatch(actions.loadLanguage('it'))]);
    expect([types.at(-1), dayjs.locale()]).toEqual(['I18N_REFRESH', 'it']);
  });

  // No date locale exists for en-us, so none is waited for. The one recorded action shows that the
  // repeated request is recognised as already fulfilled and that no refresh follows.
  it('does not set the language again for a region without a date locale', async () => {
    const { dispatch, types } = makeStore();
    await dispatch(actions.loadLanguage('en', 'en-us'));
    await dispatch(actions.loadLanguage('en', 'en-us'));
    expect(types).toEqual(['I18N_SET']);
  });

  it('changes the language without its interface texts, which follow once the network is back', async () => {
    const { state, dispatch } = makeStore();
    await dispatch(actions.loadLanguage('en'));
    // Only the next call fails; later ones reach the real function again, which the retry below
    // relies on.
    vi.mocked(getUiTranslations).mockRejectedValueOnce(new TypeError('no network'));
    await dispatch(actions.loadLanguage('fr'));
    expect(state.i18n.currentLanguageCode).toBe('fr');
    // The English texts stand in meanwhile, so the language code and the texts shown differ for a
    // while.
    expect(findText(state.i18n, [], 'actions.save')).toBe('Save');

    window.dispatchEvent(new Event('online'));
    await vi.waitFor(() => expect(findText(state.i18n, [], 'actions.save')).toBe('Enregistrer'));
  });

  // There are no built-in interface texts for de, so those of the event's default fr are used, not
  // the English ones.
  it('shows a third language with the default language of the event', async () => {
    const { state, dispatch } = makeStore();
    dispatch(actions.init('fr', ['fr', 'de']));
    await dispatch(actions.loadLanguage('de'));
    expect(findText(state.i18n, [], 'actions.save')).toBe('Enregistrer');
  });
});

// The language has to be the whole path segment after the matched URL: /fr counts, /french
// doesn't, and below /council the segment is en.
it.each([
  ['/', '/fr/sessions', 'fr'],
  ['/', '/fr', 'fr'],
  ['/council', '/council/en/', 'en'],
  ['/council', '/council/sessions', undefined],
  ['/', '/french', undefined],
])('below %s, the path %s is in the language %s', (url, pathname, language) => {
  const route = { match: { url }, location: { pathname } } as PageArgs;
  expect(languageInPath(route, ['en', 'fr'])).toBe(language);
  // With a single supported language the path isn't searched for one, so even /fr/sessions gives
  // undefined.
  expect(languageInPath(route, ['fr'])).toBeUndefined();
});

describe('switching language through the URL', () => {
  // A preview has its customer, tenant and website ids in the path, in lower case there, so the
  // language belongs after those three.
  const preview = { isPreview: true, customerid: 'C1', tenantid: 'T1', websiteid: 'W1' };

  // A language already in the path is replaced, a missing one is inserted after the event's tiny
  // URL, or at the front when there is none. The query is kept, and a path that ends with the
  // language gets a closing slash.
  it.each([
    ['/myevent/en/sessions', '?page=2', 'myevent', {}, '/myevent/de/sessions?page=2'],
    ['/myevent/en', '', 'myevent', {}, '/myevent/de/'],
    ['/myevent/sessions', '', 'myevent', {}, '/myevent/de/sessions'],
    ['/sessions', '', undefined, {}, '/de/sessions'],
    ['/', '', undefined, {}, '/de/'],
    ['/w/c1/t1/w1/Content/a', '', undefined, preview, '/w/c1/t1/w1/de/content/a'],
  ])('%s%s becomes %s', async (pathname, search, eventtinyurl, rootwebsite, expected) => {
    const { dispatch } = makeStore({ rootwebsite });
    await dispatch(actions.loadLanguage('en'));
    const replace = vi.fn();
    const route = { location: { pathname, search }, match: { params: { eventtinyurl } } };
    dispatch(actions.setCurrentLanguage({ history: { replace }, route } as unknown as RouterValue, {}, 'de'));
    expect(replace).toHaveBeenCalledWith(expected);
  });
});

it('has the same placeholders in both languages', async () => {
  const { state, dispatch } = makeStore();
  await dispatch(actions.loadLanguage('fr'));
  // Has to be read before English loads, since the current table is replaced with each language.
  const french = state.i18n.currentLanguage?.fr ?? {};
  await dispatch(actions.loadLanguage('en'));
  const english = state.i18n.currentLanguage?.en ?? {};
  // Sorted, because a translation may put its placeholders in another order; a repeated one still
  // has to be repeated in both.
  const placeholders = (text = '') => (text.match(/\{\w+\}/g) ?? []).sort();
  for (const [key, text] of Object.entries(english)) {
    // Keys that French lacks are passed over; the test compares placeholders, not completeness.
    if (key in french) expect(placeholders(french[key]), key).toEqual(placeholders(text));
  }
  // Zero is a value to fill in, not a missing one.
  expect(fillText(english['actionqueuestatus.pending'] ?? '', { pending: 0 })).toBe('0 pending item(s)');
});
