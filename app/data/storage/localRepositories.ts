import { getLogger } from '#app/helpers/logging.ts';
import type {
  Collection,
  EventRepository,
  LocalDatabase,
  UserRepository,
  WebsiteRepository,
} from '#app/types/database.ts';
import { dataFormat } from './databaseFormat.ts';
import { getDb, saveDatabase } from './databases.ts';
import { getNotifications, unread } from './notificationsDb.ts';

/** @public Other builds import it from here. */
export { getDb, getDefaultAdapter, setDefaultAdapter } from './databases.ts';

/** The local databases: one per event, one per root website, and one per signed-in user in each event. */

// `lastsyncs` must come first in each table. A save serializes the collections in order while syncs continue,
// and a sync date older than the records is harmless: some of them are fetched again.

/** Maps each repository field to its collection's stored name and unique field. */
type CollectionTable = Record<string, readonly [name: string, uniqueField?: string]>;

const eventCollections = {
  lastsyncs: ['lastsyncs', 'key'],
  eventDetail: ['eventdetail', 'id'],
  templates: ['templates', 'id'],
  fieldtemplates: ['fieldtemplates', 'entityName'],
  entityformstemplates: ['entityformstemplates', 'entityName'],
  sessions: ['sessions', 'id'],
  speakers: ['speakers', 'id'],
  exhibitors: ['exhibitors', 'id'],
  exhibitoraccounts: ['exhibitoraccounts', 'id'],
  eventthemes: ['eventthemes', 'id'],
  surveys: ['surveys', 'id'],
  eventmessage: ['eventmessage', 'id'],
} satisfies CollectionTable;

const userCollections = {
  lastsyncs: ['lastsyncs', 'key'],
  userDetail: ['userdetail', 'id'],
  registeredSessions: ['registeredsessions'],
  favoriteExhibitors: ['favoriteexhibitors', 'exhibitorId'],
  favoriteEventMessages: ['favoriteeventmessages'],
  favoriteSessionMessages: ['favoritesessionmessages'],
  discussionThreads: ['discussionthreads', 'id'],
  receivedContactRequests: ['receivedcontactrequests', 'personId'],
  sendedContactRequests: ['sendedcontactrequests', 'targetPersonId'],
  meetings: ['meetings', 'id'],
  contactRecommandations: ['contactrecommandations', 'id'],
  userleads: ['leads', 'id'],
  meetingfeedbacks: ['meetingfeedbacks', 'id'],
} satisfies CollectionTable;

const websiteCollections = {
  lastsyncs: ['lastsyncs', 'key'],
  websiteDetail: ['websitedetail', 'id'],
  templates: ['templates', 'id'],
} satisfies CollectionTable;

/** Adds the collections to the repository, reusing those already loaded in the database. */
function attachCollections(repository: object, db: LocalDatabase, table: CollectionTable): void {
  for (const [field, [name, uniqueField]] of Object.entries(table)) {
    Object.assign(repository, { [field]: db.addCollection(name, uniqueField as never) });
  }
}

/** A database that can't be read opens empty: the sync fills it. */
async function load(db: LocalDatabase): Promise<void> {
  try {
    await db.load();
  } catch (error) {
    getLogger('Data').warn(`cannot load database ${db.name}, it opens empty`, error);
  }
}

// A repository has no collections until `ready` resolves, so callers must wait for it.

/** Creates the repository without loading its data. */
export function newEventData(eventId: string): EventRepository {
  const db = getDb(eventId);
  const logger = getLogger('Data').context({ VMEvent: eventId });
  return {
    db,
    eventId,
    hasData: false,
    hasFullData: false,
    syncInProgess: false,
    save: () => saveDatabase(db, logger, 'error saving event data', [50, 20]),
  } as EventRepository;
}

