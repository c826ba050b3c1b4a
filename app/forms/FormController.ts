import { isSameValue, valuesOf } from '#app/helpers/records/mergeChanges.ts';
import { pickFields } from '#app/helpers/records/pickFields.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { type FormModel, templateErrors } from './formModel.ts';
import type {
  EntityFormProps,
  FieldChange,
  FieldHandlers,
  FieldValidationError,
  FormState,
} from './formTypes.ts';
import { defaultsToCome, reportedValues } from './reportedValues.ts';
import { computeFrom, withoutAdditions, withoutComputed } from './templates/computedProperties.ts';
import { FieldTypes } from './templates/fieldTypes.ts';
import { trimText } from './trimTexts.ts';
import { areSameErrors, isSameError } from './validation/compareErrors.ts';

/** Callers trim the texts that they send. */
const isSame = (value: unknown, other: unknown) =>
  value === other || isSameValue(trimText(value), trimText(other));

/** Keeps all that was entered in a form, and reports to the form's caller what the form shows of it. */
export class FormController {
  state: FormState = { isDirty: false, isValid: true, validations: [], isComputing: false };
  /** By field key, how often the form has replaced the value that an editor showed. */
  replacements: ReadonlyMap<string, number> = new Map();

  #props: EntityFormProps;
  #model: FormModel;
  /** Asks the view to render again. */
  readonly #render: () => void;

  /**
   * The caller's entity, or the one just reported if the form has not rendered since. An upload reports its file
   * and its end within one tick, and the second report must not bring back the entity without the file.
   */
  #entity: OpenRecord;
  /** What the record and the user say, without the computed properties. It outlives its questions. */
  #entered: OpenRecord;
  #typed: OpenRecord;
  /** The record without unsaved changes: as the caller gave it, or as it was when the caller last had none. */
  #saved: OpenRecord;
  #patch: OpenRecord;
  #computed: OpenRecord | null;
  #pendingCount = 0;
  readonly #customErrors = new Map<string, FieldValidationError[]>();

