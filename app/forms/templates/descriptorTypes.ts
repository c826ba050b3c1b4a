import type { FormFieldTemplate, GroupLayout } from '#app/types/formTemplates.ts';
import type { EntityFieldTemplate, OpenRecord } from '#app/types/records.ts';

/** The kinds for which a form is filled. */
export type Kinds = readonly string[] | null | undefined;

interface Conditional {
  isApplicable(datacontext: OpenRecord, applyFor?: Kinds, disableApplyFor?: boolean): boolean;
}

/** Everything that editors and validation read about one field. */
export interface FieldDescriptor
  extends FormFieldTemplate,
    Pick<EntityFieldTemplate, 'mimeTypes' | 'applyTo' | 'isReadOnlyOnUpdate'> {
  fileTypes?: string;
}

/** An entity field merged with its form entry, or a "display" or "recaptcha" entry on its own. */
export interface ExtendedFieldsFormFieldTemplate extends FieldDescriptor, Conditional {}

export interface MergedGroup extends GroupLayout, Conditional {
  fields: ExtendedFieldsFormFieldTemplate[];
  groups?: MergedGroup[];
}
