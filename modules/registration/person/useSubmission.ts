import { useEffect, useState } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { useNextVisit } from '#app/forms/useNextVisit.ts';
import { changedFields, isSameValue, valuesOf } from '#app/helpers/records/mergeChanges.ts';
import { pickFields } from '#app/helpers/records/pickFields.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import { isOnline } from '#app/platform/network.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { useBackLeaves } from '../engine/useBackLeaves.ts';
import { useIsHere } from '../engine/useIsHere.ts';
import type { RegisteredPerson, RegistrationData, RegistrationStepProps } from '../registrationTypes.ts';
import { isRefusedPerson, type PersonResponse } from '../shared/registeredApi.ts';
import { moveOn } from '../steps/RegistrationStepNavbar.tsx';
import { useQueryKey } from '../steps/useQueryKey.ts';
import { overLatest, recordedAnswer, savedPerson } from './collectedPerson.ts';

export interface Outcome {
  /** Only a failure, such as a lost network, may go away when the same is sent again. */
  kind: 'confirmed' | 'alreadyregistered' | 'refused' | 'failed';
  person: RegisteredPerson;
}

interface SentPerson {
  response: PersonResponse | null;
  /** The person as the platform has them if it has accepted them. */
  accepted: RegisteredPerson;
  more?: RegistrationData;
}

const without = (keys: readonly string[], person: RegisteredPerson): RegisteredPerson =>
  pickFields(person, (key) => !keys.includes(key));

function withVerdict(response: PersonResponse | null): PersonResponse | null {
  if (response?.id || isRefusedPerson(response)) return response;
  throw new Error('the person was neither created nor refused');
}

export type Submission = ReturnType<typeof useSubmission>;