  constructor(props: EntityFormProps, model: FormModel, render: () => void) {
    this.#props = props;
    this.#model = model;
    this.#render = render;
    this.#entity = props.entityValue ?? {};
    this.#saved = this.#entity;
    this.#entered = {
      ...defaultsToCome(this.#entity, model, props),
      ...withoutComputed(this.#entity, props.computedProperties),
    };
    this.#computed = computeFrom(this.#entered, props.computedProperties);
    this.#typed = props.defaultValues ?? {};
    this.#patch = this.#typed;
    this.state = { ...this.state, ...this.#validity(null) };
  }

  /** Takes the inputs of the latest render. */
  connect(props: EntityFormProps, model: FormModel): void {
    this.#props = props;
    this.#model = model;
    const entity = props.entityValue ?? {};
    this.#takeOver(entity);
    this.#entity = entity;
    if (this.state.isDirty && props.hasUnsavedChanges?.() === false) this.#saved = entity;
  }

  /** The caller passes back what was reported, which is less than what was entered. Any other value is its own. */
  #takeOver(entity: OpenRecord): void {
    const reported = [this.#entity, { ...this.#entity, ...this.#computed }];
    const changed = pickFields({ ...this.#entity, ...entity }, (key) =>
      reported.every((record) => !isSame(entity[key], record[key])),
    );
    if (Object.keys(changed).length === 0) return;
    const untyped = pickFields(changed, (key) => !(key in this.#typed));
    this.#entered = {
      ...this.#entered,
      ...valuesOf(changed, withoutComputed(entity, this.#props.computedProperties)),
    };
    this.#saved = { ...this.#saved, ...valuesOf(untyped, entity) };
  }

  readonly handlers: FieldHandlers = {
    onChange: (key, value) => this.#change(key ? [{ key, value }] : [], key || null),
    onChangeMultiple: (changes) => this.#change(changes, null),
    onComputing: (_key, work) => {
      const settle = () => this.#countPending(-1);
      work.then(settle, settle);
      this.#countPending(1);
    },
    onBlur: (key) => this.#props.onFieldBlur?.(key),
    addValidationError: async (key, error) => {
      this.#customErrors.set(key, [...(this.#customErrors.get(key) ?? []), error]);
    },
    removeValidationError: async (key, error) => {
      const errors = this.#customErrors.get(key) ?? [];
      const position = errors.findLastIndex((added) => isSameError(added, error));
      if (position >= 0) errors.splice(position, 1);
    },
    checkValidations: () => this.validate(),
  };

  validate(): void {
    this.#update(this.#validity(null));
    this.#props.onValidationChanged?.(this.state);
  }

  /** Takes values from outside the editors. They neither enter the patch nor make the form dirty. */
  fill(values: OpenRecord): void {
    this.#entered = { ...this.#entered, ...values };
    this.#saved = { ...this.#saved, ...values };
    this.#derive(values);
    this.#update(this.#validity(null));
    this.#report();
  }

  /** Whether leaving the form now would lose something. */
  hasUnsavedWork(): boolean {
    if (this.state.isComputing) return true;
    if (this.#props.hasUnsavedChanges?.() === false) return false;
    return this.state.isDirty && Object.keys(this.#patch).some((key) => this.#hasChanged(key));
  }

  #hasChanged(key: string): boolean {
    // An unticked box is as good as one that was never ticked, unlike the answer "No".
    const isBox = this.#model.questions.get(key)?.type === FieldTypes.checkbox;
    const valueIn = ({ [key]: value }: OpenRecord) => (isBox && value === false ? undefined : value);
    return !isSameValue(valueIn(this.#entity), valueIn(this.#saved));
  }

  #change(changes: readonly FieldChange[], changedKey: string | null): void {
    const reported = Object.fromEntries(changes.map(({ key, value }) => [key, value]));
    // An editor adds to the list that it shows, where the rules have already added theirs.
    const typed = Object.fromEntries(
      changes.map(({ key, value }) => [
        key,
        withoutAdditions(value, key, this.#entity, this.#props.computedProperties),
      ]),
    );
    this.#entered = { ...this.#entered, ...typed };
    this.#typed = { ...this.#typed, ...typed };
    this.#derive(reported);
    // Validated last, since a rule may fill or clear a mandatory field.
    this.#update({ isDirty: true, ...this.#validity(changedKey) });
    this.#report();
  }

  /** `shown` holds what the editors show already. */
  #derive(shown: OpenRecord): void {
    const values = { entered: this.#entered, typed: this.#typed, saved: this.#saved };
    const { entity, patch, computed } = reportedValues(values, this.#patch, this.#model, this.#props);
    const expected = { ...this.#entity, ...shown };
    const replaced = Object.keys({ ...expected, ...entity }).filter(
      (key) => !isSame(entity[key], expected[key]),
    );
    if (replaced.length > 0) {
      const counts = replaced.map((key) => [key, (this.replacements.get(key) ?? 0) + 1] as const);
      this.replacements = new Map([...this.replacements, ...counts]);
    }
    this.#entity = entity;
    this.#patch = patch;
    if (JSON.stringify(computed) !== JSON.stringify(this.#computed)) this.#computed = computed;
  }

  #countPending(step: 1 | -1): void {
    this.#pendingCount += step;
    const isComputing = this.#pendingCount > 0;
    if (isComputing === this.state.isComputing) return;
    this.#update({ isComputing });
    this.#report();
  }

  #getValidations(changedKey: string | null): FieldValidationError[] {
    return [
      ...(this.#props.customValidationsRules?.(this.#entity, changedKey) ?? []),
      ...templateErrors(this.#entity, this.#model, this.#props),
      ...[...this.#customErrors.values()].flat(),
    ];
  }

  #validity(changedKey: string | null): Pick<FormState, 'validations' | 'isValid'> {
    const found = this.#getValidations(changedKey);
    const validations = areSameErrors(found, this.state.validations) ? this.state.validations : found;
    return { validations, isValid: validations.length === 0 };
  }

  /** An unchanged state keeps its identity: a caller that stores it then doesn't render again, or loop. */
  #update(changes: Partial<FormState>): void {
    if (Object.entries(changes).every(([name, value]) => this.state[name as keyof FormState] === value))
      return;
    this.state = { ...this.state, ...changes };
    this.#render();
  }

  /** Renders even if the caller does not, so that a change which the caller refuses is forgotten. */
  #report(): void {
    this.#render();
    this.#props.onValueChanged?.(this.#entity, this.state, this.#patch, this.#computed);
  }
}
