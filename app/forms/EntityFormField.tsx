/*
 * Turns one entry of a form into the props of its editor and decides when that editor has to
 * render again. The form builds a new view object at each render, from which a field picks its own
 * value, errors and replacement number by the descriptor's key. The comparison for memo reads
 * those same parts, so whatever else a built-in editor comes to depend on needs a check there too,
 * or the editor keeps showing the old state.
 */
import { memo, useMemo } from 'react';
import type { EntityFieldTemplate, EntityTemplate, OpenRecord } from '#app/types/records.ts';
import { customEditorOf } from './chooseEditor.ts';
import { DynamicFieldEditor } from './DynamicFieldEditor.tsx';
import { keyOfObject, keyText } from './formModel.ts';
import type { FieldValidationError, FormSnapshot } from './formTypes.ts';
import type { FieldDescriptor } from './templates/descriptorTypes.ts';
import { EntityFieldTypes, FieldTypes, lowerCaseType } from './templates/fieldTypes.ts';
import { findEntityField } from './templates/mergeTemplates.ts';
import { sortValuesList } from './templates/valuesLists.ts';
import type { SharedEditorProps } from './useSharedEditorProps.ts';
import { areSameErrors } from './validation/compareErrors.ts';

/** One render of a form, as its groups and fields see it. */
export interface FormView {
  shared: SharedEditorProps;
  snapshot: FormSnapshot & { datacontext: OpenRecord };
  entityTemplate: EntityTemplate;
  /** By field key. */
  errors: ReadonlyMap<string, readonly FieldValidationError[]>;
  /** By field key, a number that asks the editor to show its value again. */
  replacements: ReadonlyMap<string, number>;
}

export interface EntityFormFieldProps {
  form: FormView;
  descriptor: FieldDescriptor;
}

/**
 * One shared array, so a field without errors gets the same reference at each render.
 */
const noErrors: readonly FieldValidationError[] = [];
const choiceTypes: readonly string[] = [EntityFieldTypes.selectList, EntityFieldTypes.multiSelectList];

/** A reCAPTCHA's site key is in its form entry, or else in the entity field. */
function entityFieldOf({ form, descriptor }: EntityFormFieldProps): EntityFieldTemplate {
  const isSelfContained = descriptor.type === FieldTypes.recaptcha && descriptor.value;
  return (!isSelfContained && findEntityField(form.entityTemplate, descriptor.key)) || { ...descriptor };
}

/**
 * The editor's React key is its type, or "hidden", so a change of either mounts a new editor. Its
 * datatimestamp joins the form's stamp and the field's own number: "2/0" becomes "2/1" when this
 * field alone must show its value again.
 */
function Field({ form, descriptor }: EntityFormFieldProps) {
  const { shared, snapshot } = form;
  const fieldTemplate = entityFieldOf({ form, descriptor });
  const isChoice = choiceTypes.includes(lowerCaseType(fieldTemplate));
  const sorted = useMemo(() => {
    const { valuesList, valuesListSort } = descriptor;
    // Without a list to sort, the descriptor itself is passed on and keeps its identity; otherwise
    // a copy is made, as the form model still holds the original.
    if (!isChoice || !valuesList || !valuesListSort) return descriptor;
    return { ...descriptor, valuesList: sortValuesList(valuesList, valuesListSort, shared.displayLanguage) };
  }, [descriptor, isChoice, shared.displayLanguage]);

  const stored = snapshot.entityValue?.[descriptor.key];
  // A falsy key leaves the stored value as it is, so a false or a 0 still reaches the editor.
  const value = keyOfObject(stored) || stored;
  const validations = form.errors.get(descriptor.key) ?? noErrors;
  return (
    <DynamicFieldEditor
      key={descriptor.isHidden ? 'hidden' : descriptor.type}
      {...shared}
      {...snapshot}
      datatimestamp={`${shared.datatimestamp}/${form.replacements.get(descriptor.key) ?? 0}`}
      fieldTemplate={fieldTemplate}
      entityFieldFormTemplate={sorted}
      entityFieldValue={isChoice ? keyText(value) : value}
      validations={validations}
      hasErrors={validations.length > 0}
      isValid={validations.every(({ error }) => error !== 'invalid')}
    />
  );
}

function hasCustomEditor(props: EntityFormFieldProps): boolean {
  const { shared } = props.form;
  // Spares the lookup of the entity field for each field of a form that has no custom editors.
  if (!shared.customFormComponent && !shared.customComponentProvider) return false;
  return Boolean(
    customEditorOf(shared, {
      fieldTemplate: entityFieldOf(props),
      entityFieldFormTemplate: props.descriptor,
    }),
  );
}

/** A built-in editor depends on its own value and errors only; a custom one may read the whole entity. */
function rendersTheSame(
  { form: before, descriptor }: EntityFormFieldProps,
  next: EntityFormFieldProps,
): boolean {
  const { key } = descriptor;
  // The view differs at each render, so its parts are compared. The form state, the data context
  // and other fields' values are left out: a built-in editor may hold old ones.
  const after = next.form;
  return (
    descriptor === next.descriptor &&
    before.shared === after.shared &&
    before.snapshot.entityValue?.[key] === after.snapshot.entityValue?.[key] &&
    before.snapshot.entityValue?.id === after.snapshot.entityValue?.id &&
    before.replacements.get(key) === after.replacements.get(key) &&
    (before.errors === after.errors ||
      areSameErrors(before.errors.get(key) ?? noErrors, after.errors.get(key) ?? noErrors)) &&
    !hasCustomEditor(next)
  );
}

/** Builds the props of one field's editor. */
export const EntityFormField = memo(Field, rendersTheSame);
