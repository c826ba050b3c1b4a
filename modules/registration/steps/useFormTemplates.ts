/*
 * Fetches a form's entity template and its form template as one value, so that a form never
 * receives one without the other. The hook runs the loading through `useAsync` and counts the
 * tries in its own state, which decides whether the caller still gets a retry function.
 */
import { useState } from 'react';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import type { FormTemplate } from '#app/types/formTemplates.ts';
import type { RegistrationDatasource } from '../registrationDatasource.ts';

const maxTries = 3;

/** Rejects when the id is missing or names no published template. */
export async function loadFormTemplate(
  datasource: RegistrationDatasource,
  formTemplateId: string | undefined,
): Promise<FormTemplate> {
  const record = formTemplateId ? await datasource.getFormTemplate(formTemplateId) : undefined;
  // An empty id takes this path too, without a request, because it is falsy.
  if (!record?.template) throw new Error(`there is no form template "${formTemplateId}"`);
  return record.template;
}

/** Loads the templates of one form. `retry` is undefined once three tries have been made. */
export function useFormTemplates(
  datasource: RegistrationDatasource,
  entityName: string,
  formTemplateId: string | undefined,
) {
  const [tries, setTries] = useState(1);
  const { status, value, retry } = useAsync(
    async () => {
      // Both requests start together, and a failure of either rejects the pair.
      const [entityTemplate, formTemplate] = await Promise.all([
        datasource.getEntityTemplate(entityName),
        loadFormTemplate(datasource, formTemplateId),
      ]);
      return { entityTemplate, formTemplate };
    },
    [datasource, entityName, formTemplateId],
    { enabled: Boolean(formTemplateId) },
  );
  const tryAgain = () => {
    setTries(tries + 1);
    retry();
  };
  // The first load counts as try 1, so after two retries `tries` is 3, `3 < 3` is false and no
  // further retry is offered.
  return { status, templates: value, retry: tries < maxTries ? tryAgain : undefined };
}
