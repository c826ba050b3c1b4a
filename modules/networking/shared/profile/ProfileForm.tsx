/*
 * Shows the profile form of a person in two steps. `ProfileForm` loads the published template by
 * its id and covers the loading, failed and empty cases. `LoadedProfileForm` then joins that
 * template with the event's form settings and the event's own description of a person, and hands
 * all of it to `EntityForm`. Props that neither component uses itself pass through both to that
 * form.
 */
import '../preferences/texts/register.ts';
import { Loader } from '#app/components/controls/Loader.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { EntityForm } from '#app/forms/EntityForm.tsx';
import type { EntityFormProps } from '#app/forms/formTypes.ts';
import { useEventFormSettings } from '#app/forms/useEventFormSettings.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { type ProfileFormTemplate, useProfileFormTemplate } from './useProfileFormTemplate.ts';

export interface ProfileFormProps extends Partial<EntityFormProps> {
  formTemplateId: string | undefined;
}

/** The event's published form for a person. `useProfileDraft` provides its value and saves it. */
export function ProfileForm({ formTemplateId, ...formProps }: ProfileFormProps) {
  const form = useProfileFormTemplate(formTemplateId);
  if (form.status === 'loading') return <Loader />;
  if (form.status === 'error') return <ErrorState i18n="userprofile.requireconnexion" onRetry={form.retry} />;
  // Loading can succeed without a template. That case gets an error without a retry, unlike a
  // failed request.
  return form.value ? <LoadedProfileForm formtemplate={form.value} {...formProps} /> : <ErrorState />;
}

export interface LoadedProfileFormProps extends Partial<EntityFormProps> {
  formtemplate: ProfileFormTemplate;
}

export function LoadedProfileForm({ formtemplate, ...formProps }: LoadedProfileFormProps) {
  const { data } = useAppSelector(({ event }) => event);
  const eventSettings = useEventFormSettings();
  // The description of the person's fields comes from the event's data, not from the loaded
  // template. Without it no form can be built.
  const personTemplate = findFieldTemplate(data, 'Person')?.template;
  if (!personTemplate) return <ErrorState />;
  // `formProps` is spread last, so a caller can override the event settings and anything else set
  // here.
  return (
    <EntityForm
      {...eventSettings}
      entityName="Person"
      entityTemplate={personTemplate}
      entityFormTemplate={formtemplate.groups}
      computedProperties={formtemplate.computedProperties}
      applyComputedProperties={formtemplate.applyComputedProperties}
      {...formProps}
    />
  );
}
