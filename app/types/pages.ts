import type { History } from 'history';
import type { ComponentType } from 'react';
import type { BlocTheme, VisualConfiguration } from './config.ts';
import type { EventDetail, FieldTemplateRecord, OpenRecord, UserDetail, WebsiteDetail } from './records.ts';
import type { AppState, EventState, RootWebsiteState, UserState } from './state.ts';
import type {
  Bloc,
  BlocContent,
  ContentTemplate,
  ItemTemplateConfig,
  PageTemplateConfig,
} from './templates.ts';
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

/** What the context entry "router" gives. */
export interface RouterValue {
  history: History;
  route: { location: RouteLocation; match: RouteMatch };
}

/** The route that opened a page. */
export interface PageArgs {
  location: RouteLocation;
  match: RouteMatch;
  [member: string]: unknown;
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
export interface BlocState extends OpenRecord {
  itemtemplate?: ItemTemplateConfig;
  items?: OpenRecord[];
}

export interface PageRecord {
  /** "<application>.<contenttype>.<tinyurl>" */
  id: string;
  tinyurl: string;
  /** Time of creation in milliseconds; bloc data that comes for another one is dropped. */
  pagelock: number;
  data: Record<string, BlocState | undefined>;
  template: ContentTemplate<PageTemplateConfig> | null;
  context: PageEntityContext;
  pageargs: PageArgs | null;
  /** With what the page was made, to make it again. */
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

/** Builds addresses inside the event or the website that is shown. */
export interface UrlService {
  pageUrl(path: string, withoutLanguage?: boolean): string;
  contentUrl(path: string): string;
  [member: string]: unknown;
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

/** What the shell hands to every page, and each page to its blocs. */
export interface PageInputs {
  event: EventState;
  user: UserState;
  i18n: I18nState;
  rootwebsite?: RootWebsiteState | undefined;
  location?: RouteLocation | undefined;
  match?: RouteMatch | undefined;
  /** The names of the widths that the app's root reaches, smallest first. */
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

/** What every bloc component gets, and nothing else. */
export interface BlocContentProps
  extends Omit<PageInputs, 'visualConfiguration' | 'webmasterConfiguration' | 'pagefooter'> {
  /** The content's id. */
  id: string;
  page: PageRecord;
  urlservice: UrlService;
  theme?: BlocTheme | null | undefined;
  customContentCSSClass: string;
  bloctemplate: Bloc;
  template: BlocContent;
  blocState?: BlocState | undefined;
  datacontext: PageDataContext;
  pageActions: PageActions;
  /** Merges into the content's state, unless the page has been opened again meanwhile. */
  update(data: BlocState): void;
}

export type SetBlocData = (data: BlocState) => void;

/** What a feature registers for a bloc type. */
export interface BlocCatalogEntry {
  component: ComponentType<BlocContentProps>;
  /** Drawn around the page's blocs, once for each visible content of the type. */
  headerComponent?: ComponentType<BlocContentProps>;
  footerComponent?: ComponentType<BlocContentProps>;
  /** Fills the state in its place. What comes later goes through `setData`: the page may be drawn by then. */
  datainit?(
    page: PageRecord,
    blocState: BlocState,
    content: BlocContent,
    state: AppState,
    setData: SetBlocData,
  ): unknown;
  customCSSClass?: string;
  customPageCSSClass?: string;
}

/** The exports of a feature module's entry. */
export type FeatureExports = Record<string, unknown>;
