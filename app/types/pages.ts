import type { ComponentType } from 'react';
import type { BlocTheme } from './config.ts';
import type { EventDetail, FieldTemplateRecord, OpenRecord, UserDetail, WebsiteDetail } from './records.ts';
import type { AppDispatch, AppState, EventState, PagesState, RootWebsiteState, UserState } from './state.ts';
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
  pageUrl(path: string): string;
  contentUrl(path: string): string;
  [member: string]: unknown;
}

/** What every bloc component gets. */
export interface BlocContentProps {
  page: PageRecord;
  bloc: Bloc;
  content: BlocContent;
  blocstate?: BlocState;
  theme?: BlocTheme;
  event: EventState;
  user: UserState;
  i18n: I18nState;
  datacontext: PageDataContext;
  urlservice: UrlService;
  update?(data: BlocState): void;
  [member: string]: unknown;
}

export type SetBlocData = (data: BlocState) => void;

/** What a feature registers for a bloc type. */
export interface BlocCatalogEntry {
  // Components of features ask for more than the common props; the renderer hands all of them on.
  component: ComponentType<never>;
  headerComponent?: ComponentType<never>;
  footerComponent?: ComponentType<never>;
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

export type ModuleLoader = (
  dispatch: AppDispatch,
  getState: () => AppState,
) => Promise<Record<string, unknown>>;

export type { PagesState };
