import './CheckBox.css';
import { useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { Loader } from './Loader.tsx';

export interface CheckBoxProps {
  value: boolean;
  readOnly?: boolean | undefined;
  /** The box shows that it works for as long as a returned promise runs. */
  onChange?: ((value: boolean) => unknown) | undefined;
  /** The least time for which it does, in milliseconds: a ring that only flashes looks like a fault. */
  loadingMinMsDelay?: number | undefined;
  ariaLabel?: string | undefined;
}

const defaultDelay = 1000;

/** A tick box whose change may take time. */
export function CheckBox({ value, readOnly, onChange, loadingMinMsDelay, ariaLabel }: CheckBoxProps) {
  const [isLoading, setLoading] = useState(false);

  async function change() {
    const result = onChange?.(!value);
    if (!(result instanceof Promise)) return;
    setLoading(true);
    try {
      await Promise.all([
        result,
        new Promise((resolve) => setTimeout(resolve, loadingMinMsDelay || defaultDelay)),
      ]);
    } catch (error) {
      getLogger('UI').error('the change of a check box failed', error);
    }
    setLoading(false);
  }

  return (
    <span className="checkbox">
      {isLoading ? (
        <span className="checkbox-icon checkbox-loading">
          <Loader component="span" message="" />
        </span>
      ) : (
        // biome-ignore lint/a11y/useSemanticElements: the ring that takes its place has its size and look
        <button
          type="button"
          role="checkbox"
          aria-checked={value}
          aria-label={ariaLabel}
          aria-readonly={readOnly}
          className={classNames('checkbox-icon clickable', value && 'checkbox-checked')}
          onClick={readOnly ? undefined : change}
        >
          {value && <span className="tick velmar-checked" />}
        </button>
      )}
    </span>
  );
}
