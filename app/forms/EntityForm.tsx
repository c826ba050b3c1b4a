import './EntityForm.css';
import {
  type SyntheticEvent,
  useEffect,
  useEffectEvent,
  useInsertionEffect,
  useLayoutEffect,
  useMemo,
  useReducer,
  useRef,
  useState,
} from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { ContainerQuery } from '#app/components/layout/ContainerQuery.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { EntityFormGroup } from './EntityFormGroup.tsx';
import { FormController } from './FormController.ts';
import { createFormModel, isPaged } from './formModel.ts';
import type { EntityFormProps, FieldValidationError } from './formTypes.ts';
import { LeaveGuard } from './leaving/LeaveGuard.tsx';
import { useBlurOnClick } from './useBlurOnClick.ts';
import { useSharedEditorProps } from './useSharedEditorProps.ts';
import { useStamp } from './useStamp.ts';

/** The form's DOM element, through which an organiser's script can fill it. */
export interface EntityFormElement extends HTMLElement {
  fillWith?(values: OpenRecord): void;
}

const query = { L: { minWidth: 700 } };
const increment = (count: number) => count + 1;

/** Enter in a form with a single text input would otherwise reload the page. */
const cancelSubmit = (event: SyntheticEvent) => event.preventDefault();

function byField(validations: readonly FieldValidationError[]) {
  const errors = new Map<string, FieldValidationError[]>();
  for (const error of validations) errors.set(error.field, [...(errors.get(error.field) ?? []), error]);
  return errors;
}

/** Edits an entity through its field template and, optionally, the groups of a form template. */
export function EntityForm(props: EntityFormProps) {
  const { entityTemplate, entityFormTemplate, entityValue, showGroup, reload } = props;
  const model = useMemo(
    () => createFormModel(entityTemplate, entityFormTemplate),
    [entityTemplate, entityFormTemplate],
  );
  const [, render] = useReducer(increment, 0);
  const [controller] = useState(() => new FormController(props, model, render));
  // Runs before every other effect, so an editor that reports from an effect meets the current props.
  useInsertionEffect(() => controller.connect(props, model));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the controller reads the props that trigger this
  useLayoutEffect(() => controller.validate(), [controller, model, reload, showGroup]);

  // Typed text is reported after a pause only.
  const [isTouched, touch] = useReducer(() => true, false);

  const element = useRef<EntityFormElement>(null);
  useBlurOnClick(element);

  const [fillCount, countFill] = useReducer(increment, 0);
  useLayoutEffect(() => {
    const form = element.current;
    if (!form) return undefined;
    form.fillWith = (values) => {
      countFill();
      controller.fill(values);
    };
    return () => {
      delete form.fillWith;
    };
  }, [controller]);

  const { translate } = useI18nResource();
  const scrollRequest = useStamp(props.scrollFirstErrorInView);
  const showWhatIsMissing = useEffectEvent(() => {
    // An upload that failed holds the form back too, until it is resumed or stopped.
    const error = element.current?.querySelector('.entityfield.has-error, .singlefile.failed');
    error?.scrollIntoView({ behavior: 'smooth', block: 'center' });
    if (!error && controller.state.isComputing) renderToast(translate('filefieldeditor.upload.pending'));
  });
  useEffect(() => {
    if (scrollRequest > 0) showWhatIsMissing();
  }, [scrollRequest]);

  const shared = useSharedEditorProps(
    props,
    controller.handlers,
    useStamp(props.datatimestamp, reload, fillCount),
  );
  const formState = controller.state;
  const errors = useMemo(() => byField(formState.validations), [formState.validations]);
  const mayHaveChanges = !props.forceReadOnly && (isTouched || formState.isDirty || formState.isComputing);
  const datacontext = { ...props.datacontext, entity: entityValue };
  const { replacements } = controller;
  const snapshot = { entityValue, formState, datacontext };
  const form = { shared, entityTemplate, errors, replacements, snapshot };

  return (
    <ContainerQuery
      ref={element}
      tagName="form"
      id={props.id}
      action="#"
      noValidate
      onSubmit={cancelSubmit}
      onInput={touch}
      className="entityform"
      query={query}
      stateName="entityform"
    >
      {model.groups.map(
        (group, index) =>
          (isPaged(showGroup) ? index === showGroup : group.isApplicable(datacontext)) && (
            <EntityFormGroup
              // biome-ignore lint/suspicious/noArrayIndexKey: groups need no key of their own and never move
              key={`formgroup${index}`}
              form={form}
              group={group}
              groupIndex={index}
              depth={0}
            />
          ),
      )}
      <LeaveGuard when={mayHaveChanges && (() => controller.hasUnsavedWork())} />
    </ContainerQuery>
  );
}
