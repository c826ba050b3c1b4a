import { changedFields, mergeOver } from '#app/helpers/records/mergeChanges.ts';

/**
 * The settings that a user has changed, and what they were before. A message may wait for days, while the same settings
 * change on another device or through a link in a mail, so the others are not in it.
 */
export interface SettingsChange<Settings> {
  prefs: Partial<Settings>;
  /** Absent in the messages of earlier versions, which hold all settings. */
  earlier?: Partial<Settings>;
}

export function settingsChange<Settings extends object>(
  before: Partial<Settings>,
  after: Partial<Settings>,
): Required<SettingsChange<Settings>> {
  return { prefs: changedFields(after, before), earlier: changedFields(before, after) };
}

/** Whether the payloads change different settings, so that neither replaces the other. */
export function areUnrelated(one: unknown, other: unknown): boolean {
  const [settings, others] = [one, other].map(
    (payload) => (payload as Partial<SettingsChange<object>>).prefs,
  );
  return Boolean(settings && others) && !Object.keys(settings!).some((key) => key in others!);
}

/** Lays the change over the settings as they are now. */
export const changedSettings = <Settings extends object>(
  { prefs, earlier }: SettingsChange<Settings>,
  current: Settings | null | undefined,
): Settings => mergeOver(earlier, prefs, current ?? {}) as Settings;
