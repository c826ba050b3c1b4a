import { getLogger } from '#app/helpers/logging.ts';
import type {
  EventRepository,
  LocalDatabase,
  UserRepository,
  WebsiteRepository,
} from '#app/types/database.ts';
import { getDb, saveDatabase } from './databases.ts';
import { getNotifications, unread } from './notificationsDb.ts';

export { getDb, getDefaultAdapter, setDefaultAdapter } from './databases.ts';

/**
 * What the app keeps on the device: one database per event, one per root website, and one per signed-in person
 * within an event.
 */

// The dates come first in each: a save reads one collection after the other while syncs go on, and a date older
// than its records only asks for some of them again.

/** A repository's field, with the stored name of its collection and the unique field of its records. */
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

/** Gives the repository its collections, those of the loaded database where it has them. */
function wire(repository: object, db: LocalDatabase, table: CollectionTable): void {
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

// The collections come with `wire`: until `ready` settles, a repository has none, as its readers know.

/** The repository object alone: nothing is loaded. */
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

/** The repository object alone: nothing is loaded. */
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

function wireEvent(repository: EventRepository): EventRepository {
  wire(repository, repository.db, eventCollections);
  repository.hasData = repository.templates.count() > 0;
  repository.hasFullData = repository.fieldtemplates.count() > 0;
  return repository;
}

function wireWebsite(repository: WebsiteRepository): WebsiteRepository {
  wire(repository, repository.db, websiteCollections);
  repository.hasData = repository.templates.count() > 0;
  repository.hasFullData = repository.hasData;
  return repository;
}

async function wireUser(repository: UserRepository): Promise<UserRepository> {
  wire(repository, repository.db, userCollections);
  repository.hasData = repository.userDetail.count() > 0;
  const notifications = await getNotifications(repository.eventId, repository.userId);
  repository.unreadNotifications = unread(notifications);
  return repository;
}

/** Sets `ready`: at once for a fresh repository, which starts empty whatever is stored. */
function open<R extends EventRepository | WebsiteRepository | UserRepository>(
  repository: R,
  wireUp: (repository: R) => R | Promise<R>,
  fresh = false,
): R {
  const ready = fresh
    ? Promise.resolve(wireUp(repository))
    : load(repository.db).then(() => wireUp(repository));
  return Object.assign(repository, { ready });
}

export function getEventRepository(eventId: string, fresh = false): EventRepository {
  return open(newEventData(eventId), wireEvent, fresh);
}

export function getWebsiteRepository(
  customerId: string,
  websiteId: string,
  fresh = false,
): WebsiteRepository {
  return open(newWebsiteData(customerId, websiteId), wireWebsite, fresh);
}

export function getUserRepository(eventId: string, userId: string): UserRepository {
  return open(newUserData(eventId, userId), wireUser);
}

/** An event's repository with the data of the given text in place of the stored one. */
export function fromJSON(eventId: string, text: string): EventRepository {
  const repository = newEventData(eventId);
  repository.db.loadJSON(text);
  return open(repository, wireEvent, true);
}

export function fromWebsiteJSON(customerId: string, websiteId: string, text: string): WebsiteRepository {
  const repository = newWebsiteData(customerId, websiteId);
  repository.db.loadJSON(text);
  return open(repository, wireWebsite, true);
}
