/*
 * Shows the step's free content above a button that sends what the earlier steps have collected. A
 * press first checks for a used captcha token and goes back to the captcha's step if there is one;
 * otherwise the person is created or updated, depending on the stored operation. The outcome's
 * message then takes the place of the button, and offers to send again only after a failure.
 */
import './personSteps.css';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { RegistrationStepNavbar } from '../steps/RegistrationStepNavbar.tsx';
import { StepItemTemplate } from '../steps/StepItemTemplate.tsx';
import { useInjectedValues } from '../steps/useInjectedValues.ts';
import { needsCaptcha, upToDate } from './collectedPerson.ts';
import { OutcomeMessage } from './OutcomeMessage.tsx';
import { useSubmission } from './useSubmission.ts';

/** Sends the person that the earlier steps have collected. */
export function PersonRegistrationSendCreateData(props: RegistrationStepProps) {
  const { data, user } = props;
  const { properties, customCSSClass } = props.step.step;
  const values = useInjectedValues(data);
  const { isSending, outcome, create, update } = useSubmission(props);
  // Fields that the steps haven't changed follow the user's newest record, so that sending doesn't
  // undo an edit made in the meantime.
  const { registered } = upToDate(data, user);
  // Serves the retry after a failure as well, which is why the captcha is checked here at each
  // attempt: the failed one may have used up the token, and sending it again would be of no use.
  function send() {
    if (needsCaptcha(data)) return props.updateStatus({ currentStep: data.captchaStep });
    // Without a collected person a creation does nothing, while an update is still called, with an
    // empty record.
    return data.operation === 'create' ? registered && create(registered) : update(registered ?? {});
  }
  return (
    <div className={classNames('registrationstep stepwithheader sendregistrationdata', customCSSClass)}>
      <section>
        {properties?.template ? (
          <div className="freecontent">
            <StepItemTemplate {...props} item={props.datacontext} />
          </div>
        ) : (
          properties?.html && (
            <DynLabel component="div" className="freecontent" i18n={properties.html} inject={values} />
          )
        )}
        <RegistrationStepNavbar
          {...props}
          allowPrevious={outcome?.kind !== 'confirmed'}
          disablePrevious={isSending}
        >
          <div className="actions">
            {outcome ? (
              <OutcomeMessage
                outcome={outcome}
                usescripts
                onRetry={outcome.kind === 'failed' ? send : undefined}
              />
            ) : (
              <AsyncButton className={isSending ? 'busy' : undefined} onClick={() => !isSending && send()}>
                <AppTextLabel i18n="actions.register" />
              </AsyncButton>
            )}
          </div>
        </RegistrationStepNavbar>
      </section>
    </div>
  );
}
