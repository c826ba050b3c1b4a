/*
 * Edits a form field that holds a list of people, picked from the exhibitor's accounts. The chosen
 * list is not kept here: a pick or a removal passes a new array to `onChange`, and the field shows
 * it once the form hands the value back. The accounts are loaded separately and loaded again after
 * a new member was added.
 */
import { DynamicFieldWrapper } from '#app/forms/editors/DynamicFieldWrapper.tsx';
import { fieldElementId, isLocked } from '#app/forms/editors/editorProps.ts';
import type { FieldEditorProps } from '#app/forms/formTypes.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { Person } from '#app/types/records.ts';
import { PersonPicker } from '../pickers/PersonPicker.tsx';
import { partnerApi } from '../shared/partnerApi.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { useAddAccount } from '../team/AddPartnerModal.tsx';

/**
 * Puts the person's id at the top of the choice and keeps the whole person beside it, because
 * `onPick` and `onRemove` need the record and not just the id.
 */
const choiceOf = (person: Person) => ({ id: person.id, person });

/** Chooses a session's speakers among the exhibitor's team. */
export function PartnerSessionSpeakersEditor(props: FieldEditorProps) {
  const { entityFieldFormTemplate: field, entityFieldValue, onChange } = props;
  const { rm, exhibitorId, isAdmin } = useWorkspace();
  const addAccount = useAddAccount();
  // Accounts without a person are dropped when the choices are built, and until the answer arrives
  // the list of choices is empty.
  const accounts = useAsync(
    () => partnerApi.partnerAccountsDataSource(rm, exhibitorId).query({}, ['person']),
    [rm, exhibitorId],
  );
  // Null, undefined or anything else that is no array counts as no speakers, so the first pick
  // yields a list of one.
  const speakers: Person[] = Array.isArray(entityFieldValue) ? entityFieldValue : [];
  const id = fieldElementId(props);

  function add(person: Person) {
    // Picking a current speaker reports no change: with Ada and Bo chosen, another pick of Ada
    // leaves the field as it was.
    if (!speakers.some((speaker) => sameId(speaker.id, person.id)))
      onChange(field.key, [...speakers, person]);
  }
  async function addMember() {
    // The new member only becomes a choice; the user still has to pick them as a speaker.
    if (await addAccount()) accounts.retry();
  }

  return (
    <DynamicFieldWrapper {...props} labelHtmlFor={id}>
      {(_control, group) => (
        <PersonPicker
          control={{ id, ...group }}
          chosen={speakers.map(choiceOf)}
          choices={accounts.value?.flatMap(({ person }) => (person ? choiceOf(person) : [])) ?? []}
          loading={accounts}
          emptyTextKey="partnerwrk.sessions.nospeaker"
          readOnly={isLocked(props)}
          onPick={({ person }) => add(person)}
          onRemove={({ person }) =>
            onChange(
              field.key,
              speakers.filter((speaker) => !sameId(speaker.id, person.id)),
            )
          }
          // The wizard can create administrators.
          onCreate={isAdmin ? addMember : undefined}
        />
      )}
    </DynamicFieldWrapper>
  );
}
