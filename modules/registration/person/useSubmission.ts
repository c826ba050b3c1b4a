import { useEffect, useState } from 'react';
import { useRouter } from '#app/components/router.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import { useBackLeaves } from '../engine/useBackLeaves.ts';
import type { RegisteredPerson, RegistrationData, RegistrationStepProps } from '../registrationTypes.ts';
import { moveOn } from '../steps/RegistrationStepNavbar.tsx';
import { useQueryKey } from '../steps/useQueryKey.ts';

export interface Outcome {
  kind: 'confirmed' | 'alreadyregistered' | 'failed';
  person: RegisteredPerson;
}

export type Submission = ReturnType<typeof useSubmission>;

/** Sends a step's person. Once the server accepts, stores the person and moves on, or confirms on the last step. */
export function useSubmission(props: RegistrationStepProps) {
  const { datasource, data, status, updateData } = props;
  const [state, setState] = useState<Outcome | 'sending'>();
  const setStepInUrl = useQueryKey('registrationstep');
  const outcome = state === 'sending' ? undefined : state;
  const isConfirmed = outcome?.kind === 'confirmed';
  useBackLeaves(isConfirmed);

  // Back returns from a failure or a refusal to the form.
  const isRefused = Boolean(outcome && !isConfirmed);
  const { history } = useRouter();
  useEffect(
    () => (isRefused ? history.listen(({ action }) => action === 'POP' && setState(undefined)) : undefined),
    [history, isRefused],
  );

  function end(kind: Outcome['kind'], person: RegisteredPerson) {
    setState({ kind, person });
    if (kind !== 'failed') setStepInUrl(kind);
  }

  function succeed(registered: RegisteredPerson, more?: RegistrationData) {
    updateData({ registered, sent: registered, completedStep: status.currentStep, ...more });
    if (status.hasNext) moveOn(props);
    else end('confirmed', registered);
  }

  /** The data source has logged a failure by the time it arrives here. */
  function send<T>(person: RegisteredPerson, request: Promise<T>, onResponse: (response: T) => void) {
    setState('sending');
    return request.then(onResponse, () => end('failed', person));
  }

  return {
    isSending: state === 'sending',
    outcome,
    dismiss: () => setState(undefined),

    async create(person: RegisteredPerson) {
      // The user came back to this step: a second request would only be refused as a duplicate.
      if (data.createdId) return succeed({ ...person, id: data.createdId });
      await send(person, datasource.createPerson(person), (response) => {
        if (response?.error === 'alreadyexists') end('alreadyregistered', person);
        else if (response?.id) succeed({ ...person, id: response.id }, { createdId: response.id });
        else end('failed', person);
      });
    },

    update: (person: RegisteredPerson, changes: OpenRecord = person) =>
      send(person, datasource.updateMe(changes), () => succeed(person)),

    /** Stores the person for a later step to send. */
    keep(registered: RegisteredPerson, operation: RegistrationData['operation']) {
      updateData({ registered, operation, completedStep: status.currentStep });
      moveOn(props);
    },
  };
}
