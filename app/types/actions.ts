/*
 * Maps each action's type string to the type of its payload and derives the union of valid action
 * objects from that map. The map is the single source: a key added to it extends both the list of
 * type names and the union, and a changed payload type shows up as a compile error wherever an
 * action no longer fits. All of it is erased at compile time, so nothing here checks a payload at
 * run time.
 */
import type { VisualConfiguration } from './config.ts';
import type { EventRepository, UserRepository, WebsiteRepository } from './database.ts';
import type { BlocState, PageRecord } from './pages.ts';
import type { EventDetail, UserDetail, WebsiteDetail } from './records.ts';
import type { RequestManagers, TenantRequestManager } from './requests.ts';
import type { LogContext, MessageRecord, ModalRecord, SplashService, TrackingState } from './state.ts';
import type { ContentTemplate } from './templates.ts';
import type { TextResources } from './texts.ts';

/**
 * Every store action with its payload. A lower layer can dispatch these as plain objects, without importing the
 * service that owns the slice.
 */
export interface ActionPayloads {
  MODULE: string;
  METADATA_ORIGIN: string;
  METADATA_USERSYNC: boolean;
  METADATA_EVENTSYNC: boolean;
  METADATA_ROOTWEBSITESYNC: boolean;
  METADATA_NOTIFCENTER: boolean;
  METADATA_MENU: boolean;
  METADATA_PREVIEW: Record<string, unknown>;
  METADATA_LOGCONTEXT: LogContext | undefined;

  I18N_INIT: { defaultlng: string | null; supported: string[] | null };
  I18N_SET: { code: string; dateDisplayLanguage: string; translations: TextResources | null };
  I18N_REFRESH: undefined;

  EVENT_SETID: { eventid: string; tenantid?: string | null; customerid?: string | null };
  EVENT_SETTEMPLATES: { application: string; templates: ContentTemplate[] };
  EVENT_REFRESH: { eventid: string } | undefined;
  /**
   * `event` and `data` must be written out even when they are null; only the other two may be left
   * out.
   */
  EVENT_SET: {
    event: EventDetail | null;
    data: EventRepository | null;
    requestManagers?: RequestManagers | null;
    eventReady?: boolean;
  };
  EVENT_ISREADY: undefined;
  EVENT_SETDATA: EventRepository;
  EVENT_DATACHANGED: { eventData?: EventRepository };
  EVENT_SETDETAIL: EventDetail;
  EVENT_ADDORUPDATETEMPLATE: ContentTemplate;
  /**
   * `unknown` admits undefined, so this action compiles with any payload or with none.
   */
  EVENT_ALLOWTRACKING: unknown;

  ROOTWEBSITE_REFRESH: undefined;
  ROOTWEBSITE_HASCURRENTEVENT: boolean;
  ROOTWEBSITE_SET: {
    requestManager?: TenantRequestManager | null;
    website: WebsiteDetail | null;
    data?: WebsiteRepository | null;
    isPreview?: boolean;
  };
  ROOTWEBSITE_SETDATA: WebsiteRepository;
  ROOTWEBSITE_DATACHANGED: undefined;
  ROOTWEBSITE_BOOTSTRAPPREVIEW: { websiteid: string; customerid: string; tenantid: string };

  PAGE_INITCURRENT: PageRecord;
  PAGE_SETCURRENTTITLE: { id: string; title: string };
  /**
   * The `id` stays required although every other page field is optional, so a partial change still
   * names its page.
   */
  PAGE_SETCURRENTDATA: Partial<PageRecord> & { id: string };
  /**
   * `pagelock` tells apart two openings of a page that share one id, which `pageid` alone cannot.
   */
  PAGE_SETBLOCDATA: { pageid: string; blocid: string; pagelock: number; data: BlocState };

  USER_CHECKED: undefined;
  USER_SETCURRENT: { detail: UserDetail; data: UserRepository };
  USER_CLEARCURRENT: undefined;
  USER_DATACHANGED: undefined;
  USER_SYNCREADY: undefined;

  USERMESSAGE_SHOW: MessageRecord;
  USERMESSAGE_HIDE: undefined;
  USERMODAL_SHOW: ModalRecord;
  USERMODAL_HIDE: undefined;

  APP_SPLASH_REGISTERSERVICE: {
    serviceName: string;
    service?: SplashService | null;
    visualconf?: VisualConfiguration | null;
  };
  APP_SPLASH_UNREGISTERSERVICE: { serviceName: string };
  APP_SPLASH_PROGRESS: { serviceName: string; service: SplashService };
  APP_SPLASH_CHECKDISMISSED: undefined;
  APP_SPLASH_SETVISUALCONF: { visualconf: VisualConfiguration | null };

  TRACKING_INIT: TrackingState;
  /** Without a payload it only makes the slice's subscribers re-render. */
  TRACKING_UPDATE: Pick<TrackingState, 'trackers' | 'nonEssentialRegistered'> | undefined;
}

export type ActionType = keyof ActionPayloads;

/**
 * Builds one object type per key, then indexes the result by all keys to get a union, so testing
 * `type` narrows `payload`. The payload may be omitted just where its type admits undefined:
 * MODULE gives { type: 'MODULE'; payload: string }, while EVENT_REFRESH accepts a bare { type:
 * 'EVENT_REFRESH' }.
 */
export type AppAction = {
  [T in ActionType]: undefined extends ActionPayloads[T]
    ? { type: T; payload?: ActionPayloads[T] }
    : { type: T; payload: ActionPayloads[T] };
}[ActionType];
