import { mergeChanges, valuesOf } from '#app/helpers/records/mergeChanges.ts';
import type { OpenRecord, UserDetail } from '#app/types/records.ts';
import type { RegisteredPerson, RegistrationData, RegistrationStepProps } from '../registrationTypes.ts';

type Collected = Pick<RegistrationData, 'registered' | 'saved'>;

const mailOf = (person: OpenRecord | undefined) => String(person?.mail ?? '').toLowerCase();

/** The signed-in user's record if the registration is about them: not once it has created somebody else. */
export function subjectOf(
  { createdId, saved }: RegistrationData,
  user: UserDetail | undefined,
): UserDetail | undefined {
  if (createdId === undefined || !user) return user;
  const isSubject = createdId === null ? mailOf(user) === mailOf(saved) : user.id === createdId;
  return isSubject ? user : undefined;
}

/** The person's fields, with what has changed since `saved` laid over the latest record. */
export const overLatest = (
  person: RegisteredPerson,
  saved: RegisteredPerson | undefined,
  latest: OpenRecord,
): RegisteredPerson =>
  saved ? valuesOf(person, mergeChanges<OpenRecord>(valuesOf(person, saved), { ...person }, latest)) : person;

/** What a person is compared with who was edited in a form or a choice that shows the user's newest record. */
export const savedPerson = (
  { saved }: Collected,
  user: UserDetail | undefined,
): RegisteredPerson | undefined => (user ? { ...saved, ...user } : saved);

/** What the steps have collected, based on the signed-in user's newest record. */
export const upToDate = (data: Collected, user: UserDetail | undefined): Collected => ({
  registered: data.registered && user ? overLatest(data.registered, data.saved, user) : data.registered,
  saved: savedPerson(data, user),
});

/** Stores choices of the person, for a later step to send. */
export const choose = (
  { updateData, user }: Pick<RegistrationStepProps, 'updateData' | 'user'>,
  choice: (person: RegisteredPerson) => RegisteredPerson,
): void =>
  updateData((data) => {
    const { registered = {}, saved } = upToDate(data, user);
    return { saved, registered: { ...registered, ...choice(registered) } };
  });
