import './OnOffToggle.css';
import { classNames } from '#app/helpers/classNames.ts';

export interface OnOffToggleProps {
  value: boolean;
  readOnly?: boolean | undefined;
  onChange?: ((value: boolean) => void) | undefined;
  ariaLabel?: string | undefined;
}

/** A switch labelled with its state, "ON" or "OFF". */
export function OnOffToggle({ value, readOnly, onChange, ariaLabel }: OnOffToggleProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: an input can't contain text
    <button
      type="button"
      role="checkbox"
      aria-checked={value}
      aria-label={ariaLabel}
      aria-readonly={readOnly}
      className={classNames('onofftoggle', !readOnly && 'clickable', value ? 'checked' : 'unchecked')}
      onClick={readOnly ? undefined : () => onChange?.(!value)}
    >
      {value ? 'ON' : 'OFF'}
    </button>
  );
}
