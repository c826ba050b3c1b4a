import { mergeChanges, valuesOf } from '#app/helpers/records/mergeChanges.ts';
import { pickFields } from '#app/helpers/records/pickFields.ts';
import type { OpenRecord, UserDetail } from '#app/types/records.ts';
import type { RegisteredPerson, RegistrationData, RegistrationStepProps } from '../registrationTypes.ts';

type Collected = Pick<RegistrationData, 'registered' | 'saved' | 'unanswered' | 'ownAnswer'>;

const mailOf = (person: OpenRecord | undefined) => String(person?.mail ?? '').toLowerCase();

/** The signed-in user's record if the registration is about them: not once it has created somebody else. */
export function subjectOf(
  { created, saved }: RegistrationData,
  user: UserDetail | undefined,
): UserDetail | undefined {
  if (!created || !user) return user;
  const isSubject = created.id ? user.id === created.id : mailOf(user) === mailOf(saved);
  return isSubject ? user : undefined;
}

/**
 * The person's fields, with what has changed since `saved` laid over the latest record. Those named in `own` hold as they
 * are, whatever the platform has.
 */
export const overLatest = (
  person: RegisteredPerson,
  saved: RegisteredPerson | undefined,
  latest: OpenRecord,
  own: object = {},
): RegisteredPerson =>
  saved
    ? {
        ...valuesOf(person, mergeChanges<OpenRecord>(valuesOf(person, saved), { ...person }, latest)),
        ...pickFields(person, (key) => key in own),
      }
    : person;

/** What a person is compared with who was edited in a form or a choice that shows the user's newest record. */
export const savedPerson = (
  { saved }: Collected,
  user: UserDetail | undefined,
): RegisteredPerson | undefined => (user ? { ...saved, ...user } : saved);

/** What the user's record says of networking, for `ownAnswer`. */
export const recordedAnswer = (user: UserDetail | undefined) => user && (user.allowNetworking ?? null);

/** The user's answer to the networking offer, if it is newer than that of the steps. */
const newerAnswer = ({ ownAnswer, unanswered }: Collected, { allowNetworking }: UserDetail) =>
  allowNetworking != null && ownAnswer !== undefined && allowNetworking !== ownAnswer && !unanswered
    ? { allowNetworking }
    : {};

/** What the steps have collected, based on the signed-in user's newest record. */
export function upToDate(data: Collected, user: UserDetail | undefined): Collected {
  const { registered, saved, unanswered } = data;
  return {
    registered:
      registered && user
        ? { ...overLatest(registered, saved, user, unanswered), ...newerAnswer(data, user) }
        : registered,
    saved: savedPerson(data, user),
  };
}

/** Whether the collected person holds a captcha's token that was sent: the platform accepts each of them once. */
export const needsCaptcha = ({ registered, captchaKeys = [], sentTokens = [] }: RegistrationData): boolean =>
  captchaKeys.some((key) => sentTokens.includes(registered?.[key]));

/** Stores choices of the person, for a later step to send. */
export const choose = (
  { updateData, user }: Pick<RegistrationStepProps, 'updateData' | 'user'>,
  choice: (person: RegisteredPerson) => RegisteredPerson,
): void =>
  updateData((data) => {
    const { registered = {}, saved } = upToDate(data, user);
    return { saved, registered: { ...registered, ...choice(registered) }, ownAnswer: recordedAnswer(user) };
  });
