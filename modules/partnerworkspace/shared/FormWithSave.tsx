/*
 * Puts a Save button under an entity form and tracks the record in three places: the state that is
 * rendered, a ref with the form's latest report and a ref with the value last saved. Each change
 * in the form updates the report and the state. Save reads the report, refuses an invalid or still
 * computing form, and passes trimmed values to the caller's `onValidate`, which does the request.
 * Success moves the saved value forward; failure shows a text in the footer and keeps the edits.
 */
import '../texts/register.ts';
import './FormWithSave.css';
import { type ReactNode, useContext, useRef, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { saveFailureTextKey } from '#app/components/overlays/failures.ts';
import { PopoverContext } from '#app/components/overlays/PopoverContext.ts';
import { useFailureText } from '#app/components/overlays/useFailureText.ts';
import { EntityForm } from '#app/forms/EntityForm.tsx';
import type { FormSettings, FormState } from '#app/forms/formTypes.ts';
import { computeAfresh } from '#app/forms/templates/computedProperties.ts';
import { trimTexts } from '#app/forms/trimTexts.ts';
import { useEventFormSettings } from '#app/forms/useEventFormSettings.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { changedFields, mergeChanges } from '#app/helpers/records/mergeChanges.ts';
import type { FormTemplate } from '#app/types/formTemplates.ts';
import type { EntityTemplate, OpenRecord } from '#app/types/records.ts';

type ChangeLatest = <Entity extends OpenRecord>(latest: Entity) => Entity;

export interface SaveFormOptions
  extends Pick<FormSettings, 'customComponentProvider' | 'customFormComponent'> {
  entityName: string;
  readOnly?: boolean;
  /**
   * Receives the valid entity and its changed fields, both with the computed properties. To save an existing record,
   * read it again and pass it to `changeLatest`, which lays the user's changes over it.
   */
  onValidate(value: OpenRecord, patch: OpenRecord, changeLatest: ChangeLatest): Promise<unknown>;
  className?: string;
  sectionClassName?: string;
  footerClassName?: string;
}

interface FormWithSaveProps extends SaveFormOptions {
  entityTemplate: EntityTemplate;
  formTemplate: FormTemplate | null | undefined;
  initialValue: OpenRecord;
  /** The initial content of the patch. */
  defaultValues: OpenRecord;
  /** Rendered above the form. */
  notice?: ReactNode;
}

/**
 * `state` is missing until the form first reports it, and `save` treats that like an invalid form.
 */
interface FormReport {
  value: OpenRecord;
  patch: OpenRecord;
  computed?: OpenRecord | null;
  state?: FormState;
}

/** An entity form of the current event that keeps its own value, with a save button. */
export function FormWithSave(props: FormWithSaveProps) {
  const { formTemplate, initialValue, defaultValues, readOnly } = props;
  const eventSettings = useEventFormSettings();
  const [entity, setEntity] = useState(initialValue);
  // A count and not a flag, so that each refused save passes a new number to
  // `scrollFirstErrorInView`. Above 0 the validations are shown, and they stay on.
  const [refusals, setRefusals] = useState(0);
  const [failureTextKey, setFailure] = useFailureText();
  const [isSaving, setSaving] = useState(false);
  // A save closes the modal, and what was typed meanwhile would be lost. On a page, it stays.
  const isInModal = useContext(PopoverContext) !== null;
  // A ref, because a text input reports its last keys during the click on Save.
  const report = useRef<FormReport>({
    value: initialValue,
    patch: defaultValues,
    computed: computeAfresh(initialValue, formTemplate?.computedProperties),
  });
  // The baseline both for finding unsaved changes and for the merge in `changeLatest`.
  const saved = useRef(initialValue);

  async function save() {
    // Read once at the start, so that input arriving during the request, possible on a page, still
    // counts as unsaved afterwards.
    const { value, patch, computed, state } = report.current;
    if (!state?.isValid || state.isComputing) return setRefusals((count) => count + 1);
    // Computed properties come last and win over a value of the same name.
    const edited = { ...value, ...computed };
    // Merges three versions: what differs between the saved and the edited record is the user's
    // change, and it goes over `latest`. Notes that a colleague added meanwhile are in `latest`
    // only and so survive. Call it before `onValidate` settles, because the baseline then moves to
    // the edited value and the user's changes would no longer count as such.
    const changeLatest: ChangeLatest = (latest) =>
      trimTexts(mergeChanges<OpenRecord>(saved.current, edited, latest)) as typeof latest;
    setFailure(undefined);
    setSaving(true);
    try {
      await props.onValidate(trimTexts(edited), trimTexts({ ...patch, ...computed }), changeLatest);
      // Not reached when the request fails, so the edits remain unsaved changes and the next
      // attempt merges from the old baseline.
      saved.current = value;
    } catch (error) {
      setFailure(saveFailureTextKey(error));
      // Thrown again so that the button's promise rejects too; otherwise the click would look like
      // a success to it.
      throw error;
    } finally {
      // Runs after a failure as well, or the section in a modal would stay inert.
      setSaving(false);
    }
  }

  return (
    <div className={classNames('formwithsave', props.className)}>
      <section className={props.sectionClassName} inert={isInModal && isSaving}>
        {props.notice}
        <EntityForm
          {...eventSettings}
          forceReadOnly={readOnly}
          entityName={props.entityName}
          entityTemplate={props.entityTemplate}
          entityFormTemplate={formTemplate?.groups}
          computedProperties={formTemplate?.computedProperties}
          applyComputedProperties={formTemplate?.applyComputedProperties}
          entityValue={entity}
          defaultValues={defaultValues}
          customComponentProvider={props.customComponentProvider}
          customFormComponent={props.customFormComponent}
          showValidations={refusals > 0}
          scrollFirstErrorInView={refusals}
          hasUnsavedChanges={() => Object.keys(changedFields(report.current.value, saved.current)).length > 0}
          onValueChanged={(value, state, patch, computed) => {
            // The ref changes at once, while the state waits for the next render; `save` must see
            // the newer of the two.
            report.current = { value, state, patch, computed };
            setEntity(value);
          }}
          onValidationChanged={(state) => {
            // Replaces only the validity in the current report; the value and the patch stay.
            report.current.state = state;
          }}
        />
      </section>
      <footer className={props.footerClassName}>
        <div className="middle" role="alert">
          {failureTextKey && <AppTextLabel i18n={failureTextKey} />}
        </div>
        {!readOnly && (
          <AsyncButton data-role="submit" onClick={save}>
            <AppTextLabel i18n="actions.save" />
          </AsyncButton>
        )}
      </footer>
    </div>
  );
}
