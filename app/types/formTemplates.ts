import type { FilterExpression } from './filters.ts';
import type { EntityFieldTemplate, OpenRecord } from './records.ts';
import type { Label, LanguageBag } from './texts.ts';

/** Lays out some of an entity's fields for one screen. */
export interface FormTemplate {
  groups?: FormTemplateGroup[];
  computedProperties?: ComputedPropertyRule[];
  /** The computed properties are written into the entity and the patch. */
  applyComputedProperties?: boolean;
}

export interface GroupLayout {
  key?: string;
  titles?: Label;
  descriptions?: Label;
  showIf?: FilterExpression[] | null;
  spaceAfter?: boolean;
  /** Gives the class "display-<display>". */
  display?: string;
}

export interface FormTemplateGroup extends GroupLayout, OpenRecord {
  fields?: FormFieldTemplate[];
  groups?: FormTemplateGroup[];
}

/** An option group of older form templates. */
export interface OptionGroup {
  labels?: Label;
  values?: Record<string, LanguageBag | null>;
}

/** The properties of an entity field that a form entry replaces when it sets them. */
export type OverridableProperties = Pick<
  EntityFieldTemplate,
  | 'labels'
  | 'placeholders'
  | 'descriptions'
  | 'remarks'
  | 'min'
  | 'max'
  | 'valuesList'
  | 'valuesListSort'
  | 'isLocalizable'
  | 'isMandatory'
  | 'isMandatoryFor'
>;

export interface FormFieldTemplate extends OverridableProperties {
  /** The key of the entity field; case-sensitive. */
  key: string;
  /** "field" for the entity field's own editor, "display" for texts only, or one of `FieldTypes`. */
  type?: string;
  regex?: string;
  isHidden?: boolean;
  isReadOnly?: boolean;
  /** Custom messages by error code. */
  validations?: Record<string, LanguageBag | undefined>;
  /** The only accepted value, such as the `true` of a box that must be ticked. */
  requiredValue?: unknown;
  /** The value that a new entity starts with. */
  defaultValues?: unknown;
  autoTrim?: boolean;
  /** Conditions on the form's data context, where the edited record is `entity`. */
  showIf?: FilterExpression[] | null;
  groups?: OptionGroup[];
  /** The site key of a "recaptcha" entry. */
  value?: string;
}

export interface ComputedAssignment {
  /** A dotted path. */
  name: string;
  /** "clear", "push", "pushDistinct" or "remove"; without one the value is set. */
  op?: string;
  val?: unknown;
  /** Aliases of `op` and `val`. */
  operator?: string;
  value?: unknown;
}

export interface ComputedPropertyRule {
  /** Conditions on the entity. */
  when?: FilterExpression[] | null;
  set?: ComputedAssignment[];
}
