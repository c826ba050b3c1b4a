import type { History } from 'history';
import type { ComponentType } from 'react';
import type { BlocTheme, VisualConfiguration } from './config.ts';
import type { EventDetail, FieldTemplateRecord, OpenRecord, UserDetail, WebsiteDetail } from './records.ts';
import type { AppState, EventState, RootWebsiteState, UserState } from './state.ts';
import type { Bloc, BlocContent, ContentTemplate, PageTemplateConfig } from './templates.ts';
import type { I18nState } from './texts.ts';

/** What a route matched. */
export interface RouteMatch {
  params: Record<string, string | undefined>;
  path: string;
  url: string;
  isExact: boolean;
}

export interface RouteLocation {
  pathname: string;
  search: string;
  hash: string;
  state?: unknown;
  key?: string;
}

/** The value of the context entry "router". */
export interface RouterValue {
  history: History;
  route: { location: RouteLocation; match: RouteMatch };
}

/** The route that opened a page. */
export interface PageArgs {
  location: RouteLocation;
  match: RouteMatch;
  [property: string]: unknown;
}

/** The entity that a page shows, when it shows one. */
export interface PageEntityContext {
  entityKind?: string | null;
  entityid?: string | null;
  entity?: OpenRecord | null;
  fieldtemplate?: FieldTemplateRecord | null;
  contenttype?: string;
  application?: string;
}

/** What one content of a page keeps while the page is shown; its bloc type fills it. */
export type BlocState = OpenRecord;

export interface PageRecord {
  /** "<application>.<contenttype>.<tinyurl>" */
  id: string;
  tinyurl: string;
  /** Creation time in milliseconds; bloc data that arrives for another lock is dropped. */
  pagelock: number;
  data: Record<string, BlocState | undefined>;
  template: ContentTemplate<PageTemplateConfig> | null;
  context: PageEntityContext;
  pageargs: PageArgs | null;
  /** The options that the page was created with, kept for refreshing it. */
  options: PageInitOptions;
  ready: Promise<unknown>;
  notFound?: boolean;
}

export interface PageInitOptions {
  entityKind?: string | null;
  entityid?: string | null;
  entity?: OpenRecord | null;
  contenttype?: string;
  application?: string;
  requireEntity?: boolean;
  pageNotFound?: boolean;
  pagetemplate?: ContentTemplate<PageTemplateConfig>;
}

/** What conditions, bindings and placeholders of templates read. */
export interface PageDataContext extends OpenRecord {
  i18nstate?: I18nState;
  eventstate?: EventState;
  userstate?: UserState;
  event?: EventDetail | null;
  rootwebsite?: WebsiteDetail | null;
  rootwebsitestate?: RootWebsiteState;
  isApp?: boolean;
  user?: UserDetail | null;
  entity?: OpenRecord | null;
  entityKind?: string | null;
  fieldtemplate?: FieldTemplateRecord | null;
}

/** Builds URLs inside the event or the website that is shown. */
export interface UrlService {
  pageUrl(path: string, withoutLanguage?: boolean): string;
  contentUrl(path: string): string;
  [property: string]: unknown;
}

/** The page service's operations, bound to the store. */
export interface PageActions {
  setCurrentPageTitle(id: string, title: string): void;
  setCurrentPage(page: PageRecord): void;
  setBlocData(pageId: string, pagelock: number, contentId: string, data: BlocState): void;
  refreshCurrentPageBlocs(): Promise<unknown>;
  refreshCurrentPage(): Promise<unknown>;
  getPageTemplate(
    application: string,
    contentType: string,
    tinyUrl: string,
  ): ContentTemplate<PageTemplateConfig> | undefined;
  initCurrentPage(
    pageargs: PageArgs | null,
    eventTinyUrl: string | null | undefined,
    tinyurl: string,
    options?: PageInitOptions | null,
  ): Promise<PageRecord>;
}

/** What the shell passes to every page, and each page to its blocs. */
export interface PageInputs {
  event: EventState;
  user: UserState;
  i18n: I18nState;
  rootwebsite?: RootWebsiteState | undefined;
  location?: RouteLocation | undefined;
  match?: RouteMatch | undefined;
  /** The breakpoints that the app's root matches, smallest first. */
  visualstate?: readonly string[] | null | undefined;
  visualConfiguration?: VisualConfiguration | null | undefined;
  webmasterConfiguration?: OpenRecord | null | undefined;
  pagefooter?: ContentTemplate<PageTemplateConfig> | null | undefined;
  /** What the page's caller adds to the data context. */
  customcontext?: unknown;
  /** Set by an embedding editor only, with the callback that receives a changed content. */
  editable?: boolean | undefined;
  patchContent?: ((content: BlocContent) => void) | undefined;
}

/**
 * The props of every bloc component. `Properties` is what organisers configure, `State` what `datainit` and
 * `update` store. Both are plain interfaces, and all their fields are read as optional.
 */
export interface BlocContentProps<Properties = OpenRecord, State = OpenRecord>
  extends Omit<PageInputs, 'visualConfiguration' | 'webmasterConfiguration' | 'pagefooter'> {
  /** The content's id. */
  id: string;
  page: PageRecord;
  urlservice: UrlService;
  theme?: BlocTheme | null | undefined;
  customContentCSSClass: string;
  bloctemplate: Bloc;
  template: BlocContent<Properties>;
  blocState?: Partial<State> | undefined;
  datacontext: PageDataContext;
  pageActions: PageActions;
  /** Merges into the content's state, unless the page has been opened again meanwhile. */
  update(data: Partial<State>): void;
}

export type SetBlocData<State = OpenRecord> = (data: Partial<State>) => void;

/**
 * Fills a bloc's state in place. The state is published when the function returns and again when its promise
 * settles; `setData` publishes at any other moment.
 */
export type BlocDataInit<Properties = OpenRecord, State = OpenRecord> = (
  page: PageRecord,
  blocState: Partial<State>,
  content: BlocContent<Properties>,
  state: AppState,
  setData: SetBlocData<State>,
) => unknown;

/** What a feature registers for a bloc type. */
export interface BlocCatalogEntry<Properties = OpenRecord, State = OpenRecord> {
  component: ComponentType<BlocContentProps<Properties, State>>;
  /** Rendered around the page's blocs, once for each visible content of the type. */
  headerComponent?: ComponentType<BlocContentProps<Properties, State>>;
  footerComponent?: ComponentType<BlocContentProps<Properties, State>>;
  datainit?: BlocDataInit<Properties, State>;
  customCSSClass?: string;
  customPageCSSClass?: string;
}

/** The exports of a feature module's entry. */
export type FeatureExports = Record<string, unknown>;
