import './DynamicFieldWrapper.css';
import { type MouseEventHandler, type ReactNode, useContext, useId } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { checkIfIsMandatory } from '../templates/kinds.ts';
import { FieldErrorsContext } from './FieldErrorsContext.ts';

/** Ties a group of controls, or a button, to the field's label, help texts and errors. */
export interface GroupAria {
  'aria-labelledby': string | undefined;
  'aria-describedby': string | undefined;
}

/** The same for an input or a radio group, which can also be invalid or required. */
export interface ControlAria extends GroupAria {
  'aria-invalid': true | undefined;
  'aria-required': true | undefined;
}

export interface DynamicFieldWrapperProps extends Omit<FieldEditorProps, 'onChange'> {
  labelHtmlFor?: string;
  /** The id of the control that the label leads to; takes precedence over `labelHtmlFor`. */
  labelId?: string;
  labelIsAfter?: boolean;
  labelClassName?: string;
  labelOnClick?: MouseEventHandler<HTMLElement>;
  className?: string;
  /** As a function, it receives the attributes to spread on the control. */
  children?: ReactNode | ((control: ControlAria, group: GroupAria) => ReactNode);
}

/** Renders a field's label, mandatory mark, description and remark around its control. */
export function DynamicFieldWrapper(props: DynamicFieldWrapperProps) {
  const { entityFieldFormTemplate: field, displayLanguage, labelIsAfter, children } = props;
  const id = useId();
  const errorsId = useContext(FieldErrorsContext);
  const isMandatory =
    checkIfIsMandatory(field, props.applyFor, props.disableAppyFor) || Boolean(field.requiredValue);
  const labelTextId = field.labels ? `${id}label` : undefined;
  const descriptionId = field.descriptions ? `${id}description` : undefined;
  const remarkId = field.remarks ? `${id}remark` : undefined;

  const group: GroupAria = {
    'aria-labelledby': labelTextId,
    'aria-describedby': [errorsId, descriptionId, remarkId].filter(Boolean).join(' ') || undefined,
  };
  const control: ControlAria = {
    ...group,
    'aria-invalid': errorsId ? true : undefined,
    'aria-required': isMandatory || undefined,
  };

  const caption = (
    <>
      {labelTextId && (
        // biome-ignore lint/a11y/useKeyWithClickEvents: the click only repeats that of the control, which has the focus
        <label
          htmlFor={props.labelId ?? props.labelHtmlFor}
          className={props.labelClassName}
          onClick={props.labelOnClick}
        >
          <DynLabel
            id={labelTextId}
            className="labeltext"
            i18n={field.labels}
            displayLanguage={displayLanguage}
          />
          {isMandatory && <span className="requiredmark" aria-hidden="true" />}
        </label>
      )}
      {descriptionId && (
        <DynLabel
          component="div"
          id={descriptionId}
          className="description"
          i18n={field.descriptions}
          displayLanguage={displayLanguage}
        />
      )}
    </>
  );

  return (
    <div className={classNames('fieldwrapper', labelIsAfter && 'labelafter', props.className)}>
      {!labelIsAfter && caption}
      {typeof children === 'function' ? children(control, group) : children}
      {labelIsAfter && caption}
      {remarkId && (
        <DynLabel
          component="div"
          id={remarkId}
          className="remark"
          i18n={field.remarks}
          displayLanguage={displayLanguage}
        />
      )}
    </div>
  );
}
