import { eventApi } from '#app/data/endpoints/eventApi.ts';
import { setTimeZone } from '#app/data/requests/requestManagers.ts';
import { getEventRepository } from '#app/data/storage/localRepositories.ts';
import type { ContextLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { EventRepository, SyncResult } from '#app/types/database.ts';
import type { EventConfiguration, EventDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, AppState, GetState } from '#app/types/state.ts';
import { markSyncComplete, saveIfPossible } from './completeSync.ts';
import {
  syncContentTemplates,
  syncEventThemes,
  syncExhibitor,
  syncExhibitorAccounts,
  syncFieldTemplate,
  syncSessions,
  syncSpeakers,
  syncSurvey,
} from './eventCollectionSyncs.ts';
import { eventSyncTimes, isThrottled } from './lastSyncs.ts';
import { type OnSyncProgress, syncLogger } from './syncEngine.ts';
import { SyncTurns } from './syncTurns.ts';

export * from './eventCollectionSyncs.ts';
export { syncSingleEntity } from './syncEngine.ts';
export { syncEventMessages } from './syncEventMessages.ts';

/** Syncs all of an event's content into its database. */

/** The weight of each step in the overall progress. */
const weights: Record<string, number> = {
  eventdetail: 0.2,
  'templates-event': 0.5,
  'templates-companion': 0.5,
  fieldtemplates: 0.5,
  sessions: 1,
  exhibitors: 1,
  exhibitoraccounts: 1,
  eventthemes: 1,
  speakers: 1,
  surveys: 0.5,
  save: 0.2,
};
const totalWeight = Object.values(weights).reduce((total, weight) => total + weight);

function overallProgress(eventData: EventRepository, onProgress: Run['onProgress']): OnSyncProgress {
  const progress: Record<string, number> = {};
  return ({ collectionname = '', progressPercent }) => {
    progress[collectionname] = progressPercent;
    const done = Object.entries(weights).map(([name, weight]) => weight * (progress[name] ?? 0));
    onProgress?.({ progressPercent: done.reduce((total, part) => total + part) / totalWeight, eventData });
  };
}

/** Batches are stored in order, because their entities refer to each other. The syncs in a batch run in parallel. */
const batches = [
  [syncEventThemes, syncFieldTemplate, syncSurvey],
  [syncSpeakers, syncSessions],
  [syncExhibitor, syncExhibitorAccounts],
];

/** Anonymous users can read only the pages of a protected event. */
function mayReadContent(configuration: EventConfiguration | undefined, { user }: AppState): boolean {
  return !configuration?.companion?.requireAuthenticationForContent || Boolean(user.currentUser);
}

async function fetchEventDetail(requestManagers: RequestManagers): Promise<EventDetail> {
  const detail = await eventApi.getEventDetail(requestManagers, 5000);
  if (!detail?.id) throw new Error('event detail not found');
  setTimeZone(requestManagers, detail);
  return detail;
}

/**
 * Copies what other syncs have stored to the rebuilt database: the messages, which their next sync replaces, and the
 * user sync's field templates. Requests in flight still write to the old repository, so it is pointed at the new
 * collection of templates.
 */
function keepOtherRecords(old: EventRepository, rebuilt: EventRepository): void {
  const { eventDetail, eventmessage, fieldtemplates } = rebuilt;
  // Once an organiser has turned messages off, no sync would remove them.
  const hasMessages = eventDetail.data[0]?.configuration?.companion?.eventMessages?.enabled;
  for (const message of hasMessages ? old.eventmessage.data : []) eventmessage.insert(message);
  for (const template of old.fieldtemplates.data) {
    if (!fieldtemplates.findOne({ entityName: template.entityName })) fieldtemplates.insert(template);
  }
  old.fieldtemplates = fieldtemplates;
}

interface Run {
  requestManagers: RequestManagers;
  eventId: string;
  repository: EventRepository;
  force: boolean;
  dispatch: AppDispatch;
  getState: GetState;
  logger: ContextLogger;
  onProgress: OnSyncProgress | null | undefined;
}

async function runEventSync(run: Run): Promise<SyncResult> {
  const { requestManagers, eventId, dispatch, getState, logger } = run;
  const { hasFullData, eventDetail } = run.repository;
  // A rebuild would lose a protected event's content while its user isn't known yet: it stays due.
  const force = run.force && (!hasFullData || mayReadContent(eventDetail.data[0]?.configuration, getState()));
  // A rebuild fills a new database, so that a failure leaves the old one intact in the store and on the
  // device.
  const repository = force ? getEventRepository(eventId, true) : run.repository;
  const report = overallProgress(repository, run.onProgress);
  let hasChanges = false;
  let rebuilt: EventRepository | undefined;
  const turns = new SyncTurns();
  eventSyncTimes.set(eventId, new Date());
  repository.syncInProgess = true;
  dispatch({ type: 'METADATA_EVENTSYNC', payload: true });
  logger.debug(`DATA syncing event detail force:${force}`);
  try {
    const detailStored = turns.start(async ({ send }) => {
      const detail = await send(() => fetchEventDetail(requestManagers));
      hasChanges = repository.eventDetail.merge(detail);
      report({ collectionname: 'eventdetail', progressPercent: 100 });
      return detail;
    });
    const templatesStored = turns.start(async (turn) => {
      if (await syncContentTemplates(requestManagers, logger, repository, report, turn)) hasChanges = true;
    });
    const { configuration } = await detailStored;
    // Only the detail's configuration tells what else to ask for. For a protected event it also takes a user, who may be
    // known once the templates are here.
    if (!mayReadContent(configuration, getState())) await templatesStored;
    logger.debug('DATA syncing event data');
    const contentStored = (mayReadContent(configuration, getState()) ? batches : []).map((batch) =>
      turns.start((turn) =>
        Promise.all(
          batch.map((sync) => sync(requestManagers, logger, configuration, repository, false, report, turn)),
        ),
      ),
    );
    await templatesStored;
    for (const stored of contentStored) {
      const changes = await stored.catch((error) => {
        // Some records may be stored already, and the next run would not report them as changes.
        hasChanges = true;
        throw error;
      });
      hasChanges ||= changes.includes(true);
    }
    // Without field templates the programme is missing: the next start has to rebuild.
    const isComplete = repository.fieldtemplates.count() > 0;
    markSyncComplete(repository, { force, isComplete });
    if (force && isComplete) keepOtherRecords(run.repository, repository);
    logger.debug(`DATA core sync ok changes : ${hasChanges}`);
    await saveIfPossible(repository, logger);
    report({ collectionname: 'save', progressPercent: 100 });
    eventSyncTimes.set(eventId, new Date());
    if (force) {
      rebuilt = repository;
      // Code that still references the old repository must not overwrite the new database.
      run.repository.save = repository.save;
    }
    return { hasChanges, eventData: repository };
  } catch (error) {
    turns.stop();
    logger.error('error syncing data', error);
    throw error;
  } finally {
    repository.syncInProgess = false;
    dispatch({ type: 'METADATA_EVENTSYNC', payload: false });
    // If another event was opened meanwhile, it must not receive this event's data.
    if ((rebuilt || hasChanges) && sameId(getState().event.eventid, eventId)) {
      dispatch({ type: 'EVENT_DATACHANGED', payload: { eventData: rebuilt } });
    }
  }
}

/** The sync in progress for each event, shared by concurrent callers. */
const running = new Map<string, Promise<SyncResult>>();

/** Resolves once no sync of the event is running, whether that succeeded or not. */
export const runningSyncEnded = (eventId: string) => Promise.allSettled([running.get(eventId)]);

export function coreSync(
  requestManagers: RequestManagers,
  eventId: string,
  repository: EventRepository,
  force: boolean,
  dispatch: AppDispatch,
  getState: GetState,
  onProgress?: OnSyncProgress | null,
): Promise<SyncResult> {
  const logger = syncLogger(getState, { VMEvent: eventId });
  const current = running.get(eventId);
  if (current) {
    logger.debug('DATA sync is already in progress');
    return current;
  }
  if (!force && isThrottled(eventSyncTimes, eventId)) {
    logger.info('DATA too frequent sync...');
    return Promise.resolve({ hasChanges: false, eventData: repository });
  }
  const run = { requestManagers, eventId, repository, force, dispatch, getState, logger, onProgress };
  const result = runEventSync(run).finally(() => running.delete(eventId));
  running.set(eventId, result);
  return result;
}
