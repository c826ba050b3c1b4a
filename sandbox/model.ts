/**
 * The local platform's data: plain records by kind, in the shape that its APIs return.
 * The demo content (`sandbox/demo`) makes a `Platform`; the servers only read and change it.
 */

export interface Entity {
  id: string;
  /** Local wall-clock text without offset; "since" queries compare with it. */
  validFrom?: string;
  [field: string]: unknown;
}

export interface Template extends Entity {
  application: string;
  contentType: string;
  tinyUrl: string;
  state: 'published' | 'draft';
  config: Record<string, unknown>;
}

export interface EntityFields {
  fields: Record<string, unknown>[];
}

/** One event with all the data that its APIs serve. */
export interface EventData {
  detail: Entity & { tinyUrl: string; tenantId: string; customerId: string };
  /**
   * By kind, each possibly absent. Relations are `{id}` stubs, people are named by `personId`: the servers expand
   * them when a request asks for it.
   *
   * Content: "session", "speaker", "exhibitor", "exhibitor/account" (exhibitorId, personId, roles), "eventtheme",
   * "survey", "eventmessage", "sessionmessage", "livesession", "liveanswer", "person".
   *
   * Between people: "sessionperson" (a registration: sessionId, personId, status), "favorite-exhibitors"
   * (exhibitorId, personId, status), "contactrequest" (personId asks targetPersonId), "discussionthread"
   * (participants as stubs), "discussionmessage" (discussionThreadId, personId), "notification" (personId),
   * "meeting" (meetingPersons with personId), "scan" (exhibitorId or null, personId of the scanned, ownerId of
   * the scanner).
   */
  entities: Record<string, Entity[]>;
  /** Page, menu, item and configuration templates, by their application ("event", "companion" …). */
  templates: Template[];
  /** By entity name: "Person", "Session" … */
  fieldTemplates: Record<string, EntityFields>;
}

export interface WebsiteData {
  record: Entity & { customerId: string; authTenantId: string };
  templates: Template[];
  eventIds: string[];
}

/** Someone who can sign in on the login page. */
export interface Account {
  /** Also the token's subject and the id of the person's record in each event. */
  personId: string;
  login: string;
  password: string;
  name: string;
  /** What the login page says of the person: "Attendee", "Exhibitor's staff" … */
  role: string;
}

/** A generated picture or another file, served under its path. */
export interface MediaFile {
  type: string;
  body: string | Buffer;
}

export interface Platform {
  customerId: string;
  tenants: string[];
  events: EventData[];
  websites: WebsiteData[];
  accounts: Account[];
  /** By path below "/media/". */
  media: Map<string, MediaFile>;
}

export interface DemoOptions {
  /** The base of absolute URLs (pictures), without a trailing slash. */
  baseUrl: string;
  /** The day on which the demo event has its first day; today when not given. */
  today?: Date;
  sessions?: number;
  speakers?: number;
  exhibitors?: number;
}
