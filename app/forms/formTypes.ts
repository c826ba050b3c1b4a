import type { ComponentType } from 'react';
import type { ComputedPropertyRule, FormTemplateGroup } from '#app/types/formTemplates.ts';
import type { EntityFieldTemplate, EntityTemplate, OpenRecord } from '#app/types/records.ts';
import type { I18nResource } from '#app/types/texts.ts';
import type { IFileInputManager } from './files/fileInputTypes.ts';
import type { FieldDescriptor, Kinds } from './templates/descriptorTypes.ts';

export interface FieldValidationError {
  /** The field's key. */
  field: string;
  /** The error code, shown as the text "fieldvalidation.<code>". */
  error: string;
  min?: number;
  max?: number;
}

export interface FormState {
  isDirty: boolean;
  isValid: boolean;
  validations: FieldValidationError[];
  /** An editor has work in progress, such as an upload: the entity must not be sent yet. */
  isComputing: boolean;
}

export interface FieldChange {
  key: string;
  value: unknown;
}

/** The props that a form passes on to every editor. */
export interface FormSettings {
  eventid?: string;
  /** "Person", "ExhibitorScan" … */
  entityName?: string;
  fileinputmanager?: IFileInputManager;
  /** The language of labels and values; a form defaults to the current one. */
  displayLanguage?: string;
  /** The event's languages, for localizable fields. */
  languages?: readonly string[];
  /** The scripts in the form's HTML texts run. */
  allowScripts?: boolean;
  forceReadOnly?: boolean;
  /** Every field shows its errors, not only those that have lost the focus. */
  showValidations?: boolean;
  applyFor?: Kinds;
  disableAppyFor?: boolean;
  /** A new value makes the editors reload what they show. */
  datatimestamp?: unknown;
  /** A new value asks for the captcha again. Needed after each sending, because its token counts once. */
  captchaStamp?: unknown;
  modalClassName?: string;
  modalThemeClassName?: string;
  /** Editors by field key in lower case. They take precedence over the provider and the built-in editors. */
  customFormComponent?: Record<string, FieldEditor | undefined>;
  customComponentProvider?(
    fieldTemplate: EntityFieldTemplate,
    entityFieldFormTemplate: FieldDescriptor,
    entityName: string | undefined,
  ): FieldEditor | null | undefined;
}

/** How an editor reports to its form. */
export interface FieldHandlers {
  onChange(key: string, value: unknown): void;
  onChangeMultiple(changes: readonly FieldChange[]): void;
  /** The form is computing until the promise settles. */
  onComputing(key: string, work: Promise<unknown>): void;
  onBlur(key: string): void;
  /** The error is included from the next validation on. */
  addValidationError(key: string, error: FieldValidationError): Promise<void>;
  removeValidationError(key: string, error: FieldValidationError): Promise<void>;
  checkValidations(): void;
}

/**
 * The parts of a form that differ after every change. Custom editors re-render with them. Built-in editors do
 * not, so they may read only the entity's id from here.
 */
export interface FormSnapshot {
  entityValue?: OpenRecord | null;
  formState?: FormState;
  /** The caller's data context, with the edited record as `entity`. */
  datacontext?: OpenRecord;
}

/** A form provides all of these. Most are optional, because an editor may also be used on its own. */
export interface FieldEditorProps extends FormSettings, FormSnapshot, Partial<FieldHandlers> {
  entityFieldFormTemplate: FieldDescriptor;
  /** The entity field; for a "recaptcha" entry, the entry itself. */
  fieldTemplate?: EntityFieldTemplate;
  /** A value that is an object with a key is given as that key. */
  entityFieldValue?: unknown;
  onChange: FieldHandlers['onChange'];
  /** Makes element ids unique. */
  entityFormId?: string;
  i18nhelper?: I18nResource;
  validations?: readonly FieldValidationError[];
  hasErrors?: boolean;
  /** None of the field's errors has the code "invalid". */
  isValid?: boolean;
}

export type FieldEditor = ComponentType<FieldEditorProps>;

export interface EntityFormProps extends FormSettings {
  id?: string;
  entityTemplate: EntityTemplate;
  /** Without groups, every field of the entity template is rendered. */
  entityFormTemplate?: readonly FormTemplateGroup[] | null;
  /** The caller owns the entity: it must pass back what `onValueChanged` reports. */
  entityValue?: OpenRecord | null;
  /** The initial content of the patch. */
  defaultValues?: OpenRecord | null;
  computedProperties?: readonly ComputedPropertyRule[] | null;
  applyComputedProperties?: boolean;
  customValidationsRules?(
    entity: OpenRecord,
    changedKey: string | null,
  ): readonly FieldValidationError[] | null | undefined;
  /** The index of the only top-level group that is rendered and validated. */
  showGroup?: number | null;
  /** Values that `showIf` conditions may read beside `entity`. */
  datacontext?: OpenRecord;
  /** A new value reloads the editors and validates again. */
  reload?: unknown;
  /**
   * Whether some change has not been saved yet: only then does leaving ask first. Needed by a form that stays after a
   * save, or whose changes are stored as they are made. Any other is compared with its first values.
   */
  hasUnsavedChanges?(): boolean;
  /** A new value scrolls to the first field that shows an error. */
  scrollFirstErrorInView?: unknown;
  /**
   * Both the entity and the patch say what the form shows. Without `applyComputedProperties`, `computed` is to be sent
   * with them. It keeps its identity as long as its content is the same.
   */
  onValueChanged?(
    entity: OpenRecord,
    formState: FormState,
    patch: OpenRecord,
    computed: OpenRecord | null,
  ): void;
  /** The form was validated as a whole. After a change, the errors come with `onValueChanged` instead. */
  onValidationChanged?(formState: FormState): void;
  onFieldBlur?(key: string): void;
}
