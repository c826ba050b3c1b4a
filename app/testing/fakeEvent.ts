/*
 * Builds small event records and opens them in a store, so that a page test starts with its event
 * in place. The builders nest: contents go into a bloc, blocs into a template's config, templates
 * into `openEvent`. `signIn` then works on the store which that returns.
 */
import { storeFactory } from '#app/core/store.ts';
import { getEventRepository } from '#app/data/storage/localRepositories.ts';
import type { EventDetail, UserDetail } from '#app/types/records.ts';
import type { AppStore } from '#app/types/state.ts';
import type { Bloc, BlocContent, ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';

/** An open event with templates of its own, for tests of pages. */

export const detail: EventDetail = {
  id: 'e1',
  tinyUrl: 'demo',
  startDate: '2026-06-12T09:00:00',
  endDate: '2026-06-14T18:00:00',
  timeZone: 'Europe/Paris',
};

export const content = (id: string, type = 'text', more: Partial<BlocContent> = {}): BlocContent => ({
  id,
  type,
  ...more,
});

export const bloc = (id: string, contents: BlocContent[], more: Partial<Bloc> = {}): Bloc => ({
  id,
  content: contents,
  ...more,
});

/**
 * The id joins type and URL: `template('home', config)` gets "page-home", so two templates of one
 * type need different URLs.
 */
export const template = (
  tinyUrl: string,
  config: PageTemplateConfig,
  contentType = 'page',
): ContentTemplate<PageTemplateConfig> => ({
  id: `${contentType}-${tinyUrl}`,
  application: 'companion',
  contentType,
  tinyUrl,
  config,
});

/**
 * Fields in `event` override `detail`, but the repository is opened under "e1" even if they change
 * the id.
 */
export function openEvent(templates: ContentTemplate[], event: Partial<EventDetail> = {}): AppStore {
  const data = getEventRepository(detail.id, true);
  for (const entry of templates) data.templates.insert(entry);
  data.hasData = true;
  const store = storeFactory();
  store.dispatch({ type: 'EVENT_SET', payload: { event: { ...detail, ...event }, data, eventReady: true } });
  return store;
}

export function signIn(store: AppStore, person: Partial<UserDetail> = {}): void {
  // Pages read the person's record only, never their database.
  const data = {} as never;
  store.dispatch({ type: 'USER_SETCURRENT', payload: { detail: { id: 'p1', ...person }, data } });
}
