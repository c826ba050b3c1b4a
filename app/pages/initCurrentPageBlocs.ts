import { pageRecordOf } from '#app/core/pageReducer.ts';
import { getPageFooter } from '#app/data/storage/templateGetters.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { BlocState, PageRecord } from '#app/types/pages.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';
import type { BlocContent, ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';
import { blocsCatalog } from './blocRegistry.ts';
import { filterBlocContent } from './blocVisibility.ts';
import { getDataContext } from './dataContext.ts';
import { asyncBlocs } from './loading/asyncBlocs.ts';
import { loadBlocsActions, mayLoadBloc } from './loading/loadBlocs.ts';
import { getShownBlocs } from './pageBlocs.ts';

const logger = getLogger('UI');

interface BlocsInitOptions {
  /** Skips contents that already have a state. */
  onlyNew?: boolean;
}

/**
 * Loads the modules and data of a page's visible contents. A failing content doesn't affect the others, and
 * the promise always resolves.
 */
export const initCurrentPageBlocs =
  (
    page: PageRecord,
    template: ContentTemplate<PageTemplateConfig> | null | undefined,
    { onlyNew = false }: BlocsInitOptions = {},
  ): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!template?.config) return;
    logger.debug(`init current page blocs for ${template.tinyUrl}`);
    const state = getState();
    const contents = visibleContents(page, template, state).filter(({ id }) => !onlyNew || !page.data[id]);
    const init = (content: BlocContent) => dispatch(initContent(page, content, state));
    // A type without a loader of its own may be registered by the module of another content.
    const unknown = contents.filter(({ type }) => !blocsCatalog[type] && !asyncBlocs[type]);
    await Promise.all(contents.filter((content) => !unknown.includes(content)).map(init));
    if (unknown.length > 0) await Promise.all(unknown.map(init));
    logger.debug(`initcurrentblocs : ${template.id}`);
  };

export function visibleContents(
  page: Pick<PageRecord, 'context' | 'pageargs'>,
  template: ContentTemplate<PageTemplateConfig>,
  state: AppState,
): BlocContent[] {
  const { currentUser } = state.user;
  const { location, match } = page.pageargs ?? {};
  const context = getDataContext({ ...state, page, location, match });
  const { data } = page.context.application === 'rootwebsite' ? state.rootwebsite : state.event;
  return getShownBlocs(template, getPageFooter(data), state.event, context)
    .flatMap(({ bloc }) => bloc.content ?? [])
    .filter((content) => mayLoadBloc(content.type, currentUser) && filterBlocContent(context, content));
}

const initContent =
  (page: PageRecord, content: BlocContent, state: AppState): AppThunk<Promise<void>> =>
  async (dispatch) => {
    try {
      // Don't await a registered type, so that its data is in the page before the first render.
      if (!blocsCatalog[content.type] && asyncBlocs[content.type]) {
        await dispatch(loadBlocsActions.loadAsyncBloc(content.type));
      }
      await dispatch(initContentData(page, content, state));
    } catch (error) {
      logger.error(`error loading bloc ${content.type} ${content.id}`, error);
    }
  };

/** Loads a content that the page has rendered without its module or data. Rejects when the module cannot be fetched. */
export const loadMissingContent =
  (page: PageRecord, content: BlocContent): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!blocsCatalog[content.type]) await dispatch(loadBlocsActions.loadAsyncBloc(content.type));
    const state = getState();
    // The page itself prepares the data when the module was only late.
    const { data } = pageRecordOf(state.pages, page.id) ?? page;
    if (!data[content.id]) await dispatch(initContent(page, content, state));
  };

const changedKeys = (before: BlocState, after: BlocState) =>
  Object.keys({ ...before, ...after }).filter((key) => !Object.is(before[key], after[key]));

/** Runs a content's `datainit` on a draft of its state, published when it returns and when its promise settles. */
const initContentData =
  (page: PageRecord, content: BlocContent, state: AppState): AppThunk<unknown> =>
  (dispatch, getState) => {
    const entry = blocsCatalog[content.type];
    if (!entry) return undefined;
    const { id: pageid, pagelock, data } = page;
    const blocid = content.id;
    const draft: BlocState = { ...data[blocid] };
    const published = { ...draft };
    const getStoredPage = () => {
      const stored = pageRecordOf(getState().pages, pageid);
      return stored?.pagelock === pagelock ? stored : undefined;
    };
    const setData = (change: BlocState) => {
      Object.assign(draft, change);
      Object.assign(published, change);
      // The reducer merges into this object until it has made its own copy, so keep it current.
      data[blocid] = { ...data[blocid], ...change };
      if (!getStoredPage()) return;
      dispatch({ type: 'PAGE_SETBLOCDATA', payload: { pageid, pagelock, blocid, data: change } });
    };
    const publish = () => {
      // What the rendered bloc has changed meanwhile through `update` wins over the draft.
      const updated = changedKeys(published, getStoredPage()?.data[blocid] ?? published);
      const written = changedKeys(published, draft).filter((key) => !updated.includes(key));
      setData(Object.fromEntries(written.map((key) => [key, draft[key]])));
    };
    if (draft.hasFailedToInit) draft.hasFailedToInit = false;
    try {
      const done = entry.datainit?.(page, draft, content, state, setData);
      return done && Promise.resolve(done).finally(publish);
    } catch (error) {
      draft.hasFailedToInit = true;
      throw error;
    } finally {
      publish();
    }
  };
