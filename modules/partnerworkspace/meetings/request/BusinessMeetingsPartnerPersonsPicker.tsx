/*
 * Turns the exhibitor's accounts into choices for a `PersonPicker` and reports each pick or
 * removal as a new list of ids. It keeps no state: the parent owns `value` and `request`, and
 * renders it once for each group of members.
 */
import { Field } from '#app/components/controls/Field.tsx';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { BusinessMeetingAccount } from '#app/data/endpoints/partnerFrontApi.ts';
import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import { type PersonChoice, PersonPicker } from '../../pickers/PersonPicker.tsx';
import type { BusinessMeetingRequest } from './requestRules.ts';

interface PersonsPickerProps {
  /**
   * The whole state is needed, not just the list, as it decides between loader and picker.
   */
  accounts: AsyncState<BusinessMeetingAccount[]>;
  /** Its members are not offered, whether mandatory or optional. */
  request: BusinessMeetingRequest;
  /** Account ids. */
  value: readonly string[];
  /**
   * Gets the complete new list of this group, with a picked id at its end.
   */
  onChange(ids: string[]): void;
  i18nTitle: string;
}

/** Chooses the mandatory or the optional team members of a meeting. */
export function BusinessMeetingsPartnerPersonsPicker(props: PersonsPickerProps) {
  const { accounts, request, value, onChange, i18nTitle } = props;
  const { translate } = useI18nResource();
  // The list is empty until the accounts have loaded. An account without availability simply has
  // no hint.
  const team = (accounts.value ?? []).map(
    ({ exhibitorAccount: { id, person }, availability }): PersonChoice => ({
      id,
      person: person ?? {},
      hint: availability
        ? translate(`partnerwrk.businessmeetings.attendeeslist.availability.${availability.toLowerCase()}`)
        : undefined,
    }),
  );
  // A member who has left the team keeps a chip, so that they can be removed.
  const chosen = value.map(
    (id) => team.find((member) => member.id === id) ?? { id, person: { lastname: '?' } },
  );
  // The loader also keeps chips away while the team is unknown, since each chosen id would then
  // show as "?".
  return (
    <Field label={translate(i18nTitle)}>
      {(control) =>
        accounts.status === 'loading' ? (
          <Loader />
        ) : (
          <PersonPicker
            control={control}
            chosen={chosen}
            choices={team.filter(({ id }) => !request.exhibitorAccounts.some((member) => member.id === id))}
            loading={accounts}
            emptyTextKey="partnerwrk.businessmeetings.selectexhibitoraccount"
            popoverClassName="businessmeeting-exhibitor-account-picker"
            onPick={({ id }) => onChange([...value, id])}
            onRemove={({ id }) => onChange(value.filter((other) => other !== id))}
          />
        )
      }
    </Field>
  );
}
