import './Toggle.css';
import { type MouseEvent, useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';

export interface ToggleProps {
  /** Overrides the internal state on every parent render; clicks change the state in between. */
  checked?: boolean | undefined;
  defaultChecked?: boolean | undefined;
  readOnly?: boolean | undefined;
  onChange(checked: boolean): void;
  ariaLabel?: string | undefined;
}

export function Toggle(props: ToggleProps) {
  const { readOnly, onChange, ariaLabel } = props;
  const [state, setState] = useState({ props, checked: Boolean(props.checked ?? props.defaultChecked) });
  const [hasFocus, setFocus] = useState(false);
  let { checked } = state;
  // A new props object means that the parent has re-rendered.
  if (state.props !== props) {
    checked = props.checked ?? checked;
    setState({ props, checked });
  }

  const flip = (event: MouseEvent) => {
    event.stopPropagation();
    // An enclosing label would click the input a second time. The input's own click is not prevented, because the
    // browser would then revert its checked state.
    if (!(event.target instanceof HTMLInputElement)) event.preventDefault();
    setState({ props, checked: !checked });
    onChange(!checked);
  };
  return (
    // biome-ignore lint/a11y: the inner input handles the keyboard, and its clicks bubble here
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
            <path d="m1.5 5.5 3.5 3.5 7.5-7.5" fill="none" stroke="currentColor" strokeWidth="2.2" />
          </svg>
        </span>
        <span className="toggleswitch-track-x">
          <svg width="10" height="10" viewBox="0 0 10 10">
            <title>switch-x</title>
            <path d="m1.5 1.5 7 7m0-7-7 7" fill="none" stroke="#fff" strokeWidth="2.2" />
          </svg>
        </span>
      </span>
      <span className={classNames('toggleswitch-thumb', checked && 'bloc-lightborder bloc-accentbg')} />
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
