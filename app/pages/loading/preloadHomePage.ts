import { getLogger } from '#app/helpers/logging.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { PageArgs } from '#app/types/pages.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';
import { blocsCatalog } from '../blocRegistry.ts';
import { visibleContents } from '../initCurrentPageBlocs.ts';
import { asyncBlocs } from './asyncBlocs.ts';
import { loadBlocsActions } from './loadBlocs.ts';

/**
 * Starts loading the home page's modules while the event is still opening, if the URL leads there. Does nothing until
 * the database has the page's template. A failure is left to the page, which requests the module again.
 */
export const preloadHomePage =
  (data: EventRepository, pageargs: PageArgs): AppThunk =>
  (dispatch, getState) => {
    const detail = data.eventDetail.findOne({ id: data.eventId });
    const languages = detail?.configuration?.global?.supportedLanguages ?? [];
    const path = pageargs.location.pathname.slice(pageargs.match.url.length).replaceAll('/', '');
    if (path && !languages.includes(path)) return;

    const template = data.templates.findOne({ contentType: 'page', tinyUrl: 'home' }) as
      | ContentTemplate<PageTemplateConfig>
      | undefined;
    if (!template?.config) return;
    const state = getState();
    const event = { ...state.event, data, detail };
    try {
      for (const { type } of visibleContents({ context: {}, pageargs }, template, { ...state, event })) {
        if (!blocsCatalog[type] && asyncBlocs[type]) dispatch(loadBlocsActions.loadAsyncBloc(type));
      }
    } catch (error) {
      // A malformed template must not stop the start-up, or the sync that would replace it.
      getLogger('UI').warn('cannot preload the home page', error);
    }
  };
