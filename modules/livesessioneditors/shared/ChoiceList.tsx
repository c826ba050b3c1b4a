/*
 * Lays out a picker's options as a list of buttons and marks the selected one with a check icon
 * and `aria-current`. A click is claimed first, then passed on to the entry's `onChoose`.
 */
import './ChoiceList.css';
import type { MouseEvent, ReactNode } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { claimClick } from '#app/components/controls/claimClick.ts';

/** The entries of a picker's popover. */
export function ChoiceList({ children }: { children: ReactNode }) {
  return <ul className="choicelist">{children}</ul>;
}

interface ChoiceProps {
  icon?: string;
  /**
   * False and absent look the same: `aria-current` is then left out, not set to "false".
   */
  selected?: boolean;
  /** The entry is busy while a returned promise is pending. */
  onChoose(): unknown;
  children: ReactNode;
}

export function Choice({ icon, selected, onChoose, children }: ChoiceProps) {
  function choose(event: MouseEvent) {
    claimClick(event);
    // Without the return, `AsyncButton` would get no promise to wait for.
    return onChoose();
  }

  return (
    <li>
      <AsyncButton className="plainbtn" aria-current={selected || undefined} onClick={choose}>
        {icon && <i className={icon} aria-hidden="true" />}
        <span>{children}</span>
        {selected && <i className="velmar-checked" aria-hidden="true" />}
      </AsyncButton>
    </li>
  );
}
