import './Toggle.css';
import { type MouseEvent, useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';

export interface ToggleProps {
  /** The switch follows it where it is given, and its own clicks until the next time that it is. */
  checked?: boolean | undefined;
  defaultChecked?: boolean | undefined;
  readOnly?: boolean | undefined;
  onChange(checked: boolean): void;
  ariaLabel?: string | undefined;
}

/** A switch. */
export function Toggle(props: ToggleProps) {
  const { readOnly, onChange, ariaLabel } = props;
  const [state, setState] = useState({ props, checked: Boolean(props.checked ?? props.defaultChecked) });
  const [hasFocus, setFocus] = useState(false);
  let { checked } = state;
  // Another record means that the owner has drawn again.
  if (state.props !== props) {
    checked = props.checked ?? checked;
    setState({ props, checked });
  }

  const flip = (event: MouseEvent) => {
    event.stopPropagation();
    // A label around the switch would click the box once more. The box's own click is left to the browser, which
    // would put the box back where it was.
    if (!(event.target instanceof HTMLInputElement)) event.preventDefault();
    setState({ props, checked: !checked });
    onChange(!checked);
  };
  return (
    // biome-ignore lint/a11y: the box inside takes the keyboard, and its clicks come here
    <span
      className={classNames(
        'toggleswitch',
        checked && 'toggleswitch--checked',
        hasFocus && 'toggleswitch--focus',
        readOnly && 'toggleswitch--readonly',
      )}
      onClick={readOnly ? undefined : flip}
    >
      <span className={classNames('toggleswitch-track', checked && 'bloc-accentbg')}>
        <span className="toggleswitch-track-check">
          <svg width="14" height="11" viewBox="0 0 14 11">
            <title>switch-check</title>
            <path d="m1.5 5.5 3.5 3.5 7.5-7.5" fill="none" stroke="#fff" strokeWidth="2.2" />
          </svg>
        </span>
        <span className="toggleswitch-track-x">
          <svg width="10" height="10" viewBox="0 0 10 10">
            <title>switch-x</title>
            <path d="m1.5 1.5 7 7m0-7-7 7" fill="none" stroke="#fff" strokeWidth="2.2" />
          </svg>
        </span>
      </span>
      <span className={classNames('toggleswitch-thumb', checked && 'bloc-lightborder')} />
      <input
        type="checkbox"
        className="toggleswitch-screenreader-only"
        checked={checked}
        disabled={readOnly}
        aria-label={ariaLabel}
        onChange={() => {}}
        onFocus={() => setFocus(true)}
        onBlur={() => setFocus(false)}
      />
    </span>
  );
}
