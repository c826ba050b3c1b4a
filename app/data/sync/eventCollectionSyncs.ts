/*
 * Builds the functions that bring an event's collections up to date, each handing the engine in
 * `syncEngine.ts` its requests and its target. Templates, field templates and surveys come as
 * whole lists through `syncEntity`, whereas the other collections are described to `pagedSync`,
 * which gives `syncRecursiveEntity` the means to count them, page through them and ask what was
 * removed. A `since` date limits a request to what changed; without one, everything is fetched.
 * Field templates depend on the date kept for `templates`, so those have to be stored first.
 */
import { contentTemplateApi } from '#app/data/endpoints/contentTemplateApi.ts';
import {
  eventthemesDataSource,
  exhibitorAccountsDataSource,
  exhibitorsDataSource,
  speakersDataSource,
  surveysDataSource,
} from '#app/data/endpoints/eventDataSources.ts';
import { eventFrontApi } from '#app/data/endpoints/eventFrontApi.ts';
import { sessionApi } from '#app/data/endpoints/sessionApi.ts';
import type { FrontDataSource } from '#app/data/requests/frontDataSource.ts';
import type { ContextLogger } from '#app/helpers/logging.ts';
import type { Collection, EventRepository } from '#app/types/database.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { EventConfiguration, RecordStub } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';
import type { ContentTemplate } from '#app/types/templates.ts';
import {
  changedAfter,
  type EventCollectionSync,
  type OnSyncProgress,
  syncEntity,
  syncRecursiveEntity,
  withoutTimezone,
} from './syncEngine.ts';
import { ownTurn, type SyncTurn } from './syncTurns.ts';

/** The syncs of an event's collections. */

/**
 * Both template lists share one sync date: if either request fails, both are fetched again from that date.
 */
export function syncContentTemplates(
  requestManagers: RequestManagers,
  logger: ContextLogger,
  repository: EventRepository,
  report?: OnSyncProgress,
  turn: SyncTurn = ownTurn,
): Promise<boolean> {
  // Each name also ends a progress key, and `templates-event` and `templates-companion` must match
  // the weights in `eventSync.ts`: a key without a weight there adds nothing to the overall
  // progress.
  const applications = ['event', 'companion'];
  const fetch = async (since?: Date): Promise<ContentTemplate[]> => {
    const lists = applications.map((application) =>
      turn.send(() =>
        contentTemplateApi.listTemplates(requestManagers, application, 'published', withoutTimezone(since)),
      ),
    );
    return (await Promise.all(lists)).flatMap((templates) => templates ?? []);
  };
  const onProgress = () => {
    for (const name of applications) report?.({ collectionname: `templates-${name}`, progressPercent: 100 });
  };
  return syncEntity(logger, repository, false, fetch, 'templates', { onProgress, turn });
}

export function syncFieldTemplates(
  requestManagers: RequestManagers,
  logger: ContextLogger,
  entityNames: string[],
  repository: EventRepository,
  force: boolean,
  onProgress?: OnSyncProgress,
  turn: SyncTurn = ownTurn,
): Promise<boolean> {
  const fetch = (since?: Date) =>
    turn.send(() => eventFrontApi.fieldtemplates(requestManagers, entityNames, withoutTimezone(since)));
  // Field templates carry no date, so the page templates, which are stored before them, tell the server's time.
  const undatedSince = () => repository.lastsyncs.findOne({ key: 'templates' })?.date;
  // `undatedSince` is a function because this sync may start while the templates are still in
  // flight. Reading the date here at once could give the previous run's, or none in a first run.
  return syncEntity(logger, repository, force, fetch, 'fieldtemplates', { onProgress, undatedSince, turn });
}

export const syncFieldTemplate: EventCollectionSync = (
  requestManagers,
  logger,
  configuration,
  repository,
  force,
  onProgress,
  turn,
) => {
  // With only `hasSessions` set, the names are `['Person', 'Session']`; without a configuration,
  // `Person` alone is left.
  const entityNames = Object.entries({
    Person: true,
    EventTheme: configuration?.content?.hasEventThemes,
    Session: configuration?.content?.hasSessions,
    Exhibitor: configuration?.exhibitors?.hasExhibitors,
    ExhibitorScan: configuration?.exhibitors?.allowExhibitorScan,
  }).flatMap(([name, isUsed]) => (isUsed ? name : []));
  return syncFieldTemplates(requestManagers, logger, entityNames, repository, force, onProgress, turn);
};

/**
 * The collection and the source are functions because the syncs are built when the module loads,
 * before a repository or request managers are at hand.
 */
interface PagedCollection<T> {
  collection(repository: EventRepository): Collection<T>;
  source(requestManagers: RequestManagers): FrontDataSource<T>;
  isUsed(configuration: EventConfiguration): boolean | undefined;
  expands?: string[];
  /** Relations reduced to ids, because the full records are stored in their own collections. */
  relations?: (keyof T & string)[];
}

