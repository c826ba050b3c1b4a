/*
 * Renders one entity form inside a bloc. Once the store has request managers, the field template
 * and the published form template are fetched together and merged with a file input manager, and
 * the result feeds the paged form; a loader stands in until then. What the form hands over on
 * validation goes into state and is printed as JSON in a hidden element, where sentValues in
 * formHost.ts reads it.
 */
import { useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { entityFormTemplateApi } from '#app/data/endpoints/entityFormTemplateApi.ts';
import { eventFrontApi } from '#app/data/endpoints/eventFrontApi.ts';
import { eventFileInputManager } from '#app/forms/files/eventFileInputManager.ts';
import { PagedEntityForm } from '#app/forms/paged/PagedEntityForm.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';

/**
 * Kept outside the component, so that the form gets the same array on every render.
 */
const languages = ['en', 'fr'];

/** Shows a published form from the page given as "step" in the URL on, and prints what it would send. */
export default function BlocFormHost(
  props: BlocContentProps<{ entityName: string; formTemplateId: string }>,
) {
  const { entityName = '', formTemplateId = '' } = props.template.properties ?? {};
  const managers = useAppSelector(({ event }) => event.requestManagers);
  const [sent, setSent] = useState<object>();
  const { value: form } = useAsync(async () => {
    // Without managers the result stays undefined and the loader stays on screen. As managers is a
    // dependency, their arrival runs this again.
    if (!managers) return undefined;
    const [fields, record] = await Promise.all([
      eventFrontApi.fieldtemplate(managers, entityName),
      entityFormTemplateApi.get(managers, formTemplateId, 'published'),
    ]);
    // Spreading a missing record adds nothing, so the form then has fields and files but no
    // groups. The spread comes last, so a template key named fields or files would replace the one
    // before it.
    return { fields, files: eventFileInputManager(managers), ...record?.template };
  }, [managers, entityName, formTemplateId]);

  // A URL with step=2 gives showGroup 2; without the parameter, Number(null) gives 0, the first
  // page.
  return (
    <DynamicBloc {...props}>
      <div className="bloc-content" style={{ width: '100%', maxWidth: 760, marginInline: 'auto' }}>
        {form ? (
          <PagedEntityForm
            entityName={entityName}
            entityTemplate={form.fields}
            entityFormTemplate={form.groups}
            computedProperties={form.computedProperties}
            applyComputedProperties={form.applyComputedProperties}
            fileinputmanager={form.files}
            languages={languages}
            showGroup={Number(new URLSearchParams(location.search).get('step'))}
            addStepsToRoute="step"
            onFormValidated={(entity, patch, computed) => setSent({ entity, patch, computed })}
          />
        ) : (
          <Loader />
        )}
        {sent && (
          <output id="sent" hidden>
            {JSON.stringify(sent)}
          </output>
        )}
      </div>
    </DynamicBloc>
  );
}