/** Creates the repository without loading its data. */
export function newWebsiteData(customerId: string, websiteId: string): WebsiteRepository {
  const db = getDb(websiteId);
  const logger = getLogger('Data').context({ VMCustomer: customerId, VMWebsite: websiteId });
  return {
    db,
    customerId,
    websiteId,
    hasData: false,
    hasFullData: false,
    syncInProgess: false,
    save: () => saveDatabase(db, logger, 'error saving website data', [50]),
  } as WebsiteRepository;
}

function newUserData(eventId: string, userId: string): UserRepository {
  const db = getDb(`${eventId}-${userId}`);
  const logger = getLogger('Data').context({ VMEvent: eventId });
  return {
    db,
    eventId,
    userId,
    unreadNotifications: 0,
    updates: {},
    hasData: false,
    syncInProgess: false,
    save: () => saveDatabase(db, logger, 'error saving person data'),
  } as UserRepository;
}

/** Format 1 has templates as they came. They are shown until the next sync replaces them. */
async function tidyFormat1<R extends EventRepository | WebsiteRepository>(
  repository: R,
  collections: Collection<unknown>[],
): Promise<R> {
  if (!repository.hasData || repository.lastsyncs.findOne({ key: 'coresync' })?.format === dataFormat)
    return repository;
  try {
    const { tidyTemplate } = await import('#app/helpers/records/tidyTemplate.ts');
    for (const { data } of collections) data.forEach(tidyTemplate);
  } catch (error) {
    // Without a network just after an update, the event opens all the same.
    getLogger('Data').warn('stored templates are shown as they came', error);
  }
  return repository;
}

function initEvent(repository: EventRepository): Promise<EventRepository> {
  attachCollections(repository, repository.db, eventCollections);
  repository.hasData = repository.templates.count() > 0;
  repository.hasFullData = repository.fieldtemplates.count() > 0;
  const { eventDetail, templates, fieldtemplates, surveys } = repository;
  return tidyFormat1(repository, [eventDetail, templates, fieldtemplates, surveys]);
}

function initWebsite(repository: WebsiteRepository): Promise<WebsiteRepository> {
  attachCollections(repository, repository.db, websiteCollections);
  repository.hasData = repository.templates.count() > 0;
  repository.hasFullData = repository.hasData;
  return tidyFormat1(repository, [repository.websiteDetail, repository.templates]);
}

async function initUser(repository: UserRepository): Promise<UserRepository> {
  attachCollections(repository, repository.db, userCollections);
  repository.hasData = repository.userDetail.count() > 0;
  const notifications = await getNotifications(repository.eventId, repository.userId);
  repository.unreadNotifications = unread(notifications);
  return repository;
}

/** Sets `ready`. A fresh repository skips loading and ignores the stored data. */
function open<R extends EventRepository | WebsiteRepository | UserRepository>(
  repository: R,
  init: (repository: R) => Promise<R>,
  fresh = false,
): R {
  const ready = fresh ? init(repository) : load(repository.db).then(() => init(repository));
  return Object.assign(repository, { ready });
}

export function getEventRepository(eventId: string, fresh = false): EventRepository {
  return open(newEventData(eventId), initEvent, fresh);
}

export function getWebsiteRepository(
  customerId: string,
  websiteId: string,
  fresh = false,
): WebsiteRepository {
  return open(newWebsiteData(customerId, websiteId), initWebsite, fresh);
}

export function getUserRepository(eventId: string, userId: string): UserRepository {
  return open(newUserData(eventId, userId), initUser);
}

/** Creates an event repository from JSON instead of the stored data. */
export function fromJSON(eventId: string, text: string): EventRepository {
  const repository = newEventData(eventId);
  repository.db.loadJSON(text);
  return open(repository, initEvent, true);
}

export function fromWebsiteJSON(customerId: string, websiteId: string, text: string): WebsiteRepository {
  const repository = newWebsiteData(customerId, websiteId);
  repository.db.loadJSON(text);
  return open(repository, initWebsite, true);
}
