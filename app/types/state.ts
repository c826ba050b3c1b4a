import type { ComponentType } from 'react';
import type { Store } from 'redux';
import type { AppAction } from './actions.ts';
import type { VisualConfiguration } from './config.ts';
import type { EventRepository, UserRepository, WebsiteRepository } from './database.ts';
import type { PageRecord } from './pages.ts';
import type { EventDetail, UserDetail, WebsiteDetail } from './records.ts';
import type { RequestManagers, TenantRequestManager } from './requests.ts';
import type { ContentTemplate } from './templates.ts';
import type { I18nState, Label } from './texts.ts';

/** Ids bound to a logger. */
export interface LogContext {
  VMEvent?: string;
  VMCustomer?: string;
  VMWebsite?: string;
  VMUser?: string;
}

export interface UrlBuilders {
  pageUrl(eventDetail: EventDetail | null | undefined, languageCode: string | null, path: string): string;
  contentUrl(path: string): string;
}

/**
 * The app's own flags. The entry's initial state replaces the defaults by {origin, urls}, so a flag may be
 * absent: test for truth, never for `=== false`.
 */
export interface AppMetaDataState {
  origin: string;
  usersyncinprogress?: boolean;
  eventsyncinprogress?: boolean;
  rootwebsitesyncinprogress?: boolean;
  showNotificationCenter?: boolean;
  showMenu?: boolean;
  urls: UrlBuilders;
  preview?: { edit?: boolean; [flag: string]: unknown };
  loadedModules?: string[];
  logcontext?: LogContext;
}

export interface EventState {
  detail?: EventDetail | null;
  eventid?: string | null;
  tinyUrl?: string | null;
  /** Known before the event is set, from the start-up configuration or the tiny-url lookup. */
  tenantid?: string | null;
  customerid?: string | null;
  requestManagers?: RequestManagers | null;
  /** The event's content may be shown. */
  eventReady?: boolean;
  data?: EventRepository | null;
  /** When the event's data last changed. */
  stamp?: Date;
  /** Templates of other applications than the companion, by application. */
  apptemplates?: Record<string, ContentTemplate[]> | null;
}

export interface RootWebsiteState {
  detail?: WebsiteDetail | null;
  websiteid?: string | null;
  customerid?: string | null;
  tenantid?: string | null;
  /** An event is open under the website. */
  hasCurrentEvent?: boolean;
  requestManager?: TenantRequestManager | null;
  data?: WebsiteRepository | null;
  isPreview?: boolean;
  stamp?: Date;
}

export interface CurrentUser {
  detail: UserDetail;
  fullname: string;
  data: UserRepository;
  /** Changes with every change of the person's data: views read the database again when it does. */
  stamp: Date;
  isRegistered?: boolean;
}

export interface UserState {
  currentUser: CurrentUser | null;
  /** A user check has ended, also when it found nobody. */
  checked: boolean;
  isSyncReady?: boolean;
}

/** Page records by their id, beside the id and the title of the current one. */
export interface PagesState {
  currentPageId?: string;
  /** Only `id` and `title` are safe to read: the full record is the map's entry of that id. */
  currentPage?: { id: string; title?: string } | PageRecord;
  [pageId: string]: unknown;
}

/** What a shown message or modal gets to close itself. */
export interface DismissProps {
  onCompleted(value?: unknown): void;
  [member: string]: unknown;
}

export interface PopoverHandle<T = unknown> extends Promise<T> {
  setProps(props: Record<string, unknown>): void;
  close(value?: T): void;
}

export interface PopoverManagerHandle {
  popoverPortal(
    anchor: Element | null | undefined,
    component: ComponentType<never>,
    props?: Record<string, unknown> | null,
    className?: string,
    options?: Record<string, unknown>,
  ): PopoverHandle;
  modalPortal(
    component: ComponentType<never>,
    props?: Record<string, unknown> | null,
    className?: string,
  ): PopoverHandle;
}

export interface MessageRecord {
  component: ComponentType<never>;
  props?: Record<string, unknown> | null;
  show: boolean;
  parentElt?: Element | null;
  timeout?: number;
  promiseHandler: { complete(value?: unknown): void; error(reason: unknown): void };
}

export interface ModalRecord extends MessageRecord {
  /** A text key, a text, one text per language, or the component that draws the title. */
  title?: Label | ComponentType<never> | null;
  modalClassName?: string;
  popovermgr?: PopoverManagerHandle;
}

export interface UserMessageState {
  currentMessage: MessageRecord | null;
  currentModal: ModalRecord | null;
}

/** What a tracker puts into the page. */
export interface ScriptEntry {
  id?: string;
  src?: string;
  async?: boolean;
  innerContent?: string;
}

export interface Tracker {
  script?: ScriptEntry & { id: string };
  csp?: Record<string, string[]>;
  isEssential?: boolean;
  trackPage?(path: string, location?: unknown): void;
  trackAction?(category: string, action: string, label?: string): void;
}

export interface TrackingState {
  trackingid: string | null;
  trackers: Tracker[];
  nonEssentialRegistered: boolean;
}

/** One piece of start-up work that the splash waits for. */
export interface SplashService {
  hasError?: boolean;
  /** 0 to 100; null does not count in the mean. */
  progress?: number | null;
  message?: string;
  onRetry?(): unknown;
}

export interface AppSplashState {
  show: boolean;
  dismissed?: boolean;
  services: Record<string, SplashService>;
  visualconf?: VisualConfiguration | null;
}

export interface AppState {
  appMetaData: AppMetaDataState;
  i18n: I18nState;
  event: EventState;
  rootwebsite: RootWebsiteState;
  pages: PagesState;
  user: UserState;
  usermessage: UserMessageState;
  tracking: TrackingState;
  appsplash: AppSplashState;
}

export type GetState = () => AppState;
export type AppThunk<R = void> = (dispatch: AppDispatch, getState: GetState) => R;

export interface AppDispatch {
  <A extends AppAction>(action: A): A;
  <R>(thunk: AppThunk<R>): R;
}

export type AppStore = Omit<Store<AppState, AppAction>, 'dispatch'> & { dispatch: AppDispatch };
