import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import type { OpenRecord } from '#app/types/records.ts';

export interface CountOptions {
  showRegistered?: boolean | undefined;
  showAttended?: boolean | undefined;
}

/** The values of `exhibitorsSessionsExportMode`. */
const exportModes = { attended: 0, registered: 1, none: 2 };

/** What the event's `exhibitors` configuration and the bloc's properties let the exhibitor learn about its sessions. */
export function sessionOptions(configuration: OpenRecord | undefined, properties: CountOptions | undefined) {
  if (!configuration?.exhibitorsCanHaveSessions)
    return { canDownload: false, showRegistered: false, showAttended: false };
  const mode = configuration.exhibitorsSessionsExportMode;
  const coversRegistered = mode === exportModes.registered;
  return {
    canDownload: mode != null && mode !== exportModes.none,
    showRegistered: coversRegistered || !!properties?.showRegistered,
    showAttended: coversRegistered || mode === exportModes.attended || !!properties?.showAttended,
  };
}

const idsOf = (records: unknown) => (Array.isArray(records) ? records.map(({ id }): unknown => id) : []);

/** The body that saves an edited session: its fields, and the ids of the relations that the user changed. */
export function sessionUpdate(session: OpenRecord, edited: OpenRecord): OpenRecord {
  const { speakers, exhibitors, eventThemes, timeslots, ...fields } = edited;
  const changed = Object.entries({ speakers, eventThemes })
    .map(([key, records]) => [key, idsOf(records)] as const)
    .filter(([key, ids]) => !isSameValue(ids, idsOf(session[key])));
  return { ...fields, ...Object.fromEntries(changed) };
}
