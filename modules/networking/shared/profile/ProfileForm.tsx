import '../preferences/texts/register.ts';
import { useMemo } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { entityFormTemplateApi } from '#app/data/endpoints/entityFormTemplateApi.ts';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { EntityForm } from '#app/forms/EntityForm.tsx';
import { eventFileInputManager } from '#app/forms/files/eventFileInputManager.ts';
import type { EntityFormProps } from '#app/forms/formTypes.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { useAsync } from '#app/helpers/useAsync.ts';
import type { RequestManagers } from '#app/types/requests.ts';

const logger = getLogger('UI');

/** Undefined if the event has no such form. */
async function loadFormTemplate(managers: RequestManagers | null | undefined, id: string | undefined) {
  if (!managers || !id) {
    logger.warn('missing user profile form template');
    return undefined;
  }
  const record = await entityFormTemplateApi.get(managers, id, 'published');
  if (!record?.template) logger.error('invalid user profile form template');
  return record?.template;
}

export interface ProfileFormProps extends Partial<EntityFormProps> {
  formTemplateId: string | undefined;
}

/** The event's published form for a person. `useProfileDraft` provides its value and saves it. */
export function ProfileForm({ formTemplateId, ...formProps }: ProfileFormProps) {
  const { eventid, requestManagers: managers, data, detail } = useAppSelector(({ event }) => event);
  const fileinputmanager = useMemo(
    () => (managers ? eventFileInputManager(managers) : undefined),
    [managers],
  );
  const form = useAsync(() => loadFormTemplate(managers, formTemplateId), [managers, formTemplateId], {
    onError: (error) => logger.error('error getting form template ', error),
  });
  const personTemplate = findFieldTemplate(data, 'Person')?.template;

  if (form.status === 'loading') return <Loader />;
  if (form.status === 'error') return <ErrorState i18n="userprofile.requireconnexion" onRetry={form.retry} />;
  if (!form.value || !personTemplate) return <ErrorState />;
  return (
    <EntityForm
      eventid={eventid ?? undefined}
      entityName="Person"
      fileinputmanager={fileinputmanager}
      languages={detail?.configuration?.global?.supportedLanguages}
      entityTemplate={personTemplate}
      entityFormTemplate={form.value.groups}
      computedProperties={form.value.computedProperties}
      applyComputedProperties={form.value.applyComputedProperties}
      {...formProps}
    />
  );
}
