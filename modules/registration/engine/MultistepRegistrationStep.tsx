/*
 * Renders the component that was paired with the current step, under the step's title and
 * description. Both texts get values injected from the registration's data, and the step's labels
 * are offered to everything inside through a context. The props go on to the component unchanged,
 * including the operations with which it moves the registration.
 */
import './MultistepRegistrationStep.css';
import { useMemo } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { I18NResourcesContext } from '#app/components/labels/I18NResourcesContext.tsx';
import { labelsToResources } from '#app/components/labels/texts.ts';
import { CustomStyle } from '#app/components/theme/CustomStyle.tsx';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { useInjectedValues } from '../steps/useInjectedValues.ts';

/** The wrapper of every step: provides its texts, style sheet, title and description. */
export function MultistepRegistrationStep(props: RegistrationStepProps) {
  const { type, title, description, labels, customCSS } = props.step.step;
  // The capital letter matters: JSX would take a lowercase name for an HTML tag.
  const Step = props.step.definition.component;
  // Memoised so that the context keeps the same value until the labels change.
  const texts = useMemo(() => labelsToResources(labels), [labels]);
  const inject = useInjectedValues(props.data);
  return (
    <I18NResourcesContext resources={texts}>
      <div className={`registrationstepwrapper ${type}`}>
        <CustomStyle style={customCSS} />
        {title && (
          <DynLabel
            component="h3"
            className="registration-step-title bloc-accent"
            i18n={title}
            inject={inject}
          />
        )}
        {description && (
          <DynLabel
            component="p"
            className="registration-step-description"
            i18n={description}
            inject={inject}
          />
        )}
        <Step {...props} />
      </div>
    </I18NResourcesContext>
  );
}
