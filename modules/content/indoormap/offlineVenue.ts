import { getLogger } from '#app/helpers/logging.ts';
import { readText, writeText } from '#app/helpers/storage/keyValueStorage.ts';
import type { IndoorMapPlugin } from '#app/platform/plugins.ts';

/** The last progress of the download, and the venue that it belongs to. */
const progressKey = 'mapwize_sync_offline';
const venueKey = 'mapwize_sync_offline_venue';
const complete = '100';

const logger = getLogger('UI');

/** Ids of the venues being downloaded. In memory: a download doesn't outlive the app. */
const running = new Set<string>();

/** Downloads the venue in the background, unless it is on the device or on its way. */
export function downloadVenue(
  plugin: IndoorMapPlugin,
  { venueId, universeId, apiKey }: { venueId: string; universeId: string; apiKey: string },
): void {
  const host = window.velmar?.config?.indoorMapStyleHost;
  const isOnDevice = readText(progressKey) === complete && readText(venueKey) === venueId;
  if (!host || isOnDevice || running.has(venueId)) return;

  const saveProgress = (progress: string) => {
    writeText(progressKey, progress);
    writeText(venueKey, venueId);
  };
  const onSuccess = (result: unknown) => {
    logger.info('mapwize sync succeed', result);
    running.delete(venueId);
    saveProgress(complete);
  };
  const onFailure = (error: unknown) => {
    logger.error('cannot initialize mapwize offline manager', error);
    running.delete(venueId);
  };
  const onProgress = (percentage: number) => {
    logger.info(`syncing, percentage: ${percentage}`);
    // Only a success completes the download: it can still fail after its last progress report.
    if (percentage < 100) saveProgress(String(percentage));
  };
  running.add(venueId);
  plugin
    .createOfflineManager(`https://${host}/styles/mapwize/style.json?key=${encodeURIComponent(apiKey)}`)
    .downloadDataForVenue(venueId, universeId, onSuccess, onFailure, onProgress);
}
