/*
 * Lets a user choose between taking part in a meeting personally and on behalf of one of their
 * exhibitor accounts, which come from the store. The parent owns the value and is told of each
 * change. While it saves, a loader takes the place of the select.
 */
import { Field } from '#app/components/controls/Field.tsx';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { ExhibitorAccount } from '#app/types/records.ts';

/**
 * One shared array, because a new `[]` in the selector would be a different reference on each run
 * and look like a change.
 */
const noAccounts: ExhibitorAccount[] = [];

/**
 * Falls back to the shared empty list when nobody is signed in or the user has no accounts.
 */
export const useExhibitorAccounts = (): ExhibitorAccount[] =>
  useAppSelector(({ user }) => user.currentUser?.detail.exhibitorAccounts ?? noAccounts);

export interface ExhibitorAccountSelectProps {
  /** An account's id, or null for a personal meeting. */
  value: string | null;
  /**
   * Gets null when the user picks the entry for no account. An option's value is a string, so null
   * is shown as '' and '' is turned back into null.
   */
  onChange(exhibitorAccountId: string | null): void;
  isSaving?: boolean;
}

/** Asks on whose behalf the user takes part in a meeting. Renders nothing for a user without exhibitor accounts. */
export function ExhibitorAccountSelect({ value, onChange, isSaving }: ExhibitorAccountSelectProps) {
  const { translate } = useI18nResource();
  const accounts = useExhibitorAccounts();
  // Comes after the hooks, which must run in the same order on each render.
  if (accounts.length === 0) return null;
  return (
    <Field className="exhibitorselect" label={translate('meeting.exhibitoraccount')}>
      {(control) =>
        isSaving ? (
          <Loader />
        ) : (
          <select {...control} value={value ?? ''} onChange={(event) => onChange(event.target.value || null)}>
            <option value="">{translate('meeting.exhibitoraccount.none')}</option>
            {accounts.map(({ id, exhibitor }) => (
              <option key={id} value={id}>
                {exhibitor?.name}
              </option>
            ))}
          </select>
        )
      }
    </Field>
  );
}
