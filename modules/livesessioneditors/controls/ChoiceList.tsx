/*
 * Renders the choices of a popover as a list of buttons, each reporting a click to its own
 * callback; neither component holds state.
 */
import './ChoiceList.css';
import type { MouseEvent, ReactNode } from 'react';

/** The entries of a picker's popover. */
export function ChoiceList({ children }: { children: ReactNode }) {
  return <ul className="choicelist">{children}</ul>;
}

interface ChoiceProps {
  icon?: string;
  selected?: boolean;
  onChoose(): void;
  children: ReactNode;
}

export function Choice({ icon, selected, onChoose, children }: ChoiceProps) {
  // React passes events up the component tree, even out of a portal, so an unstopped click would
  // also reach handlers around the picker.
  function choose(event: MouseEvent) {
    event.preventDefault();
    event.stopPropagation();
    onChoose();
  }

  return (
    <li>
      <button type="button" className="plainbtn" aria-current={selected || undefined} onClick={choose}>
        {icon && <i className={icon} aria-hidden="true" />}
        <span>{children}</span>
        {selected && <i className="velmar-checked" aria-hidden="true" />}
      </button>
    </li>
  );
}