/** Sends a step's person. Once the server accepts, stores the person and moves on, or confirms on the last step. */
export function useSubmission(props: RegistrationStepProps) {
  const { datasource, data, status, updateData, remember, user, displayLanguage } = props;
  const { created, unconfirmed, unanswered, captchaKeys = [] } = data;
  const [state, setState] = useState<Outcome | 'sending'>();
  const setStepInUrl = useQueryKey('registrationstep');
  const isHere = useIsHere();
  const outcome = state === 'sending' ? undefined : state;
  const isConfirmed = outcome?.kind === 'confirmed';
  useBackLeaves(props, isConfirmed);
  useNextVisit(isConfirmed || outcome?.kind === 'alreadyregistered', props.openAfresh);

  // Back returns to the form.
  const isUnaccepted = Boolean(outcome && !isConfirmed);
  const { history } = useRouter();
  useEffect(
    () =>
      isUnaccepted ? history.listen(({ action }) => action === 'POP' && setState(undefined)) : undefined,
    [history, isUnaccepted],
  );

  function end(kind: Outcome['kind'], person: RegisteredPerson) {
    setState({ kind, person });
    if (kind === 'confirmed' || kind === 'alreadyregistered') setStepInUrl(kind);
  }

  function succeed(accepted: RegisteredPerson, more?: RegistrationData) {
    const registered = without(captchaKeys, accepted);
    updateData({
      registered,
      saved: registered,
      unanswered: undefined,
      completedStep: status.currentStep,
      ...more,
    });
    if (status.hasNext) moveOn(props);
    else end('confirmed', accepted);
  }

  const saved = savedPerson(data, user);
  const isUnchanged = (person: RegisteredPerson) =>
    !unanswered && Object.keys(changedFields(without(captchaKeys, person), saved ?? {})).length === 0;

  /** Whether this registration has sent the same person before, and not learned what became of it. */
  function isRepeated(person: RegisteredPerson): boolean {
    const ignored = [...captchaKeys, 'preferredLanguage'];
    return unconfirmed !== undefined && isSameValue(without(ignored, person), without(ignored, unconfirmed));
  }

  /** Another device may have changed the user's record since they opened the form. The user may also leave meanwhile. */
  async function withLatest(person: RegisteredPerson, own = unanswered): Promise<RegisteredPerson> {
    if (!user) return person;
    const latest = await datasource.getMe().catch((error) => {
      // Somebody who is new to the event has no record yet.
      if (!isRefusal(error)) throw error;
    });
    if (!isHere()) throw new Error('the user has left without saving');
    return latest?.id ? overLatest(person, saved, latest, own) : person;
  }

  /** The platform accepts a captcha's token once, whatever then becomes of the request. */
  function spendTokens(person: RegisteredPerson) {
    const tokens = captchaKeys.flatMap((key) => person[key] ?? []);
    if (tokens.length > 0 && isOnline())
      remember(({ sentTokens = [] }) => ({ sentTokens: [...sentTokens, ...tokens] }));
  }

  async function sendUpdate(
    sent: RegisteredPerson,
    changes: RegisteredPerson,
    request: () => Promise<PersonResponse | null>,
  ) {
    spendTokens(sent);
    return request().catch((error) => {
      if (!isRefusal(error))
        remember((known) => ({ unanswered: { ...known.unanswered, ...without(captchaKeys, changes) } }));
      throw error;
    });
  }

  /** The data source has logged a failure by the time it arrives here. */
  async function send(person: RegisteredPerson, request: () => Promise<SentPerson>): Promise<void> {
    setState('sending');
    try {
      const { response, accepted, more } = await request();
      if (response?.error === 'alreadyexists') end('alreadyregistered', person);
      else if (isRefusedPerson(response)) end('refused', person);
      else succeed(accepted, more);
    } catch (error) {
      end(isRefusal(error) ? 'refused' : 'failed', person);
    }
  }

  /**
   * Sends `fields` and whatever else the steps have changed of the user's record, and the `defaults` as they are; of
   * somebody else whom this registration has created, the whole person.
   */
  async function update(
    entered: RegisteredPerson,
    fields: OpenRecord = entered,
    defaults: OpenRecord = {},
  ): Promise<void> {
    const own = { ...unanswered, ...defaults };
    const person = {
      ...Object.fromEntries(Object.keys(unanswered ?? {}).map((key) => [key, null])),
      ...defaults,
      ...entered,
      preferredLanguage: entered.preferredLanguage || displayLanguage,
    };
    // Without their id, only they can change anything, once they have logged in.
    if (created && !created.id && !user)
      return isUnchanged(person) ? succeed(person) : end('alreadyregistered', person);
    const changes = { ...changedFields(person, saved ?? {}), ...own };
    await send(person, async () => {
      if (created?.id && !user) {
        const accepted = { ...person, id: created.id };
        const response = await sendUpdate(accepted, changes, () => datasource.updatePerson(accepted));
        return { response, accepted };
      }
      const sent = valuesOf({ ...changes, ...fields }, await withLatest(person, own));
      const response = await sendUpdate(sent, changes, () => datasource.updateMe(sent));
      return { response, accepted: { ...person, ...sent } };
    });
  }

  async function create(entered: RegisteredPerson): Promise<void> {
    const person = { ...entered, preferredLanguage: displayLanguage };
    // The user came back to this step: a second creation would only be refused as a duplicate.
    if (created) return isUnchanged(person) ? succeed(person) : update(person, {});
    await send(person, async () => {
      const sent = await withLatest(person);
      // Without a network nothing is sent, and a registered user is told so.
      const mayCreate = isOnline() && !user?.isRegistered;
      spendTokens(sent);
      const response = await datasource
        .createPerson(sent)
        .then(withVerdict)
        .catch((error) => {
          if (mayCreate && !isRefusal(error))
            remember((known) => ({ unconfirmed: known.unconfirmed ?? person }));
          throw error;
        });
      // The earlier sending has arrived: its response was lost, and the id with it.
      if (response?.error === 'alreadyexists' && isRepeated(person))
        return { response: null, accepted: sent, more: { created: { id: user?.id } } };
      return { response, accepted: { ...sent, id: response?.id }, more: { created: { id: response?.id } } };
    });
  }

  return {
    isSending: state === 'sending',
    outcome,
    dismiss: () => setState(undefined),
    create,
    update,

    /** Stores the person for a later step to send. */
    keep(registered: RegisteredPerson, operation: RegistrationData['operation']) {
      updateData({
        registered,
        saved,
        operation,
        completedStep: status.currentStep,
        ownAnswer: recordedAnswer(user),
      });
      moveOn(props);
    },
  };
}
