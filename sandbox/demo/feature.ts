/** The contract between the demo and the files in `features/`. */
import type { Entity } from '../model.ts';
import type { Branding } from './branding.ts';
import type { Calendar } from './calendar.ts';
import type { Exhibitor } from './exhibitors.ts';
import type { Media, Picture } from './media.ts';
import type { Person } from './people.ts';
import type { EventTheme, Session } from './programme.ts';
import type { Bloc, Config, Node } from './templates/parts.ts';
import type { Bag } from './text.ts';

/** What a feature may build its content from. */
export interface DemoEvent {
  tinyUrl: string;
  title: Bag;
  slogan: Bag;
  place: Bag;
  calendar: Calendar;
  firstDay: number;
  days: number;
  hero: Picture;
  branding: Branding;
  /** Registers the pictures and other files that a feature needs. */
  media: Media;
  sessions: Session[];
  speakers: Person[];
  exhibitors: Exhibitor[];
  themes: EventTheme[];
  /** Generated attendees, without those who can sign in. */
  attendees: Person[];
}

/** Items with a position. The items of all features are sorted by it; count in tens to leave room between them. */
export type Ordered<T> = [position: number, ...items: T[]][];

/** The main menu starts with the entries of "mainmenu", followed by these titled sections. */
export type MenuSection = 'personal' | 'practical' | 'takingPart';

export type MenuName = 'mainmenu' | MenuSection | 'mainheader' | 'mainfooter' | 'pagefooter';

export interface WorkspaceTemplate {
  contentType: 'page' | 'contentpage' | 'config';
  tinyUrl: string;
  config: Config;
  menuEntry?: [position: number, entry: Config];
}

/** The kinds of records that the sandbox serves (`EventData.entities`). A feature's new kind takes a line here. */
export type RecordKind =
  | 'badgequota'
  | 'contactrequest'
  | 'discountcode'
  | 'discussionmessage'
  | 'discussionthread'
  | 'document'
  | 'draftsession'
  | 'entityformtemplate'
  | 'eventmessage'
  | 'eventtheme'
  | 'exhibitor'
  | 'exhibitor/account'
  | 'exhibitortask'
  | 'favorite-exhibitors'
  | 'liveanswer'
  | 'livesession'
  | 'meeting'
  | 'meetingfeedback'
  | 'notification'
  | 'partnerdiscountcode'
  | 'partnerdocument'
  | 'partnerinvitation'
  | 'partnerinvitationquota'
  | 'partnertask'
  | 'partnertimeslots'
  | 'person'
  | 'personkind'
  | 'product'
  | 'scan'
  | 'session'
  | 'sessionmessage'
  | 'sessionperson'
  | 'sessionreport'
  | 'speaker'
  | 'speakerdocument'
  | 'speakertask'
  | 'speakertaskanswer'
  | 'survey';

/** What has a field template. Some have one more for a single record: "MeetingFeedback-<id>". */
type EntityName =
  | 'EventMessage'
  | 'EventTheme'
  | 'Exhibitor'
  | 'ExhibitorInvitation'
  | 'ExhibitorScan'
  | 'MeetingFeedback'
  | 'Order'
  | 'Person'
  | 'Session';

/** What one feature adds to one event. Templates are keyed by tiny URL, which must be unique. */
export interface DemoContent {
  pages?: Record<string, Config>;
  contentPages?: Record<string, Config>;
  registrationPages?: Record<string, Config>;
  itemTemplates?: Record<string, Config>;
  configTemplates?: Record<string, Config>;
  /** The exhibitors' workspace. `workspacePage` fills this for a page with its menu entry. */
  workspace?: WorkspaceTemplate[];
  /** Blocs appended to a page or a menu of any feature, by its tiny URL: "home", "mainmenu", "partnerhome" … */
  blocs?: Record<string, Ordered<Bloc>>;
  /** Nodes appended to the body of the "entitydetail" content of a detail page, by the page's tiny URL. */
  detailNodes?: Record<string, Ordered<Node>>;
  menuEntries?: Partial<Record<MenuName, Ordered<Config>>>;
  /** Deep-merged into the event's `configuration`. */
  configuration?: Config;
  /** Deep-merged into the event's `thirdParties`. */
  thirdParties?: Config;
  /** Fields appended to the field template of an entity. */
  fields?: Partial<Record<EntityName | `${EntityName}-${string}`, Config[]>>;
  /** Records by kind. One with the id of an existing record is merged into that record. */
  entities?: Partial<Record<RecordKind, Entity[]>>;
}

/** What a file in `features/` exports as `feature`. The demo finds these files by itself. */
export interface DemoFeature {
  both?(event: DemoEvent): DemoContent;
  /** For the public three-day fair only. */
  main?(event: DemoEvent): DemoContent;
  /** For the small private event only, which shows the older generation of list blocs. */
  second?(event: DemoEvent): DemoContent;
}
