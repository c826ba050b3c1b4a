import { isSameValue } from '#app/helpers/mergeChanges.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { cleanUpEntityValue, type FormModel, templateErrors } from './formModel.ts';
import type {
  EntityFormProps,
  FieldChange,
  FieldHandlers,
  FieldValidationError,
  FormState,
} from './formTypes.ts';
import { reportTypedTexts } from './inputs/useDelayedReport.ts';
import { getComputedProperties } from './templates/computedProperties.ts';
import { allFields } from './templates/defaultValues.ts';
import { FieldTypes } from './templates/fieldTypes.ts';
import { areSameErrors, isSameError } from './validation/compareErrors.ts';

/** Keeps a form's patch, state and computed properties, and reports them to the form's caller. */
export class FormController {
  state: FormState = { isDirty: false, isValid: true, validations: [], isComputing: false };

  /**
   * The caller's entity, or the one just reported if the form has not rendered since. An upload reports its file
   * and its end within one tick, and the second report must not bring back the entity without the file.
   */
  private entity: OpenRecord;
  private patch: OpenRecord;
  private readonly initial: OpenRecord;
  private computed: OpenRecord | null = null;
  private pendingCount = 0;
  private readonly customErrors = new Map<string, FieldValidationError[]>();

  constructor(
    private props: EntityFormProps,
    private model: FormModel,
    /** Asks the view to render again. */
    private readonly render: () => void,
  ) {
    this.entity = props.entityValue ?? {};
    this.initial = this.entity;
    this.patch = props.defaultValues ?? {};
    this.state = { ...this.state, ...this.validity(null) };
  }

  /** Takes the inputs of the latest render. */
  connect(props: EntityFormProps, model: FormModel): void {
    this.props = props;
    this.model = model;
    this.entity = props.entityValue ?? {};
  }

  readonly handlers: FieldHandlers = {
    onChange: (key, value) => this.change(key ? [{ key, value }] : [], key || null),
    onChangeMultiple: (changes) => this.change(changes, null),
    onComputing: (_key, work) => {
      const settle = () => this.countPending(-1);
      work.then(settle, settle);
      this.countPending(1);
    },
    onBlur: (key) => this.props.onFieldBlur?.(key),
    addValidationError: async (key, error) => {
      this.customErrors.set(key, [...(this.customErrors.get(key) ?? []), error]);
    },
    removeValidationError: async (key, error) => {
      const errors = this.customErrors.get(key) ?? [];
      const position = errors.findLastIndex((added) => isSameError(added, error));
      if (position >= 0) errors.splice(position, 1);
    },
    checkValidations: () => this.validate(),
  };

  validate(): void {
    this.update(this.validity(null));
    this.props.onValidationChanged?.(this.state);
  }

  /** Takes values from outside the editors. They neither enter the patch nor make the form dirty. */
  fill(values: OpenRecord): void {
    this.entity = cleanUpEntityValue({ ...this.entity, ...values }, this.model);
    this.update(this.validity(null));
    this.report();
  }

  /** Whether leaving the form now would lose something. */
  hasUnsavedWork(): boolean {
    reportTypedTexts();
    if (this.state.isComputing) return true;
    const { hasUnsavedChanges } = this.props;
    if (hasUnsavedChanges) return hasUnsavedChanges();
    return this.state.isDirty && Object.keys(this.patch).some((key) => this.hasChanged(key));
  }

  private hasChanged(key: string): boolean {
    // An unticked box is as good as one that was never ticked, unlike the answer "No".
    const isBox = allFields(this.model.groups).some(
      (field) => field.key === key && field.type === FieldTypes.checkbox,
    );
    const valueIn = (record: OpenRecord) => (isBox ? record[key] === true : record[key]);
    return !isSameValue(valueIn(this.entity), valueIn(this.initial));
  }

  private change(changes: readonly FieldChange[], changedKey: string | null): void {
    const values = Object.fromEntries(changes.map(({ key, value }) => [key, value]));
    this.entity = cleanUpEntityValue({ ...this.entity, ...values }, this.model);
    this.patch = { ...this.patch, ...values };

    const computed = getComputedProperties(this.entity, this.props.computedProperties);
    if (JSON.stringify(computed) !== JSON.stringify(this.computed)) this.computed = computed;
    if (this.props.applyComputedProperties) {
      Object.assign(this.entity, this.computed);
      Object.assign(this.patch, this.computed);
    }

    // Validated last, since a rule may fill or clear a mandatory field.
    this.update({ isDirty: true, ...this.validity(changedKey) });
    this.report();
  }

  private countPending(step: 1 | -1): void {
    this.pendingCount += step;
    const isComputing = this.pendingCount > 0;
    if (isComputing === this.state.isComputing) return;
    this.update({ isComputing });
    this.report();
  }

  private getValidations(changedKey: string | null): FieldValidationError[] {
    return [
      ...(this.props.customValidationsRules?.(this.entity, changedKey) ?? []),
      ...templateErrors(this.entity, this.model, this.props),
      ...[...this.customErrors.values()].flat(),
    ];
  }

  private validity(changedKey: string | null): Pick<FormState, 'validations' | 'isValid'> {
    const found = this.getValidations(changedKey);
    const validations = areSameErrors(found, this.state.validations) ? this.state.validations : found;
    return { validations, isValid: validations.length === 0 };
  }

  /** An unchanged state keeps its identity: a caller that stores it then doesn't render again, or loop. */
  private update(changes: Partial<FormState>): void {
    if (Object.entries(changes).every(([name, value]) => this.state[name as keyof FormState] === value))
      return;
    this.state = { ...this.state, ...changes };
    this.render();
  }

  /** Renders even if the caller does not, so that a change which the caller refuses is forgotten. */
  private report(): void {
    this.render();
    this.props.onValueChanged?.(this.entity, this.state, this.patch, this.computed);
  }
}
