import type {
  ContactRecommandation,
  ContactRequest,
  DiscussionMessage,
  DiscussionThread,
  EventDetail,
  EventMessage,
  EventTheme,
  Exhibitor,
  ExhibitorAccount,
  ExhibitorScan,
  FavoriteEntity,
  FavoriteExhibitor,
  FieldTemplateRecord,
  LastSyncEntry,
  Meeting,
  MeetingFeedbackRecord,
  Notification,
  RegisteredSession,
  Session,
  Speaker,
  StoredSurveyAnswer,
  UserDetail,
  WebsiteDetail,
} from './records.ts';
import type { SurveyDefinition } from './surveys.ts';
import type { ContentTemplate } from './templates.ts';

/** A named list of plain records, with at most one unique field. */
export interface Collection<T> {
  readonly name: string;
  /** The records in insertion order. Change them only through the methods below. */
  readonly data: readonly T[];
  count(): number;
  /** The first record that matches the fields; an index lookup when they include the unique field. */
  findOne(fields: Partial<T>): T | undefined;
  /** Refuses a record whose unique key is taken. */
  insert(record: T): T;
  /** To be called after a stored record was changed in place. */
  update(record: T): T;
  /** Copies the fields over the stored record of the same unique key, or inserts the record. */
  upsert(record: T): T;
  /** Like `upsert`; returns whether anything changed. */
  merge(record: T): boolean;
  /** Replaces the stored record with the same unique key, or inserts the record. */
  replace(record: T): T;
  remove(record: T): void;
  removeWhere(test: (record: T) => boolean): void;
  clear(): void;
}

export interface LocalDatabase {
  readonly name: string;
  load(): Promise<void>;
  save(): Promise<void>;
  /** The stored collection of that name, or a new one. */
  addCollection<T>(name: string, uniqueField?: keyof T & string): Collection<T>;
  loadJSON(text: string): void;
}

/** Consecutive records of one collection. */
export interface DatabasePiece {
  name: string;
  uniqueField?: string;
  /** A JSON array. */
  records: string;
}

/** Where whole databases are kept as text. A missing database reads as the empty text. */
export interface DatabaseAdapter {
  loadDatabase(dbName: string): Promise<string | DatabasePiece[]>;
  saveDatabase(dbName: string, text: string): Promise<void>;
  /** Replaces `saveDatabase` in an adapter that can store a large database without joining it into one text. */
  savePieces?(dbName: string, pieces: DatabasePiece[]): Promise<void>;
  deleteDatabase(dbName: string): Promise<void>;
}

interface Repository {
  db: LocalDatabase;
  hasData: boolean;
  syncInProgess: boolean;
  /** Resolves with the repository once it is loaded and its collections exist. */
  ready: Promise<unknown>;
  save(): Promise<void>;
  lastsyncs: Collection<LastSyncEntry>;
}

export interface EventRepository extends Repository {
  eventId: string;
  hasFullData: boolean;
  ready: Promise<EventRepository>;
  eventDetail: Collection<EventDetail>;
  templates: Collection<ContentTemplate>;
  fieldtemplates: Collection<FieldTemplateRecord>;
  entityformstemplates: Collection<FieldTemplateRecord>;
  sessions: Collection<Session>;
  speakers: Collection<Speaker>;
  exhibitors: Collection<Exhibitor>;
  exhibitoraccounts: Collection<ExhibitorAccount>;
  eventthemes: Collection<EventTheme>;
  surveys: Collection<SurveyDefinition>;
  eventmessage: Collection<EventMessage>;
}

export interface UserRepository extends Repository {
  eventId: string;
  userId: string;
  /** Whether a user sync is due: one was refused or has failed, or there are changes. The next light sync starts it. */
  isOutdated?: boolean;
  ready: Promise<UserRepository>;
  unreadNotifications: number;
  /** Change markers that views watch: "userleads" changes whenever a lead does. */
  updates: Record<string, string | undefined>;
  userDetail: Collection<UserDetail>;
  registeredSessions: Collection<RegisteredSession>;
  favoriteExhibitors: Collection<FavoriteExhibitor>;
  favoriteEventMessages: Collection<FavoriteEntity>;
  favoriteSessionMessages: Collection<FavoriteEntity>;
  discussionThreads: Collection<DiscussionThread>;
  receivedContactRequests: Collection<ContactRequest>;
  sendedContactRequests: Collection<ContactRequest>;
  meetings: Collection<Meeting>;
  contactRecommandations: Collection<ContactRecommandation>;
  userleads: Collection<ExhibitorScan>;
  meetingfeedbacks: Collection<MeetingFeedbackRecord>;
}

export interface WebsiteRepository extends Repository {
  customerId: string;
  websiteId: string;
  hasFullData: boolean;
  ready: Promise<WebsiteRepository>;
  websiteDetail: Collection<WebsiteDetail>;
  templates: Collection<ContentTemplate>;
}

export interface NotificationsDb {
  db: LocalDatabase;
  notifications: Collection<Notification>;
  save(): Promise<void>;
}

export interface DiscussionMessagesDb {
  db: LocalDatabase;
  messages: Collection<DiscussionMessage>;
  save(): Promise<void>;
}

export interface SurveyAnswersDb {
  db: LocalDatabase;
  surveyanswers: Collection<StoredSurveyAnswer>;
  save(): Promise<void>;
}

export interface SyncProgress {
  /** Absent for the progress of the whole sync. */
  collectionname?: string;
  message?: string;
  /** 0 to 100. */
  progressPercent: number;
  /** The database that an event's sync is filling. */
  eventData?: EventRepository;
}

export interface SyncResult {
  hasChanges: boolean;
  /** The repository that was synced: a new one after a forced sync. */
  eventData: EventRepository;
}
