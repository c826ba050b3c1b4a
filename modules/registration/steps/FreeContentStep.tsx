/*
 * Shows an organiser's own content as a step, either through an item template or as a text filled
 * with the registration's values. With a step after it, it offers a button to go on. As the last
 * step it has no button and instead acts as the end of the registration, from which a new one can
 * be opened.
 */
import './contentSteps.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { CustomStyle } from '#app/components/theme/CustomStyle.tsx';
import { useBackButton } from '#app/forms/paged/useBackButton.ts';
import { useNextVisit } from '#app/forms/useNextVisit.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useBackLeaves } from '../engine/useBackLeaves.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { moveOn } from './RegistrationStepNavbar.tsx';
import { StepItemTemplate } from './StepItemTemplate.tsx';
import { useInjectedValues } from './useInjectedValues.ts';

export function FreeContentStep(props: RegistrationStepProps) {
  const { data, status, updateStatus } = props;
  const { customCSSClass, properties } = props.step.step;
  // A template takes precedence, and the html is then ignored. With neither, only the style and
  // the navigation remain.
  const { css, template, html } = properties ?? {};
  const values = useInjectedValues(data);
  useNextVisit(!status.hasNext, props.openAfresh);
  useBackLeaves(props, !status.hasNext);
  // On the last step the 0 turns this handler off, as going back is then left to useBackLeaves.
  useBackButton(status.hasNext ? status.currentStep : 0, undefined, (currentStep) =>
    updateStatus({ currentStep }),
  );
  return (
    <div className={classNames('registrationstep freecontentstep', customCSSClass)}>
      <CustomStyle style={css} />
      {template ? (
        <StepItemTemplate {...props} item={data.registered} />
      ) : (
        html && <DynLabel component="div" className="freecontent" i18n={html} inject={values} />
      )}
      {status.hasNext && (
        <div className="multistepnav">
          <button type="button" onClick={() => moveOn(props)}>
            <AppTextLabel i18n="step.next" />
          </button>
        </div>
      )}
    </div>
  );
}
