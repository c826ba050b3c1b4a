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
  /** Known before the event is set, from the start-up configuration or the tiny URL. */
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
  /** Changes with every change of the user's data: views read the database again when it does. */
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
export interface DismissProps<Result = unknown> {
  onCompleted(value?: Result): void;
}

/** What a component passes to `onCompleted`; undefined when the user dismisses it. */
export type ResultOf<Props> = Props extends { onCompleted?(value: infer Result): void }
  ? Result | undefined
  : unknown;

/** The props that the caller passes: the popover supplies the others. */
export type CallerProps<Props> = Omit<Props, 'onCompleted' | 'popover'>;

/** An argument list with `props` in it, which is optional only when the component requires none. */
export type PropsArguments<Props, After extends unknown[], Before extends unknown[] = []> =
  Partial<Props> extends Props
    ? [...Partial<Before>, props?: Props | null, ...After]
    : [...Before, props: Props, ...After];

export interface PopoverHandle<Result = unknown, Props = never> extends Promise<Result> {
  /** Replaces all of the caller's props. */
  setProps(props: Props): void;
  close(value?: Result): void;
}

export interface PopoverManagerHandle {
  popoverPortal<Props>(
    anchor: Element | null | undefined,
    component: ComponentType<Props>,
    ...rest: PropsArguments<
      CallerProps<NoInfer<Props>>,
      [className?: string, options?: Record<string, unknown>]
    >
  ): PopoverHandle<ResultOf<Props>, CallerProps<Props>>;
  modalPortal<Props>(
    component: ComponentType<Props>,
    ...rest: PropsArguments<CallerProps<NoInfer<Props>>, [className?: string]>
  ): PopoverHandle<ResultOf<Props>, CallerProps<Props>>;
}

export interface MessageRecord {
  component: ComponentType<never>;
  props?: { popovertheme?: string; modaltheme?: string } | null;
  show: boolean;
  parentElt?: Element | null;
  timeout?: number;
  promiseHandler: { complete(value?: unknown): void; error(reason: unknown): void };
}

export interface ModalRecord extends MessageRecord {
  /** A text key, a text, one text per language, or the component that renders the title. */
  title?: Label | ComponentType<never> | null;
  modalClassName?: string;
  popovermgr?: PopoverManagerHandle;
}

export interface UserMessageState {
  currentMessage: MessageRecord | null;
  currentModal: ModalRecord | null;
}

/** A script that a tracker injects into the page. */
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
