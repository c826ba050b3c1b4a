import type { FormTemplate } from '#app/types/formTemplates.ts';
import type { RegistrationInputs } from '../registrationTypes.ts';

/** The props that every form of a registration takes from its step and from its template. */
export const stepFormProps = (
  { event, fileinputmanager, displayLanguage }: RegistrationInputs,
  template: FormTemplate,
) => ({
  eventid: event.id,
  fileinputmanager,
  displayLanguage,
  languages: event.configuration?.global?.supportedLanguages,
  entityFormTemplate: template.groups,
  computedProperties: template.computedProperties,
  applyComputedProperties: template.applyComputedProperties,
});
