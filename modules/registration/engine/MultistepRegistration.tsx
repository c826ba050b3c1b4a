/*
 * Runs a registration from its first step to its last. The configured steps are matched with their
 * components, the state hook holds the shared data and the position, and the current step receives
 * both together with the operations that change them. A step moves on by changing the status,
 * which renders the next step under a new key and turns the page.
 */
import { useEffect, useEffectEvent, useMemo } from 'react';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { usePageTurn } from '#app/forms/usePageTurn.ts';
import { recordedAnswer, subjectOf } from '../person/collectedPerson.ts';
import type { RegistrationInputs, RegistrationStep } from '../registrationTypes.ts';
import { scrollBackTo } from '../steps/scrollBackTo.ts';
import { hasUnsentWork } from './hasUnsentWork.ts';
import { isPaymentReturn, isPurchase } from './isPaymentReturn.ts';
import { MultistepRegistrationStep } from './MultistepRegistrationStep.tsx';
import { getSteps } from './registrationStepsCatalog.tsx';
import { type DataUpdated, useRegistrationState } from './useRegistrationState.ts';

export interface MultistepRegistrationProps extends RegistrationInputs {
  steps: readonly RegistrationStep[];
  dataupdated: DataUpdated;
}

/** Shows one step at a time over the data that all steps share. Only the steps move it. */
export function MultistepRegistration({ steps, dataupdated, ...inputs }: MultistepRegistrationProps) {
  const resolved = useMemo(() => getSteps(inputs.entity, steps), [inputs.entity, steps]);
  // After a payment the user lands on the purchase step: with create, purchase and final steps,
  // that is index 1. The hook reads this value at mount only, so a later change of location does
  // not move the user.
  const firstStep = isPaymentReturn(steps, inputs.location, inputs.event.id)
    ? resolved.findIndex(({ step }) => isPurchase(step))
    : 0;
  const { data, contextData, status, operations } = useRegistrationState(
    { hasNext: resolved.length > 1, hasPrevious: false, currentStep: firstStep },
    dataupdated,
  );

  // Those who sign in only after the form register under their own e-mail address too.
  const { user } = inputs;
  const takeOwnMail = useEffectEvent(() => {
    operations.remember(() => ({ ownAnswer: recordedAnswer(user) }));
    // At mount the data is still empty and this is skipped. It applies to someone who signs in
    // while a new registration is being filled in, and leaves one that was already created as it
    // is.
    if (user?.mail && data.operation === 'create' && !data.created)
      operations.updateData({ registered: { ...data.registered, mail: user.mail } });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once for each person
  useEffect(() => takeOwnMail(), [user?.id]);

  // Built on `contextData`, so that templates still find the person's values after `clearData` has
  // emptied `data`.
  const datacontext = useMemo(
    () => ({ ...inputs.datacontext, ...contextData }),
    [inputs.datacontext, contextData],
  );
  // A sync may bring a template with fewer steps.
  const currentStep = Math.min(status.currentStep, resolved.length - 1);
  // If the user was at index 4 and three steps are left, index 2 is shown. With no steps at all
  // the index is -1 and `step` is undefined, hence the checks below.
  const step = resolved[currentStep];

  const container = usePageTurn<HTMLDivElement>(currentStep, (element) => {
    if (!step?.step.properties?.disableAutoScroll)
      scrollBackTo(element.closest('.multistepregistrationbloc'));
  });

  return (
    <div ref={container} className="multistepregistration" tabIndex={-1}>
      <LeaveGuard when={() => hasUnsentWork(data, step?.step.type)} />
      {step && (
        <MultistepRegistrationStep
          key={`step${currentStep}`}
          {...inputs}
          {...operations}
          step={step}
          data={data}
          user={subjectOf(data, user)}
          signedInUser={user}
          datacontext={datacontext}
          status={{ currentStep, hasPrevious: currentStep > 0, hasNext: currentStep < resolved.length - 1 }}
        />
      )}
    </div>
  );
}
