import './Field.css';
import { type ReactNode, useId } from 'react';
import { classNames } from '#app/helpers/classNames.ts';

/** The attributes that tie a control to its label, hint and error. They also suit a group, such as a radio group. */
export interface FieldControlProps {
  id: string;
  'aria-labelledby': string;
  'aria-describedby': string | undefined;
  'aria-invalid': true | undefined;
  'aria-required': true | undefined;
}

export interface FieldProps {
  label: ReactNode;
  hint?: ReactNode;
  /** Shown under the control, which it marks as invalid. */
  error?: ReactNode;
  required?: boolean | undefined;
  /** The id of the control; generated when omitted. */
  id?: string | undefined;
  className?: string | undefined;
  children(control: FieldControlProps): ReactNode;
}

/** A form control with its label, hint and error. */
export function Field({ label, hint, error, required, id, className, children }: FieldProps) {
  const baseId = useId();
  const controlId = id ?? `${baseId}control`;
  const labelId = `${baseId}label`;
  const hintId = hint ? `${baseId}hint` : undefined;
  const errorId = error ? `${baseId}error` : undefined;
  return (
    <div className={classNames('labelledfield', errorId && 'invalid', className)}>
      <label id={labelId} className="labelledfield-label" htmlFor={controlId}>
        {label}
        {required && <span className="labelledfield-required" aria-hidden="true" />}
      </label>
      {hintId && (
        <div id={hintId} className="labelledfield-hint">
          {hint}
        </div>
      )}
      {children({
        id: controlId,
        'aria-labelledby': labelId,
        'aria-describedby': [errorId, hintId].filter(Boolean).join(' ') || undefined,
        'aria-invalid': errorId ? true : undefined,
        'aria-required': required || undefined,
      })}
      {errorId && (
        <div id={errorId} className="labelledfield-error" role="alert">
          <i className="velmar-warning" aria-hidden="true" />
          <div>{error}</div>
        </div>
      )}
    </div>
  );
}
