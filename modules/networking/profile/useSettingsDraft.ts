import { useState } from 'react';
import { useSaveToast } from '../shared/profile/useSaveToast.ts';

/**
 * An editable copy of some settings, taken on mount. `save` also gets the settings before the change. `panelProps` goes to
 * `ProfilePanel`.
 */
export function useSettingsDraft<Settings>(
  initial: Settings,
  save: (draft: Settings, before: Settings) => Promise<void>,
) {
  const toast = useSaveToast();
  const [draft, setDraft] = useState(initial);
  const [saved, setSaved] = useState(draft);

  async function onSave() {
    try {
      await save(draft, saved);
      setSaved(draft);
      return true;
    } catch (error) {
      toast.failed(error);
      return false;
    }
  }

  return {
    draft,
    change: (changes: Partial<Settings>) => setDraft({ ...draft, ...changes }),
    panelProps: { isChanged: draft !== saved, onSave },
  };
}
