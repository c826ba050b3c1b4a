import { isSameValue } from '#app/helpers/records/mergeChanges.ts';
import { pickFields } from '#app/helpers/records/pickFields.ts';
import { arraysEqual } from '#app/helpers/utils.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { cleanUpEntityValue, type FormModel, isPaged } from './formModel.ts';
import type { EntityFormProps } from './formTypes.ts';
import { applicableEntries } from './templates/applicableEntries.ts';
import { computeFrom } from './templates/computedProperties.ts';
import { FieldTypes } from './templates/fieldTypes.ts';
import { checkIfIsApplicable } from './templates/kinds.ts';

export interface EnteredValues {
  /** All that the record and the user say, whether or not the form still asks for it. */
  entered: OpenRecord;
  /** The user's part of it. */
  typed: OpenRecord;
  /** The record without the user's unsaved changes. */
  saved: OpenRecord;
}

export interface ReportedValues {
  /** What the form shows and its caller sends. */
  entity: OpenRecord;
  /** What the form has changed in it. A property stays in the patch, since the caller may have sent the last one. */
  patch: OpenRecord;
  computed: OpenRecord | null;
}

const withoutUndefined = (record: OpenRecord) => pickFields(record, (_key, value) => value !== undefined);

function keysOnForm(entity: OpenRecord, model: FormModel, props: EntityFormProps): Set<string> {
  const { applyFor, disableAppyFor } = props;
  const datacontext = { ...props.datacontext, entity };
  // A paged form shows all of its pages, one after the other.
  const groups = isPaged(props.showGroup)
    ? model.groups
    : model.groups.filter((group) => group.isApplicable(datacontext));
  const entries = applicableEntries(groups, datacontext, applyFor, disableAppyFor);
  return new Set(entries.map(({ key }) => key));
}

const questionsFor = ({ questions }: FormModel, { applyFor, disableAppyFor }: EntityFormProps) =>
  [...questions.values()].filter((question) => checkIfIsApplicable(question, applyFor, disableAppyFor));

/** The defaults with which the questions that a new record's form does not ask yet will appear. */
export function defaultsToCome(record: OpenRecord, model: FormModel, props: EntityFormProps): OpenRecord {
  if (record.id) return {};
  const onForm = keysOnForm(record, model, props);
  return Object.fromEntries(
    questionsFor(model, props)
      .filter(({ key, defaultValues }) => defaultValues && !onForm.has(key))
      .map(({ key, defaultValues }) => [key, defaultValues]),
  );
}

/** The record as its form shows it: a new one starts with the defaults of all questions. */
export function withoutUnaskedDefaults(record: OpenRecord, model: FormModel, props: EntityFormProps) {
  const defaults = defaultsToCome(record, model, props);
  return pickFields(record, (key, value) => !(key in defaults && isSameValue(value, defaults[key])));
}

/**
 * Derives what a form reports from what was entered. A question that is no longer asked takes its answer with it, as if
 * it had never been asked, and the computed properties are laid over the rest.
 */
export function reportedValues(
  { entered, typed, saved }: EnteredValues,
  lastPatch: OpenRecord,
  model: FormModel,
  props: EntityFormProps,
): ReportedValues {
  const onSavedForm = keysOnForm(saved, model, props);
  const stored = withoutUnaskedDefaults(saved, model, props);
  /** The value of a question that is not asked: the record's own, if that was saved without being asked for. */
  const unanswered = (key: string) => (onSavedForm.has(key) ? undefined : stored[key]);
  const answeredKeys = questionsFor(model, props)
    .map(({ key }) => key)
    .filter((key) => !isSameValue(entered[key], unanswered(key)));

  // A request that lacks a property leaves the saved one alone, so these are emptied instead. A form that stays after a
  // save cannot tell which of its properties were in it.
  const mayBeSaved = Object.keys({
    ...pickFields(stored, (_key, value) => value != null),
    ...(props.hasUnsavedChanges && lastPatch),
  });

  function reportWithout(dropped: readonly string[]): ReportedValues {
    const answers = { ...entered, ...Object.fromEntries(dropped.map((key) => [key, unanswered(key)])) };
    const emptied = Object.fromEntries(
      mayBeSaved
        .filter((key) => answers[key] === undefined)
        .map((key) => [key, model.questions.get(key)?.type === FieldTypes.checkbox ? false : null]),
    );
    const cleaned = cleanUpEntityValue({ ...answers, ...emptied }, model);
    const computed = computeFrom(cleaned, props.computedProperties);
    const applied = props.applyComputedProperties ? computed : null;
    // Without applying them, a form still shows those that the record has brought along.
    const laidOver = applied ?? pickFields(computed, (key, value) => isSameValue(value, saved[key]));
    const entity = withoutUndefined({ ...cleaned, ...laidOver });
    const patch = {
      ...pickFields(entity, (key) => key in lastPatch),
      ...pickFields(typed, (key) => !dropped.includes(key)),
      ...pickFields(emptied, (key) => !(key in laidOver)),
      ...applied,
    };
    return { entity, patch: withoutUndefined(patch), computed };
  }

  let dropped: string[] = [];
  for (let round = 0; ; round++) {
    const report = reportWithout(dropped);
    const onForm = keysOnForm(report.entity, model, props);
    const last = dropped;
    // Other questions may depend on a dropped answer. One whose own question comes back without it is kept in the end.
    dropped = answeredKeys.filter(
      (key) => !onForm.has(key) && (round < answeredKeys.length || last.includes(key)),
    );
    if (arraysEqual(dropped, last)) return report;
  }
}
