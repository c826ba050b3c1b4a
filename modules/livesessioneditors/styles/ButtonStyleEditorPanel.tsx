/*
 * Lists the states of a button as headers, each of which unfolds a StyleEditorPanel. Which one is
 * open is local state, so opening a header closes the one before. The inner panel reports the
 * complete style of its state, which is put into a new object beside the untouched styles of the
 * other states and passed to onChange.
 */
import './ButtonStyleEditorPanel.css';
import { type CSSProperties, useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { CollapsiblePanel } from '../controls/CollapsiblePanel.tsx';
import { StyleEditorPanel, type StylePanelProps } from './StyleEditorPanel.tsx';

const states = [
  { state: 'standard', name: 'Standard' },
  { state: 'hover', name: 'Hover' },
  { state: 'active', name: 'Active' },
  { state: 'checked', name: 'Checked' },
] as const;

/**
 * Derived from the list above, so a state added there is also accepted as a key of the styles.
 */
type ButtonState = (typeof states)[number]['state'];

export type ButtonStateStyles = Partial<Record<ButtonState, CSSProperties>>;

/** One style panel per state of a button, of which at most one is open. */
export function ButtonStyleEditorPanel({ style, onChange, ...panel }: StylePanelProps<ButtonStateStyles>) {
  // Undefined means that all are folded, which is also the result of clicking the open header.
  const [open, setOpen] = useState<ButtonState>();
  return states.map(({ state, name }) => (
    <div key={state} className="buttonstate">
      <button
        type="button"
        className={classNames('buttonstate-header plainbtn', state === open && 'active')}
        aria-expanded={state === open}
        onClick={() => setOpen(state === open ? undefined : state)}
      >
        {name}
        <i className="velmar-chevron-right" aria-hidden="true" />
      </button>
      <CollapsiblePanel expanded={state === open}>
        <StyleEditorPanel
          {...panel}
          style={style?.[state]}
          onChange={(changed) => onChange({ ...style, [state]: changed })}
        />
      </CollapsiblePanel>
    </div>
  ));
}
