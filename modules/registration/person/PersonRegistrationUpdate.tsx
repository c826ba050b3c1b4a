/*
 * Edits a person in the shared step layout, or asks for a sign-in if there is no signed-in user.
 * The form starts from the user's record, with the step's defaults, the collected values and the
 * typed changes laid over it in turn. After validation the person is kept for a later step or goes
 * to the submission's update, together with the patch and the defaults.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { RegistrationStepNavbar } from '../steps/RegistrationStepNavbar.tsx';
import { upToDate } from './collectedPerson.ts';
import { PersonForm } from './PersonForm.tsx';
import { PersonFormStep, type PersonStepProps } from './PersonFormStep.tsx';
import { useSubmission } from './useSubmission.ts';

/**
 * Edits the signed-in user's own record, or the person whom this registration has created. Of the former, only the
 * step's defaults and what has changed are sent.
 */
export function PersonRegistrationUpdate(props: PersonStepProps) {
  const { user, data } = props;
  // Already merged with the user's newest record, so that the form doesn't bring back outdated
  // values.
  const { registered } = upToDate(data, user);
  const defaultValues = props.step.step.properties?.defaultValues;
  // What an earlier step has collected gives way to the defaults that this one sends, until it has been completed.
  const isCompleted = data.completedStep !== undefined && data.completedStep >= props.status.currentStep;
  // Lays the defaults over the collected person too, in a step that sends by itself and isn't
  // completed. With a default of A and a collected B, the form first shows A; on a return to the
  // completed step, B stays.
  const ownDefaults = props.noDataCreation || isCompleted ? {} : defaultValues;
  const submission = useSubmission(props);

  // Computed values go into both the whole record and the patch, and win over entered ones in
  // each.
  function formChanged(entity: OpenRecord, patch: OpenRecord, computed: OpenRecord) {
    if (props.noDataCreation) submission.keep(entity, 'update');
    else void submission.update({ ...entity, ...computed }, { ...patch, ...computed }, defaultValues);
  }

  return (
    <PersonFormStep
      {...props}
      className="updateregistrationstep"
      submission={submission}
      usescripts={false}
      renderForm={(form) =>
        props.signedInUser ? (
          <PersonForm
            {...form}
            key={data.created?.id ?? user?.id}
            user={user}
            getPerson={(changes) => ({
              ...user,
              ...defaultValues,
              ...registered,
              ...ownDefaults,
              ...changes,
              ...(user && { id: user.id }),
            })}
            onFormValidated={formChanged}
          />
        ) : (
          <SignInRequest datasource={props.datasource} />
        )
      }
    >
      {!props.signedInUser && <RegistrationStepNavbar {...props} allowPrevious />}
    </PersonFormStep>
  );
}

/**
 * Doesn't move on by itself: once signedInUser is set, the step renders the form in its place.
 */
function SignInRequest({ datasource }: Pick<RegistrationStepProps, 'datasource'>) {
  return (
    <div className="login">
      <AppTextLabel component="div" className="message" i18n="registration.requirelogin" />
      <button
        type="button"
        onClick={({ currentTarget }) =>
          datasource.requireLogin('registration.update.requirelogin.message', currentTarget)
        }
      >
        <AppTextLabel i18n="registration.loginbutton" />
      </button>
    </div>
  );
}
