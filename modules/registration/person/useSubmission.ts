import { useEffect, useState } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { changedFields, valuesOf } from '#app/helpers/records/mergeChanges.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { useBackLeaves } from '../engine/useBackLeaves.ts';
import type { RegisteredPerson, RegistrationData, RegistrationStepProps } from '../registrationTypes.ts';
import { isRefusedPerson, type PersonResponse } from '../shared/registeredApi.ts';
import { moveOn } from '../steps/RegistrationStepNavbar.tsx';
import { useQueryKey } from '../steps/useQueryKey.ts';
import { overLatest, savedPerson } from './collectedPerson.ts';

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

const hasChanged = (person: RegisteredPerson, saved: RegisteredPerson = {}) =>
  Object.keys(changedFields(person, saved)).length > 0;

export type Submission = ReturnType<typeof useSubmission>;

/** Sends a step's person. Once the server accepts, stores the person and moves on, or confirms on the last step. */
export function useSubmission(props: RegistrationStepProps) {
  const { datasource, data, status, updateData, user, displayLanguage } = props;
  const { createdId } = data;
  const [state, setState] = useState<Outcome | 'sending'>();
  const setStepInUrl = useQueryKey('registrationstep');
  const outcome = state === 'sending' ? undefined : state;
  const isConfirmed = outcome?.kind === 'confirmed';
  useBackLeaves(isConfirmed);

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

  function succeed(registered: RegisteredPerson, more?: RegistrationData) {
    updateData({ registered, saved: registered, completedStep: status.currentStep, ...more });
    if (status.hasNext) moveOn(props);
    else end('confirmed', registered);
  }

  const saved = savedPerson(data, user);

  /** Another device may have changed the user's record since they opened the form. */
  async function withLatest(person: RegisteredPerson): Promise<RegisteredPerson> {
    if (!user) return person;
    const latest = await datasource.getMe().catch((error) => {
      // Somebody who is new to the event has no record yet.
      if (!isRefusal(error)) throw error;
    });
    return latest?.id ? overLatest(person, saved, latest) : person;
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

  /** Sends `fields` and whatever else the steps have changed of the user's record; for a visitor, the whole person. */
  async function update(entered: RegisteredPerson, fields: OpenRecord = entered): Promise<void> {
    const person = { ...entered, preferredLanguage: entered.preferredLanguage || displayLanguage };
    await send(person, async () => {
      if (createdId && createdId !== user?.id) {
        const accepted = { ...person, id: createdId };
        return { response: await datasource.updatePerson(accepted), accepted };
      }
      const changes = changedFields(person, saved ?? {});
      const sent = valuesOf({ ...changes, ...fields }, await withLatest(person));
      return { response: await datasource.updateMe(sent), accepted: { ...person, ...sent } };
    });
  }

  async function create(entered: RegisteredPerson): Promise<void> {
    const person = { ...entered, preferredLanguage: displayLanguage };
    // The user came back to this step: a second creation would only be refused as a duplicate.
    if (createdId) return hasChanged(person, saved) ? update(person, {}) : succeed(person);
    await send(person, async () => {
      const sent = await withLatest(person);
      const response = await datasource.createPerson(sent);
      const id = response?.id;
      if (!id && !isRefusedPerson(response)) throw new Error('the person was neither created nor refused');
      return { response, accepted: { ...sent, id }, more: { createdId: id } };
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
      updateData({ registered, saved, operation, completedStep: status.currentStep });
      moveOn(props);
    },
  };
}
