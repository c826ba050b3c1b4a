import { syncCurrentEvent } from '#app/core/event/currentEventSync.ts';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { EventRepository, WebsiteRepository } from '#app/types/database.ts';
import type { BlocState, PageArgs, PageInitOptions, PageRecord } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';
import type {
  BlocContent,
  ContentTemplate,
  ItemTemplateConfig,
  PageTemplateConfig,
} from '#app/types/templates.ts';
import { initCurrentPageBlocs } from './initCurrentPageBlocs.ts';

/** Creates page records and keeps them in the store. */

const logger = getLogger('UI');

type PageTemplate = ContentTemplate<PageTemplateConfig>;
type TemplateData = Pick<EventRepository | WebsiteRepository, 'templates'> | null | undefined;

export function getTemplateByName(
  data: TemplateData,
  name: string | null | undefined,
): ItemTemplateConfig | undefined {
  if (!name) return undefined;
  const template = data?.templates.findOne({ contentType: 'template', tinyUrl: name });
  if (!template) logger.warn(`template not found for ${name}`);
  return template?.config;
}

/** Resolves an item template given by name or inline. */
export function getBlocTemplateFor(
  data: TemplateData,
  templateOrName: string | ItemTemplateConfig | null | undefined,
): ItemTemplateConfig | undefined {
  return typeof templateOrName === 'string'
    ? getTemplateByName(data, templateOrName)
    : (templateOrName ?? undefined);
}

export function getBlocTemplate(data: TemplateData, content: BlocContent): ItemTemplateConfig | undefined {
  return getBlocTemplateFor(data, content.properties?.template as string | ItemTemplateConfig | undefined);
}

const entityCollections = {
  Session: 'sessions',
  Speaker: 'speakers',
  Person: 'speakers',
  Exhibitor: 'exhibitors',
  EventTheme: 'eventthemes',
  EventMessage: 'eventmessage',
} as const;

function findEntity(
  { event, user }: AppState,
  kind: string,
  id: string | null | undefined,
): OpenRecord | undefined {
  const collection = entityCollections[kind as keyof typeof entityCollections];
  if (!id || !collection) return undefined;
  const found = event.data?.[collection].findOne({ id });
  const person = user.currentUser?.detail;
  return found ?? (kind === 'Person' && sameId(person?.id, id) ? person : undefined);
}

/** Fills a page record with its template and entity from the database, then initialises its blocs. */
const completePage =
  (
    page: PageRecord,
    data: EventRepository | WebsiteRepository,
    options: PageInitOptions,
  ): AppThunk<unknown> =>
  (dispatch, getState) => {
    if (!data.hasData) {
      logger.warn('init page, event has no data');
      return undefined;
    }
    const state = getState();
    const { application = '', contenttype = '', entityKind, entityid } = page.context;
    page.template =
      options.pagetemplate ??
      dispatch(pageActions.getPageTemplate(application, contenttype, page.tinyurl)) ??
      null;
    if (!page.template && contenttype === 'contentpage') page.notFound = true;
    if (entityKind && data === state.event.data) {
      const entityName = entityKind === 'Speaker' ? 'Person' : entityKind;
      const entity = options.entity ?? findEntity(state, entityKind, entityid);
      const fieldtemplate = state.event.data.fieldtemplates.findOne({ entityName }) ?? null;
      page.context = { ...page.context, entity, fieldtemplate };
      if (options.requireEntity && !entity) page.notFound = true;
    }
    // A sync that fails also refreshes the page, which must not start the next one.
    const isRefresh = pageRecordOf(state.pages, page.id)?.pageargs === page.pageargs;
    if (page.notFound && !options.pageNotFound && !isRefresh && data === state.event.data) {
      // It may have been announced since the last sync. The page follows when the data changes.
      dispatch(syncCurrentEvent()).catch((error) => logger.warn(`no sync for the missing ${page.id}`, error));
    }
    if (!page.template) {
      logger.error(`no template for ${page.id} among ${data.templates.count()}`);
      return undefined;
    }
    return dispatch(initCurrentPageBlocs(page, page.template));
  };

let lastLock = 0;

/** A strictly increasing timestamp, so that a reopened page ignores data meant for its previous instance. */
function nextLock(): number {
  lastLock = Math.max(Date.now(), lastLock + 1);
  return lastLock;
}

