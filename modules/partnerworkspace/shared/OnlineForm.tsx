/*
 * Loads the entity's field template and the published form template, then hands both to
 * `FormWithSave`. Until they are there, a loading state with a retry takes the form's place. This
 * order matters because `FormWithSave` takes its initial value only when it mounts. Saving is left
 * to the caller's `onValidate`, which is passed through.
 */
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import { entityFormTemplateApi } from '#app/data/endpoints/entityFormTemplateApi.ts';
import { eventFrontApi } from '#app/data/endpoints/eventFrontApi.ts';
import { getDefaultValues } from '#app/forms/templates/defaultValues.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { FormWithSave, type SaveFormOptions } from './FormWithSave.tsx';

export interface OnlineFormProps extends SaveFormOptions {
  requestManagers: RequestManagers;
  formTemplateId: string | undefined;
  /** Without it, the form starts from the default values. */
  entityValue?: OpenRecord | null;
  defaultValues?: OpenRecord;
}

async function loadTemplates(rm: RequestManagers, entityName: string, formTemplateId: string | undefined) {
  // Thrown inside the async function, so it ends up as a failed load and not as an error during
  // rendering.
  if (!formTemplateId) throw new Error(`no form template is configured for "${entityName}"`);
  // Both requests run at the same time; if either fails the whole load fails, and a retry sends
  // both again.
  const [entityTemplate, published] = await Promise.all([
    eventFrontApi.fieldtemplate(rm, entityName),
    entityFormTemplateApi.get(rm, formTemplateId, 'published'),
  ]);
  // Only a missing `fields` or `template` is refused; an empty list of fields passes.
  if (!entityTemplate?.fields || !published?.template)
    throw new Error(`the form template "${formTemplateId}" or its field template is empty`);
  // The two names match the props of `FormWithSave`, into which this object is spread.
  return { entityTemplate, formTemplate: published.template };
}

/** Edits a record through templates that are fetched each time the form opens. The caller sends the result. */
export function OnlineForm({ requestManagers, formTemplateId, entityValue, ...options }: OnlineFormProps) {
  const { entityName, className } = options;
  const { status, value, retry } = useAsync(
    () => loadTemplates(requestManagers, entityName, formTemplateId),
    [requestManagers, entityName, formTemplateId],
  );
  if (!value) {
    return (
      <div className={classNames('onlineform', status, className)}>
        <section className={options.sectionClassName}>
          <LoadingState status={status} retry={retry} />
        </section>
      </div>
    );
  }
  // With an existing record the defaults do not fill its gaps in the initial value; they are only
  // passed on as `defaultValues`, where the patch starts.
  const defaultValues = getDefaultValues(value.formTemplate.groups, options.defaultValues);
  return (
    <FormWithSave
      {...options}
      {...value}
      className={classNames('onlineform', className)}
      initialValue={entityValue ?? defaultValues}
      defaultValues={defaultValues}
    />
  );
}
