import { useMemo, useRef, useState } from 'react';
import type { EntityFormProps, FormState } from '#app/forms/formTypes.ts';
import { trimTexts } from '#app/forms/trimTexts.ts';
import { changedFields, mergeChanges, valuesOf } from '#app/helpers/records/mergeChanges.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { saveProfile } from './saveProfile.ts';

export interface ProfileDraft {
  /** Some change has not been saved yet. */
  isChanged: boolean;
  isValid: boolean;
  /** Resolves false, after showing why, if the form is invalid or a file of it still uploading. Rejects if the request fails. */
  save(): Promise<boolean>;
  /** To spread over `ProfileForm`. */
  formProps: Partial<EntityFormProps>;
}

interface Draft {
  changes: OpenRecord;
  /** What the changed fields were in the record. */
  before: OpenRecord;
}

/** Holds the unsaved fields of the profile form. Every other field follows the user's current record. */
export function useProfileDraft(): ProfileDraft {
  const dispatch = useAppDispatch();
  const detail = useAppSelector(({ user }) => user.currentUser?.detail);
  const [{ changes, before }, setDraft] = useState<Draft>({ changes: {}, before: {} });
  const [computed, setComputed] = useState<OpenRecord | null>(null);
  const [formState, setFormState] = useState<FormState>();
  const [refusals, setRefusals] = useState(0);
  const lastPatch = useRef<OpenRecord>(undefined);
  const isSaving = useRef(false);
  // A copy, because saved settings change the user's record in place. The form must not take them for its own.
  const entityValue = useMemo(
    () => ({ ...mergeChanges<OpenRecord>(before, changes, detail ?? {}) }),
    [detail, changes, before],
  );
  const { isValid = true, isComputing } = formState ?? {};
  const isChanged = Object.keys(changes).length > 0 || isComputing === true;

  return {
    isChanged,
    isValid,
    async save() {
      if (!isValid || isComputing) {
        setRefusals(refusals + 1);
        return false;
      }
      isSaving.current = true;
      try {
        const fields = trimTexts({ ...changes, ...computed });
        await dispatch(saveProfile(fields, { ...valuesOf(fields, detail ?? {}), ...before }));
      } finally {
        isSaving.current = false;
      }
      setDraft((current) => {
        const unsaved = changedFields(current.changes, changes);
        return { changes: unsaved, before: valuesOf(unsaved, changes) };
      });
      return true;
    },
    formProps: {
      entityValue,
      reload: detail,
      hasUnsavedChanges: () => isChanged,
      showValidations: refusals > 0,
      scrollFirstErrorInView: refusals,
      onValidationChanged: setFormState,
      onValueChanged(entity, state, patch, computedProperties) {
        setFormState(state);
        // The start and the end of an upload are reported too, with the same patch.
        if (patch === lastPatch.current) return;
        lastPatch.current = patch;
        const edited = Object.fromEntries(Object.keys(patch).map((key) => [key, entity[key]]));
        // The patch still names the fields of earlier saves, which another device may have changed since. During a save,
        // the record is about to change, so that a text which equals it is a change too.
        const unsaved = isSaving.current ? edited : changedFields(edited, detail ?? {});
        setDraft({ changes: unsaved, before: valuesOf(unsaved, detail ?? {}) });
        setComputed(computedProperties);
      },
    },
  };
}
