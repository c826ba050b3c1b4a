import { useState } from 'react';
import { readJson, writeJson } from '#app/helpers/storage/keyValueStorage.ts';
import { type DisplayPreset, defaultPreset } from '../../display/displayPresets.ts';

/** The previewed device. The browser remembers one for all attendee displays and one for all second screens. */
export function useDisplayPreset(isSecondScreen: boolean) {
  const storageKey = isSecondScreen ? 'livesecondscreendisplay' : 'liveattendeedisplay';
  const [preset, setPreset] = useState(() => {
    const stored = readJson<DisplayPreset>(storageKey);
    return stored?.width && stored.height ? stored : defaultPreset;
  });
  function choose(chosen: DisplayPreset) {
    writeJson(storageKey, chosen);
    setPreset(chosen);
  }
  return [preset, choose] as const;
}
