/*
 * Renders the end of a registration: a message followed by the organiser's links. The message
 * comes from the step's html, else from its item template, else from the end text of the step that
 * created the person. Since nothing follows, the hooks for leaving and for the next visit are on
 * unconditionally.
 */
import './contentSteps.css';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useNextVisit } from '#app/forms/useNextVisit.ts';
import { nonEmptyLabel } from '#app/helpers/texts/textIn.ts';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import { useBackLeaves } from '../engine/useBackLeaves.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { StepItemTemplate } from './StepItemTemplate.tsx';
import { useInjectedValues } from './useInjectedValues.ts';

/** The closing message of a registration, with its links. */
export function PersonCreateFinal(props: RegistrationStepProps) {
  useBackLeaves(props, true);
  useNextVisit(true, props.openAfresh);
  const { step } = props.step;
  // The list in the properties wins over the one on the step itself, even when it is empty,
  // because only null or undefined falls through.
  const actions = step.properties?.registerActions ?? step.registerActions ?? [];
  return (
    <div className="createperson-final">
      <Message {...props} />
      <div className="bloc-actions">
        {actions.map(({ label, link }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: actions have no ids and are never reordered
          <AppLink key={`action.link${index}`} role="button" link={link}>
            <DynLabel i18n={label} displayLanguage={props.displayLanguage} />
          </AppLink>
        ))}
      </div>
    </div>
  );
}

function Message(props: RegistrationStepProps) {
  const { data, displayLanguage: language = '' } = props;
  const { html: written, template } = props.step.step.properties ?? {};
  const html = nonEmptyLabel(written);
  const values = useInjectedValues(data);
  // The template gets the whole registration data as its item, not just the person as in
  // FreeContentStep.
  if (!html && template) return <StepItemTemplate {...props} item={data} />;
  const creation = props.properties.steps?.find(({ type }) => type === 'personcreate');
  // This fallback exists only in the display language and is wrapped below as a label with that
  // single language. Without it the message is left out and the links still show.
  const endText = creation?.labels?.[language]?.['registration.end'];
  if (!html && !endText) return null;
  return (
    <DynLabel component="div" className="message" i18n={html ?? { [language]: endText }} inject={values} />
  );
}