/**
 * The engine and the page queries must use the same number: 250 records then take the pages 0, 1
 * and 2, the last with 50.
 */
const pageSize = 100;

/**
 * Changes the record in place: `[{ id: 'a', name: 'B' }]` becomes `[{ id: 'a' }]`. A missing
 * relation becomes null, while an empty list stays empty.
 */
function keepIds<T>(record: T, relations: (keyof T & string)[] = []): void {
  for (const relation of relations) {
    const related = record[relation] as RecordStub[] | null | undefined;
    Object.assign(record as object, { [relation]: related?.map(({ id }) => ({ id })) ?? null });
  }
}

function pagedSync<T extends RecordStub>(
  name: string,
  { collection, source, isUsed, expands, relations }: PagedCollection<T>,
): EventCollectionSync {
  return async (requestManagers, logger, configuration, repository, force, onProgress, turn) => {
    // Reporting 100 percent lets the overall progress reach its end without this collection. The
    // result `undefined` is not counted as a change, and records stored earlier stay as they are.
    if (!configuration || !isUsed(configuration)) {
      onProgress?.({ collectionname: name, progressPercent: 100 });
      return undefined;
    }
    const dataSource = source(requestManagers);
    const sinceFilter = (since?: Date) => (since ? { expression: changedAfter(since) } : {});
    const pages = {
      pageSize,
      count: async (since?: Date) => {
        // Size 0 asks for the total without any records. The filter has to be the same as in
        // `fetchPage`, or the total would not fit the pages.
        const page = { index: 0, size: 0, returnTotalCount: true } as const;
        const query = { page, ...sinceFilter(since) };
        return (await dataSource.query(query)).totalCount;
      },
      fetchPage: (index: number, since?: Date) => {
        const page = { index, size: pageSize, returnTotalCount: false };
        return dataSource.query({ page, ...sinceFilter(since) }, expands);
      },
      fetchRemoved: (since: Date) => dataSource.removed(withoutTimezone(since)),
    };
    const onItem = (record: T) => keepIds(record, relations);
    return syncRecursiveEntity(logger, repository, force, name, collection(repository), pages, {
      onItem,
      onProgress,
      turn,
    });
  };
}

export const syncEventThemes = pagedSync('eventthemes', {
  collection: ({ eventthemes }) => eventthemes,
  source: eventthemesDataSource,
  isUsed: ({ content }) => content?.hasEventThemes,
  relations: ['sessions', 'exhibitors'],
});

export const syncSpeakers = pagedSync('speakers', {
  collection: ({ speakers }) => speakers,
  source: speakersDataSource,
  isUsed: ({ content }) => content?.hasSpeakers,
  expands: ['sessions'],
  relations: ['sessions'],
});

/**
 * Time slots and their rooms are expanded but not listed as relations, so they are stored in full
 * inside the session.
 */
export const syncSessions = pagedSync('sessions', {
  collection: ({ sessions }) => sessions,
  source: sessionApi.sessionsDataSource,
  isUsed: ({ content }) => content?.hasSessions,
  expands: ['exhibitors', 'speakers', 'eventThemes', 'timeslots', 'timeslots.room'],
  relations: ['eventThemes', 'speakers', 'exhibitors'],
});

export const syncExhibitor = pagedSync('exhibitors', {
  collection: ({ exhibitors }) => exhibitors,
  source: exhibitorsDataSource,
  isUsed: ({ exhibitors }) => exhibitors?.hasExhibitors,
  expands: ['eventThemes'],
  relations: ['eventThemes', 'sessions'],
});

/**
 * Without `relations`, `keepIds` leaves the record alone, and the expanded person is stored whole
 * with the account.
 */
export const syncExhibitorAccounts = pagedSync('exhibitoraccounts', {
  collection: ({ exhibitoraccounts }) => exhibitoraccounts,
  source: exhibitorAccountsDataSource,
  isUsed: ({ exhibitors }) => exhibitors?.hasExhibitors && exhibitors.useExhibitorCockpit,
  expands: ['person'],
});

/** The surveys that can be answered offline. */
export const syncSurvey: EventCollectionSync = (
  requestManagers,
  logger,
  _configuration,
  repository,
  force,
  onProgress,
  turn = ownTurn,
) => {
  const offline: FilterExpression = { name: 'allowOffline', op: 'eq', val: true };
  // A single query for up to 1000 surveys, with no count before it; a `since` date narrows it to
  // the offline surveys that changed.
  const fetch = (since?: Date): Promise<SurveyDefinition[]> =>
    turn.send(() =>
      surveysDataSource(requestManagers).query({
        page: { index: 0, size: 1000, returnTotalCount: false },
        expression: since ? { and: [changedAfter(since), offline] } : offline,
      }),
    );
  return syncEntity(logger, repository, force, fetch, 'surveys', { onProgress, turn });
};
