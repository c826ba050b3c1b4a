import { useState } from 'react';
import { PagedEntityForm, type PagedEntityFormProps } from '#app/forms/paged/PagedEntityForm.tsx';
import type { OpenRecord, UserDetail } from '#app/types/records.ts';
import type { RegisteredPerson } from '../registrationTypes.ts';

interface PersonFormProps extends PagedEntityFormProps {
  user: UserDetail | undefined;
  /** Returns the person to show, given the changes made so far. Called at first, and for each new `user`. */
  getPerson(changes: OpenRecord): RegisteredPerson;
}

/** A paged form that follows the signed-in user's record without losing what has been typed. */
export function PersonForm({ user, getPerson, ...form }: PersonFormProps) {
  const [changes, setChanges] = useState<OpenRecord>({});
  const [start, setStart] = useState(() => ({ user, person: getPerson({}) }));
  if (start.user !== user) setStart({ user, person: getPerson(changes) });
  return (
    <PagedEntityForm
      {...form}
      entityValue={start.person}
      datatimestamp={start}
      onValueChanged={(_entity, _state, patch) => setChanges(patch)}
    />
  );
}
