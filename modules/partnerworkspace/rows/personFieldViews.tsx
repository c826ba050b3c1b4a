import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { DynamicFieldWrapper } from '#app/forms/editors/DynamicFieldWrapper.tsx';
import { fieldElementId } from '#app/forms/editors/editorProps.ts';
import type { FieldEditorProps } from '#app/forms/formTypes.ts';
import type { ExhibitorAccount, Person } from '#app/types/records.ts';

/** A lead or an invitation: it is about a person, and was made by a member of the team. */
interface TeamRecord {
  person?: Person | null;
  exhibitorAccount?: ExhibitorAccount | null;
}

function describe(person: Person | null | undefined, withMail: boolean): string {
  const mail = withMail && person?.mail && `(${person.mail})`;
  return [person?.firstname, person?.lastname, mail].filter(Boolean).join(' ');
}

type ViewProps = Omit<FieldEditorProps, 'entityValue'> & { entityValue?: TeamRecord | null };

function TextView({ text, entityValue, ...props }: ViewProps & { text: string }) {
  const id = fieldElementId(props);
  return (
    <DynamicFieldWrapper {...props} labelHtmlFor={id}>
      <VelMarInput id={id} disabled value={text} />
    </DynamicFieldWrapper>
  );
}

/** These take the place of the editors of "person" and "exhibitoraccount" in a read-only form. */
export const PersonView = (props: ViewProps) => (
  <TextView {...props} text={describe(props.entityValue?.person, true)} />
);

export const MemberView = (props: ViewProps) => (
  <TextView {...props} text={describe(props.entityValue?.exhibitorAccount?.person, false)} />
);

export const MemberWithMailView = (props: ViewProps) => (
  <TextView {...props} text={describe(props.entityValue?.exhibitorAccount?.person, true)} />
);
