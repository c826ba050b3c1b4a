/*
 * Turns a style panel into a function that opens it in a popover and promises the resulting style.
 * While the popover is open, edits replace a working style in its own state, and the caller sees
 * nothing of them until a button completes it. One factory serves the plain panel and the panel
 * for a button's states, and getEditor chooses between the two by name.
 */
import { type ComponentType, useState } from 'react';
import type { DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { DialogButton, EditorDialog } from '../controls/EditorDialog.tsx';
import type { StyleEditFlags } from '../shared/editorProps.ts';
import { ButtonStyleEditorPanel } from './ButtonStyleEditorPanel.tsx';
import { StyleEditorPanel, type StylePanelProps } from './StyleEditorPanel.tsx';

/** Makes the function that opens a panel in a popover. Cancel resolves with the style as it was given. */
function stylePopover<Style extends object>(Panel: ComponentType<StylePanelProps<Style>>) {
  // onChange is left out because StyleEditor passes its own to the panel; the caller gets the
  // result through onCompleted.
  type Props = Omit<StylePanelProps<Style>, 'onChange'> & DismissProps<Style | null>;

  function StyleEditor({ onCompleted, ...panel }: Props) {
    // Starts as the given object itself, not a copy, so Apply without an edit returns the same
    // identity. A missing style starts as an empty object.
    const [working, setWorking] = useState(panel.style ?? ({} as Style));
    const footer = (
      <>
        <DialogButton i18n="actions.cancel" onClick={() => onCompleted(panel.style)} />
        {!panel.readOnly && (
          <DialogButton i18n="actions.apply" important onClick={() => onCompleted(working)} />
        )}
      </>
    );
    return (
      <EditorDialog className="styleeditor" footer={footer}>
        <Panel {...panel} style={working} onChange={setWorking} />
      </EditorDialog>
    );
  }

  return (
    popovermgr: PopoverManagerHandle,
    target: Element,
    style: Style | null | undefined,
    palette?: readonly string[] | null,
    edited?: StyleEditFlags | null,
    readOnly?: boolean,
  ): Promise<Style | null | undefined> =>
    popovermgr.popoverPortal(target, StyleEditor, { style, palette, edited, readOnly }, 'styleeditorpopover');
}

export const editStyle = stylePopover(StyleEditorPanel);
export const editButtonStyle = stylePopover(ButtonStyleEditorPanel);

/**
 * Any name other than the two gives undefined, so callers need to check before calling the result.
 */
export function getEditor(name: string) {
  if (name === 'style') return editStyle;
  return name === 'button' ? editButtonStyle : undefined;
}
