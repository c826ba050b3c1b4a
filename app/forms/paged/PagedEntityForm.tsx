import './PagedEntityForm.css';
import { type ReactNode, useState } from 'react';
import { ignoreSecondClick } from '#app/components/controls/ignoreSecondClick.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { pickFields } from '#app/helpers/records/pickFields.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { EntityForm } from '../EntityForm.tsx';
import { createFormModel } from '../formModel.ts';
import type { EntityFormProps, FormState } from '../formTypes.ts';
import { captchaPage } from '../recaptcha/captchaKeys.ts';
import { withoutUnaskedDefaults } from '../reportedValues.ts';
import { computeAfresh } from '../templates/computedProperties.ts';
import { getDefaultValues } from '../templates/defaultValues.ts';
import { trimTexts } from '../trimTexts.ts';
import { usePageTurn } from '../usePageTurn.ts';
import { PagedEntityFormNavigation } from './PagedEntityFormNavigation.tsx';
import { useBackButton } from './useBackButton.ts';

export { PagedEntityFormNavigation };

export interface PagedEntityFormProps extends EntityFormProps {
  /** The index of the first page shown. */
  showGroup?: number | null;
  /** The query parameter that receives the page index, as a new history entry. A reload does not read it back. */
  addStepsToRoute?: string;
  className?: string;
  sectionClassName?: string;
  footerClassName?: string;
  onGroupChanged?(index: number): void;
  /** The last page was validated. Top-level texts are trimmed. */
  onFormValidated?(entity: OpenRecord, patch: OpenRecord, computed: OpenRecord): void;
  onCancel?(): void;
  /** Shown above the form. */
  children?: ReactNode;
}

interface Values {
  entity: OpenRecord;
  patch: OpenRecord;
  computed: OpenRecord | null;
}

/** The form may be validated as it is: from the start it holds what its pages show, and the rules apply. */
function withComputed(record: OpenRecord, changes: OpenRecord, props: PagedEntityFormProps): Values {
  const model = createFormModel(props.entityTemplate, props.entityFormTemplate);
  const entity = withoutUnaskedDefaults(record, model, { ...props, showGroup: 0 });
  const patch = pickFields(changes, (key) => key in entity);
  const computed = computeAfresh(entity, props.computedProperties);
  const applied = props.applyComputedProperties && computed;
  return applied
    ? { entity: { ...entity, ...applied }, patch: { ...patch, ...applied }, computed }
    : { entity, patch, computed };
}

function initialValues(props: PagedEntityFormProps): Values {
  const { entityValue, entityFormTemplate, defaultValues } = props;
  if (entityValue) return withComputed(entityValue, {}, props);
  const defaults = getDefaultValues(entityFormTemplate, defaultValues);
  return withComputed(defaults, defaults, props);
}

/** Shows a form one top-level group at a time, and moves on only from a valid page. */
export function PagedEntityForm(props: PagedEntityFormProps) {
  const { entityValue, entityFormTemplate } = props;
  const [values, setValues] = useState(() => initialValues(props));
  const [formState, setFormState] = useState<FormState>();
  const [requestedPage, setPage] = useState(props.showGroup ?? 0);
  const [showValidations, setShowValidations] = useState(false);
  const [scrollErrorInView, setScrollErrorInView] = useState(0);
  const [submissions, setSubmissions] = useState(0);

  const [givenEntity, setGivenEntity] = useState(entityValue);
  if (entityValue !== givenEntity) {
    setGivenEntity(entityValue);
    if (entityValue) setValues(withComputed(entityValue, values.patch, props));
  }

  const lastPage = (entityFormTemplate?.length ?? 0) - 1;
  // The first page often comes from a URL, and may not exist.
  const page = Math.max(0, Math.min(requestedPage || 0, lastPage));
  const isValid = formState?.isValid ?? false;

  const section = usePageTurn(page, (element) => {
    if (element.getBoundingClientRect().top < 0) element.scrollIntoView();
  });

  function turnTo(index: number) {
    // Leaving the page would stop its upload.
    if (formState?.isComputing) return;
    // Going back over a press on "Previous" leads forward, which takes a valid page.
    if (index === page || (index > page && !isValid)) return;
    setShowValidations(false);
    setPage(index);
    props.onGroupChanged?.(index);
  }

  const addToHistory = useBackButton(page, props.addStepsToRoute, turnTo, formState?.isComputing);

  function moveTo(index: number) {
    if (formState?.isComputing) return;
    turnTo(index);
    addToHistory(index);
  }

  function whenComplete(action: () => void) {
    if (isValid && !formState?.isComputing) {
      action();
    } else {
      setShowValidations(true);
      setScrollErrorInView(scrollErrorInView + 1);
    }
  }

  function submit() {
    if (!props.onFormValidated) return;
    const entity = trimTexts(values.entity);
    const patch = trimTexts(values.patch);
    setValues({ ...values, entity, patch });
    // The caller replaces the form, at once or after a request.
    ignoreSecondClick();
    props.onFormValidated(entity, patch, { ...values.computed });
    // The form may come back after a failure.
    setSubmissions(submissions + 1);
    const pageToRepeat = captchaPage(entityFormTemplate);
    if (pageToRepeat >= 0) setPage(pageToRepeat);
  }

  return (
    <div className={classNames('pagedentityform', props.className)}>
      <section ref={section} className={props.sectionClassName} tabIndex={-1}>
        {props.children}
        <EntityForm
          {...props}
          entityValue={values.entity}
          defaultValues={values.patch}
          showGroup={page}
          captchaStamp={submissions}
          showValidations={showValidations}
          scrollFirstErrorInView={scrollErrorInView}
          onValueChanged={(entity, state, patch, computed) => {
            setValues({ entity, patch, computed });
            setFormState(state);
            props.onValueChanged?.(entity, state, patch, computed);
          }}
          onValidationChanged={(state) => {
            setFormState(state);
            props.onValidationChanged?.(state);
          }}
        />
      </section>
      <footer className={props.footerClassName}>
        <PagedEntityFormNavigation
          formstate={formState}
          showPrevious={page > 0}
          showNext={page < lastPage}
          showValidate={page === lastPage}
          displayInvalidFormMessage={showValidations && !isValid}
          onPrevious={() => moveTo(page - 1)}
          onNext={() => whenComplete(() => moveTo(page + 1))}
          onValidate={() => whenComplete(submit)}
          onCancel={props.onCancel}
        />
      </footer>
    </div>
  );
}
