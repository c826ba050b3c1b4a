/*
 * Looks up the item template that a step's properties name or contain and renders it with its
 * style for a given item. Event and user come from the store, while the data context and the texts
 * come from the step's props.
 */
import { CustomStyle } from '#app/components/theme/CustomStyle.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { getBlocTemplateFor } from '#app/pages/pageService.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';

interface StepItemTemplateProps extends Pick<RegistrationStepProps, 'step' | 'datacontext' | 'i18n'> {
  /**
   * Copied into a new object for the template, so a missing item is rendered as an empty one.
   */
  item: object | undefined;
}

/** Renders a step's own item template: a name, an inline template, or just its root node. */
export function StepItemTemplate({ step, item, datacontext, i18n }: StepItemTemplateProps) {
  const event = useAppSelector((state) => state.event);
  const user = useAppSelector((state) => state.user.currentUser);
  const config = getBlocTemplateFor(event.data, step.step.properties?.template);
  return (
    <>
      <CustomStyle style={config?.customCSS} />
      <ItemTemplate
        template={config?.template ?? (config as ItemTemplateNode | undefined)}
        data={{ ...item }}
        datacontext={datacontext}
        event={event}
        user={user}
        i18n={i18n}
      />
    </>
  );
}
