import './forms.css';
import { useCallback, useId, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { EntityForm } from '#app/forms/EntityForm.tsx';
import type { FormState } from '#app/forms/formTypes.ts';
import type { FormTemplate } from '#app/types/formTemplates.ts';
import type { EntityTemplate, OpenRecord } from '#app/types/records.ts';
import { stepFormProps } from '../../steps/stepFormProps.ts';
import type { PurchaseStepProps } from '../purchaseSteps.ts';
import { useInvalidNext } from '../usePurchaseNavigation.ts';

export type FormChanged = (values: OpenRecord, computed: OpenRecord | null) => void;

interface Props {
  step: PurchaseStepProps;
  entityName: 'Person' | 'Order';
  entityTemplate: EntityTemplate;
  formTemplate: FormTemplate;
  value: OpenRecord | undefined;
  showValidations: boolean;
  /** Each new value scrolls to the form's first error. */
  scrollFirstErrorInView: number;
  onChange: FormChanged;
  onStateChange(state: FormState): void;
}

/** The form of the buyer, of the order or of a ticket holder. */
export function PurchaseForm({ step, formTemplate, value, onChange, onStateChange, ...form }: Props) {
  return (
    <EntityForm
      {...form}
      {...stepFormProps(step, formTemplate)}
      id={useId()}
      entityValue={value}
      onValidationChanged={onStateChange}
      onValueChanged={(values, state, _patch, computed) => {
        onChange(values, computed);
        onStateChange(state);
      }}
    />
  );
}

/** Tracks the forms on screen, by key. A form is complete once it is valid and no upload of it is running. */
export function useFormStates({ stepmgr, templates }: PurchaseStepProps, shownKeys: readonly string[]) {
  const [complete, setComplete] = useState<Record<string, boolean>>({});
  const report = useCallback((key: string, { isValid, isComputing }: FormState) => {
    const isComplete = isValid && !isComputing;
    setComplete((known) => (known[key] === isComplete ? known : { ...known, [key]: isComplete }));
  }, []);
  const firstIncomplete = shownKeys.find((key) => !complete[key]);

  // By key, how often the form was the first to hold Next back.
  const [refusals, setRefusals] = useState<Record<string, number>>();
  useInvalidNext(stepmgr, () => {
    if (templates.status === 'error') return templates.retry();
    setRefusals((counts = {}) =>
      firstIncomplete ? { ...counts, [firstIncomplete]: (counts[firstIncomplete] ?? 0) + 1 } : counts,
    );
  });
  return {
    areComplete: firstIncomplete === undefined,
    isComplete: (key: string) => complete[key] === true,
    propsOf: (key: string) => ({
      showValidations: refusals !== undefined,
      scrollFirstErrorInView: refusals?.[key] ?? 0,
      onStateChange: (state: FormState) => report(key, state),
    }),
  };
}

/** Takes the place of the forms until their templates have loaded. */
export function MissingTemplates({ templates }: Pick<PurchaseStepProps, 'templates'>) {
  return templates.status === 'error' ? (
    <ErrorState i18n="registration.personpurchase.error.invalidsettings" onRetry={templates.retry} />
  ) : (
    <Loader />
  );
}
