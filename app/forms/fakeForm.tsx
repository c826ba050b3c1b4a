/*
 * Renders an `EntityForm` for tests, with English texts and two languages. `renderForm` wraps the
 * form in `Owner`, which feeds each reported entity back as the next value, and records the
 * reports in mocks. The functions it returns change the props of the mounted form or read the
 * latest report. `field`, `entry` and `values` build the templates that go in.
 */
import '#app/testing/noLayout.ts';
import { render } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { vi } from 'vitest';
import { I18NStateContext } from '#app/components/labels/I18NStateContext.tsx';
import en from '#app/core/texts/en.json';
import type { FormFieldTemplate } from '#app/types/formTemplates.ts';
import type { EntityFieldTemplate } from '#app/types/records.ts';
import type { I18nState } from '#app/types/texts.ts';
import { EntityForm } from './EntityForm.tsx';
import type { EntityFormProps } from './formTypes.ts';

const english: I18nState = {
  defaultlng: 'fr',
  supported: ['en', 'fr'],
  currentLanguage: { en },
  currentLanguageCode: 'en',
  currentDateDisplayLanguageCode: 'en',
  isReady: true,
};

export const InEnglish = ({ children }: { children: ReactNode }) => (
  <I18NStateContext i18n={english}>{children}</I18NStateContext>
);

/** A field that is labelled with its key. */
export const field = (
  key: string,
  type = 'text',
  more: Partial<EntityFieldTemplate> = {},
): EntityFieldTemplate => ({ key, type, labels: { en: key }, ...more });

export const entry = (key: string, more: Partial<FormFieldTemplate> = {}): FormFieldTemplate => ({
  key,
  type: 'field',
  ...more,
});

export const values = (...keys: string[]) => keys.map((key) => ({ key, labels: { en: key } }));

/** Gives the reported entity back, as every caller must. */
function Owner(props: EntityFormProps) {
  // An edit counts only as long as `entityValue` is the very object it was made on. After a report
  // of { name: 'Ada' }, a new `datatimestamp` alone keeps 'Ada', but passing another `entityValue`
  // object drops the edit and shows that object.
  const [edited, setEdited] = useState<{ from: unknown; entity: EntityFormProps['entityValue'] }>();
  return (
    <EntityForm
      {...props}
      entityValue={edited && edited.from === props.entityValue ? edited.entity : props.entityValue}
      onValueChanged={(entity, ...rest) => {
        // The edit is stored with the value it started from, before the test's own handler hears
        // of it.
        setEdited({ from: props.entityValue, entity });
        props.onValueChanged?.(entity, ...rest);
      }}
    />
  );
}

/** Renders a form of these fields, laid out by the entries if there are any. */
export function renderForm(
  fields: EntityFieldTemplate[],
  entries?: FormFieldTemplate[],
  more: Partial<EntityFormProps> = {},
) {
  const onValueChanged = vi.fn<NonNullable<EntityFormProps['onValueChanged']>>();
  const onValidationChanged = vi.fn<NonNullable<EntityFormProps['onValidationChanged']>>();
  // `more` is spread last and can replace any default. A test that passes its own `onValueChanged`
  // this way gets nothing from `reported`, which reads the mock made here.
  const props = {
    entityTemplate: { fields },
    entityFormTemplate: entries && [{ fields: entries }],
    entityName: 'Person',
    languages: ['en', 'fr'],
    onValueChanged,
    onValidationChanged,
    ...more,
  };
  const { rerender, unmount } = render(<Owner {...props} />, { wrapper: InEnglish });
  return {
    onValueChanged,
    unmount,
    // The changes are written into `props` itself, so they add up: a later update still has the
    // values of the earlier ones. Rendering `Owner` again in the same place also keeps its state
    // and that of the editors.
    update: (changes: Partial<EntityFormProps>) => rerender(<Owner {...Object.assign(props, changes)} />),
    // Gives undefined as long as the form hasn't reported any validation.
    validated: () => onValidationChanged.mock.lastCall?.[0],
    // Names the four arguments of the latest report. Before the first one they are all undefined,
    // so an expectation fails with a readable difference instead of a thrown error.
    reported() {
      const [entity, state, patch, computed] = onValueChanged.mock.lastCall ?? [];
      return { entity, state, patch, computed };
    },
  };
}
