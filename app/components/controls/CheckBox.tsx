import './CheckBox.css';
import { useState } from 'react';
import { delay } from '#app/helpers/async/delay.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { Loader } from './Loader.tsx';

export interface CheckBoxProps {
  value: boolean;
  readOnly?: boolean | undefined;
  /** A spinner is shown while the returned promise is pending. */
  onChange?: ((value: boolean) => unknown) | undefined;
  /** Minimum spinner duration in milliseconds: a brief flash looks like a glitch. */
  loadingMinMsDelay?: number | undefined;
  ariaLabel?: string | undefined;
}

const defaultDelay = 1000;

/** A checkbox whose change handler may be asynchronous. */
export function CheckBox({ value, readOnly, onChange, loadingMinMsDelay, ariaLabel }: CheckBoxProps) {
  const [isLoading, setLoading] = useState(false);

  async function change() {
    const result = onChange?.(!value);
    if (!(result instanceof Promise)) return;
    setLoading(true);
    try {
      await Promise.all([result, delay(loadingMinMsDelay || defaultDelay)]);
    } catch (error) {
      getLogger('UI').error('the change of a check box failed', error);
    }
    setLoading(false);
  }

  return (
    <span className="checkbox">
      {/* biome-ignore lint/a11y/useSemanticElements: an input can't contain the spinner, and the focus must be kept */}
      <button
        type="button"
        role="checkbox"
        aria-checked={value}
        aria-busy={isLoading}
        aria-label={ariaLabel}
        aria-readonly={readOnly}
        className={classNames(
          'checkbox-icon clickable',
          isLoading ? 'checkbox-loading' : value && 'checkbox-checked',
        )}
        onClick={readOnly || isLoading ? undefined : change}
      >
        {isLoading ? (
          <Loader component="span" message="" />
        ) : (
          value && <span className="tick velmar-checked" />
        )}
      </button>
    </span>
  );
}