export const pageActions = {
  setCurrentPageTitle:
    (id: string, title: string): AppThunk =>
    (dispatch, getState) => {
      const { currentPage } = getState().pages;
      if (currentPage && 'title' in currentPage && currentPage.title === title) return;
      dispatch({ type: 'PAGE_SETCURRENTTITLE', payload: { id, title } });
    },

  setCurrentPage:
    (page: PageRecord): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'PAGE_SETCURRENTDATA', payload: page });
    },

  setBlocData:
    (pageid: string, pagelock: number, blocid: string, data: BlocState): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'PAGE_SETBLOCDATA', payload: { pageid, blocid, pagelock, data } });
    },

  /** Initialises what has become visible on the current page, as after a sign-in. */
  refreshCurrentPageBlocs: (): AppThunk<Promise<void>> => async (dispatch, getState) => {
    const { pages } = getState();
    const page = pageRecordOf(pages, pages.currentPageId);
    if (page) await dispatch(initCurrentPageBlocs(page, page.template, { onlyNew: true }));
  },

  /** Re-initialises the current page, for example after a sync has changed templates. */
  refreshCurrentPage: (): AppThunk<Promise<unknown>> => async (dispatch, getState) => {
    const { pages, event } = getState();
    const page = pageRecordOf(pages, pages.currentPageId);
    if (!page) return undefined;
    return dispatch(pageActions.initCurrentPage(page.pageargs, event.tinyUrl, page.tinyurl, page.options));
  },

  /**
   * Re-initialises the current page if its template or entity was missing, or when a sync has removed its entity, or a
   * database rebuild has replaced the entity's record.
   */
  refreshCurrentPageEntity: (): AppThunk<Promise<unknown> | undefined> => (dispatch, getState) => {
    const state = getState();
    const page = pageRecordOf(state.pages, state.pages.currentPageId);
    if (!page || page.options.entity) return undefined;
    const { entityKind, entityid, entity } = page.context;
    const stored = entityKind ? findEntity(state, entityKind, entityid) : undefined;
    const isOutdated = page.notFound || !page.template || (stored !== entity && state.event.data?.hasData);
    return isOutdated ? dispatch(pageActions.refreshCurrentPage()) : undefined;
  },

  getPageTemplate:
    (application: string, contentType: string, tinyUrl: string): AppThunk<PageTemplate | undefined> =>
    (_dispatch, getState) => {
      const { event, rootwebsite } = getState();
      const wanted = { contentType, tinyUrl };
      const found =
        application === 'companion' || application === 'rootwebsite'
          ? (application === 'companion' ? event : rootwebsite).data?.templates.findOne(wanted)
          : event.apptemplates?.[application]?.find(
              (template) => template.contentType === contentType && template.tinyUrl === tinyUrl,
            );
      return found as PageTemplate | undefined;
    },

  /** Creates a page record and makes it current. Resolves once its blocs are initialised. */
  initCurrentPage:
    (
      pageargs: PageArgs | null,
      _eventTinyUrl: string | null | undefined,
      tinyurl: string,
      givenOptions?: PageInitOptions | null,
    ): AppThunk<Promise<PageRecord>> =>
    async (dispatch, getState) => {
      const options = givenOptions ?? {};
      const { application = 'companion', contenttype = 'page', entityKind, entityid, entity } = options;
      const { pages, appMetaData, event, rootwebsite } = getState();
      logger.context(appMetaData.logcontext).debug(`init page ${tinyurl} ${contenttype}`);
      const id = `${application}.${contenttype}.${tinyurl}`;
      const previous = pageRecordOf(pages, id);
      const isSameEntity =
        previous?.context.entityKind === entityKind && previous?.context.entityid === entityid;
      const page: PageRecord = {
        id,
        tinyurl,
        pagelock: nextLock(),
        // The previous data stays visible until it has been reloaded.
        data: isSameEntity ? { ...previous?.data } : {},
        template: null,
        context: { entityKind, entityid, entity, fieldtemplate: null, contenttype, application },
        pageargs,
        options,
        ready: Promise.resolve(),
        ...(options.pageNotFound && { notFound: true }),
      };
      const data = application === 'rootwebsite' ? rootwebsite.data : event.data;
      if (data) {
        const complete = async () => dispatch(completePage(page, data, options));
        // Local data is read synchronously, so that the record is stored with its content.
        page.ready = (data.hasData ? complete() : data.ready.then(complete)).catch((error) =>
          logger.error(`init page ${id} failed`, error),
        );
      } else {
        logger.warn('init page, event data not initialized');
      }
      dispatch({ type: 'PAGE_INITCURRENT', payload: page });
      await page.ready;
      return page;
    },
};
