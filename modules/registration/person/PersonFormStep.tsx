/*
 * Lays out a registration step around a person form that the caller renders. The templates are
 * loaded for the first form template of the step, the captcha keys found in them are stored with
 * the registration data, and the form is rendered with props built from the step and the
 * templates. The submission decides what is visible: a sending notice, an outcome message or the
 * form, which stays mounted behind the other two. If the form's captcha token has already been
 * sent, the form opens at the captcha's page and asks for it again.
 */
import './personSteps.css';
import { type ReactNode, useEffect, useRef } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import type { PagedEntityFormProps } from '#app/forms/paged/PagedEntityForm.tsx';
import { captchaKeys, captchaPage } from '#app/forms/recaptcha/captchaKeys.ts';
import { classNames } from '#app/helpers/classNames.ts';
import type { FormTemplateGroup } from '#app/types/formTemplates.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { StepTitle } from '../steps/StepTitle.tsx';
import { scrollBackTo } from '../steps/scrollBackTo.ts';
import { stepFormProps } from '../steps/stepFormProps.ts';
import { useFormTemplates } from '../steps/useFormTemplates.ts';
import { needsCaptcha } from './collectedPerson.ts';
import { OutcomeMessage } from './OutcomeMessage.tsx';
import type { Submission } from './useSubmission.ts';

export interface PersonStepProps extends RegistrationStepProps {
  /** The person is only stored, for a later step to send. */
  noDataCreation?: boolean;
}

/** The props that the forms of all person steps share. */
export type SharedFormProps = PagedEntityFormProps & { entityFormTemplate: FormTemplateGroup[] | undefined };

interface PersonFormStepProps extends RegistrationStepProps {
  className: string;
  /**
   * Owned by the calling step, which hands it the validated person. The layout only reads its
   * state and dismisses its outcome.
   */
  submission: Submission;
  /**
   * Passed on to the outcome message, where it has an effect for confirmed and failed outcomes
   * only.
   */
  usescripts: boolean;
  renderForm(form: SharedFormProps): ReactNode;
  /** Also shown without the form. */
  children?: ReactNode;
}

/** The layout of a step with a person form: loads its templates, and shows what became of the submission. */
export function PersonFormStep({
  className,
  submission,
  usescripts,
  renderForm,
  children,
  ...props
}: PersonFormStepProps) {
  const { properties, formTemplates, customCSSClass } = props.step.step;
  const { isSending, outcome } = submission;
  // Without properties or a form template the step shows an error in place of the form.
  const formTemplateId = properties && formTemplates?.[0];
  const { status, templates, retry } = useFormTemplates(props.datasource, props.entity, formTemplateId);

  // Taken out of the props so that the effect below depends on these values alone, and not on the
  // props object, which is new on each render.
  const { remember } = props;
  const { currentStep } = props.status;
  const groups = templates?.formTemplate.groups;
  // Adds to the known keys rather than replacing them, as another step may have a captcha too:
  // known a and found a, b give a, b without a duplicate. The stored captchaStep is where the
  // sending step leads back to when a token has been used.
  useEffect(() => {
    const found = captchaKeys(groups);
    if (found.length > 0)
      remember(({ captchaKeys: known = [] }) => ({
        captchaKeys: [...new Set([...known, ...found])],
        captchaStep: currentStep,
      }));
  }, [groups, remember, currentStep]);
  // A later step has sent the form's captcha, and needs another one.
  const asksAgain = needsCaptcha(props.data);

  const element = useRef<HTMLDivElement>(null);
  // Scrolling is on unless the step disables it, also when the step has no properties.
  const autoScroll = !properties?.disableAutoScroll;
  // The message takes the place of a form that may have been scrolled far down. Dismissing the
  // outcome doesn't scroll, as the effect then finds none.
  useEffect(() => {
    if (outcome && autoScroll) scrollBackTo(element.current, 'smooth');
  }, [outcome, autoScroll]);

  const pageChanged = () => autoScroll && scrollBackTo(element.current, 'smooth');

  const form = useRef<HTMLDivElement>(null);
  // The form is still hidden when dismiss returns, and a hidden element can't take the focus, so
  // focusing waits for the next frame.
  function showFormAgain() {
    submission.dismiss();
    requestAnimationFrame(() => form.current?.focus());
  }

  return (
    <div ref={element} className={classNames('registrationstep stepwithheader', className, customCSSClass)}>
      <StepTitle />
      <section>
        {!formTemplateId && <ErrorState i18n="error.noform" />}
        {status === 'loading' && <Loader />}
        {status === 'error' && (
          <ErrorState
            className="errorformload"
            message={<AppTextLabel className="errormessage" i18n="error.dataload" />}
            onRetry={retry}
          />
        )}
        {isSending && (
          <div className="sending">
            <AppTextLabel component="div" className="message" i18n="registration.sending" />
            <Loader />
            <LeaveGuard when />
          </div>
        )}
        {outcome && <OutcomeMessage outcome={outcome} usescripts={usescripts} onRetry={showFormAgain} />}
        {templates && (
          // Hidden rather than removed, so that it comes back as it was after a failure.
          <div ref={form} hidden={isSending || Boolean(outcome)} tabIndex={-1}>
            {asksAgain && (
              <p className="captchaagain" role="alert">
                <AppTextLabel i18n="registration.captcha.again" />
              </p>
            )}
            {renderForm({
              ...stepFormProps(props, templates.formTemplate),
              id: 'registrationform',
              entityName: props.entity,
              entityTemplate: templates.entityTemplate,
              applyFor: properties?.applyTo,
              ...(asksAgain && { showGroup: captchaPage(groups) }),
              onGroupChanged: pageChanged,
              ...((outcome?.kind === 'confirmed' || outcome?.kind === 'alreadyregistered') && {
                // Nothing is left to save once the person is confirmed or turns out to be
                // registered, so leaving needs no warning. After a refusal or a failure the form's
                // usual check stays in force.
                hasUnsavedChanges: () => false,
              }),
            })}
          </div>
        )}
        {children}
      </section>
      <div className="clear" />
    </div>
  );
}
