import './eventClock.ts';
import './noLayout.ts';
import type { ReactNode } from 'react';
import { onTestFinished, vi } from 'vitest';
import { I18NStateContext } from '#app/components/labels/I18NStateContext.tsx';
import { connectData } from '#app/core/startup/connectData.ts';
import { EventTradsContext } from '#app/core/texts/EventTradsContext.tsx';
import { actions as i18nActions } from '#app/core/texts/i18nService.ts';
import { getUserRepository, setDefaultAdapter } from '#app/data/storage/localRepositories.ts';
import { connectPages } from '#app/pages/connectPages.ts';
import { DynamicPage } from '#app/pages/page/DynamicPage.tsx';
import { pageActions } from '#app/pages/pageService.ts';
import { connectCore } from '#app/shell/connectCore.ts';
import { AppUserMessage } from '#app/shell/messages/AppUserMessage.tsx';
import type { Collection, EventRepository, UserRepository } from '#app/types/database.ts';
import type { PageInputs } from '#app/types/pages.ts';
import type { EventDetail, UserDetail } from '#app/types/records.ts';
import type { AppStore } from '#app/types/state.ts';
import type { BlocContent, PageTemplateConfig } from '#app/types/templates.ts';
import type { TextResources } from '#app/types/texts.ts';
import { bloc, content, detail, openEvent, template } from './fakeEvent.ts';
import { renderInEvent, urlservice } from './fakePage.tsx';
import { requestsTo } from './fakeUser.ts';
import { memoryAdapter } from './memoryAdapter.ts';

/**
 * Renders a bloc, a page or any component with the real store, services, texts and modal host, over in-memory
 * databases and a stubbed API. The test file starts with `// @vitest-environment jsdom`.
 */

/** Records by collection name. */
type Records<Repository> = {
  [Name in keyof Repository]?: Repository[Name] extends Collection<infer T> ? Partial<T>[] : never;
};

export interface ApiRequest {
  method: string;
  /** With its query string, such as "/api/front/e1/sessions?page=2". */
  path: string;
  body: BodyInit | null | undefined;
}

export interface AppOptions {
  event?: Partial<EventDetail>;
  eventData?: Records<EventRepository>;
  /** The signed-in user, registered unless it says otherwise; null for a visitor. */
  user?: Partial<UserDetail> | null;
  userData?: Records<UserRepository>;
  /** The event's own texts. */
  trads?: TextResources;
  language?: string;
  path?: string;
  /** Returns the JSON body or a `Response`; undefined responds 404. */
  api?: (request: ApiRequest) => unknown;
}

type PageOptions = AppOptions &
  Pick<
    NonNullable<Parameters<typeof pageActions.initCurrentPage>[3]>,
    'entity' | 'entityKind' | 'entityid'
  > & {
    /** Props of the page, such as `visualstate` or `customcontext`. */
    inputs?: Partial<PageInputs>;
  };

function insertRecords<Repository>(repository: Repository, records: Records<Repository> = {}): void {
  for (const name of Object.keys(records) as (keyof Repository)[]) {
    for (const record of records[name] ?? []) (repository[name] as Collection<unknown>).insert(record);
  }
}

function stubApi(api: AppOptions['api']): ApiRequest[] {
  const requests: ApiRequest[] = [];
  const stub = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    const { pathname, search } = new URL(String(url), location.href);
    const request = { method: init?.method ?? 'GET', path: pathname + search, body: init?.body };
    requests.push(request);
    const response = await api?.(request);
    if (response instanceof Response) return response;
    return response === undefined ? new Response(null, { status: 404 }) : Response.json(response);
  });
  onTestFinished(() => stub.mockRestore());
  return requests;
}

async function signIn(store: AppStore, { user, userData }: AppOptions): Promise<UserRepository> {
  const person = { id: 'p1', firstname: 'Ada', lastname: 'Byron', isRegistered: true, ...user };
  const data = await getUserRepository(store.getState().event.eventid ?? detail.id, person.id).ready;
  data.userDetail.upsert(person);
  insertRecords(data, userData);
  if (user !== null) store.dispatch({ type: 'USER_SETCURRENT', payload: { detail: person, data } });
  store.dispatch({ type: 'USER_CHECKED' });
  return data;
}

/** The app without a screen, for tests of thunks and `datainit` functions. */
export async function openApp(options: AppOptions = {}) {
  const files = new Map<string, string>();
  setDefaultAdapter(() => memoryAdapter(files));
  connectData();
  connectCore();
  connectPages();
  const requests = stubApi(options.api);

  const trads = options.trads
    ? [{ ...template('trads', {}, 'config'), config: { labels: options.trads } }]
    : [];
  const store = openEvent(trads, options.event);
  const opened = store.getState().event;
  const event = opened.detail as EventDetail;
  const eventData = opened.data as EventRepository;
  eventData.eventDetail.upsert(event);
  insertRecords(eventData, options.eventData);
  const requestManagers = requestsTo('https://platform.test', event.id, 'token');
  store.dispatch({
    type: 'EVENT_SET',
    payload: { event, data: eventData, requestManagers, eventReady: true },
  });

  const userData = await signIn(store, options);
  await store.dispatch(i18nActions.loadLanguage(options.language ?? 'en'));
  return { store, eventData, userData, requests };
}

function renderScreen(store: AppStore, render: (inputs: PageInputs) => ReactNode, path = '/demo/') {
  const screen = (inputs: PageInputs) => (
    <I18NStateContext i18n={inputs.i18n}>
      <EventTradsContext>
        {render(inputs)}
        <AppUserMessage event={inputs.event} />
      </EventTradsContext>
    </I18NStateContext>
  );
  return renderInEvent(store, screen, { path, urlservice });
}

/** A component that needs the store's slices as props is given as a function of them. */
export async function renderInApp(
  ui: ReactNode | ((inputs: PageInputs) => ReactNode),
  options: AppOptions = {},
) {
  const app = await openApp(options);
  const history = await renderScreen(app.store, typeof ui === 'function' ? ui : () => ui, options.path);
  return { ...app, history };
}

/** Opens the page as the app does: its blocs' modules are loaded and their `datainit` functions run. */
export async function renderPage(config: PageTemplateConfig, options: PageOptions = {}) {
  const { entity, entityKind, entityid, inputs } = options;
  const app = await openApp(options);
  const pagetemplate = template('home', config);
  await app.store.dispatch(
    pageActions.initCurrentPage(null, null, 'home', { pagetemplate, entity, entityKind, entityid }),
  );
  const page = (slices: PageInputs) => <DynamicPage template="companion.page.home" {...slices} {...inputs} />;
  return { ...app, history: await renderScreen(app.store, page, options.path) };
}

/** A page with one bloc of this type. `content` adds to its template: title, actions, item template … */
export function renderBloc(
  type: string,
  options: PageOptions & { properties?: BlocContent['properties']; content?: Partial<BlocContent> } = {},
) {
  const blocContent = content('c1', type, { properties: options.properties ?? {}, ...options.content });
  return renderPage({ blocs: [bloc('b1', [blocContent])] }, options);
}
