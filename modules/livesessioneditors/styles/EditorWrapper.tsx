/*
 * Puts a hover frame with a toolbar around its children, for editing their style or removing them.
 * Pointer events set one local state, from which the classes of the frame follow. The edit button
 * calls editItem if the host gives one; otherwise it opens the popover that getEditor finds for
 * `editor`, waits for its result and passes a changed style to onChange.
 */
import './EditorWrapper.css';
import { type CSSProperties, type MouseEvent, type ReactNode, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import { IconButton } from '../controls/IconButton.tsx';
import { useLatest } from '../controls/useLatest.ts';
import type { StyleEditFlags } from '../shared/editorProps.ts';
import type { ButtonStateStyles } from './ButtonStyleEditorPanel.tsx';
import { getEditor } from './stylePopovers.tsx';

type EditedStyle = CSSProperties & ButtonStateStyles;

export interface EditorWrapperProps {
  popovermgr: PopoverManagerHandle;
  className?: string;
  inline?: boolean;
  /** Shows the frame without a pointer over it. */
  allwaysVisible?: boolean;
  /** The text key of the frame's label. */
  tooltipi18n?: string;
  editor?: 'style' | 'button';
  style?: EditedStyle | null;
  palette?: readonly string[] | null;
  editable?: StyleEditFlags;
  readOnly?: boolean;
  onChange?(style: EditedStyle): void;
  /** Replaces the style popover. */
  editItem?(event: MouseEvent): void;
  removeItem?(): void;
  children?: ReactNode;
}

/** A frame with edit and delete buttons around the innermost editable element under the pointer. */
export function EditorWrapper(props: EditorWrapperProps) {
  const { popovermgr, editor = 'style', style, palette, editable, readOnly, editItem, removeItem } = props;
  // The innermost wrapper under the pointer is "hovered" and gets the toolbar class. An outer one
  // that the pointer entered without an over event of its own stays "activated".
  const [pointer, setPointer] = useState<'outside' | 'activated' | 'hovered'>('outside');
  // The popover can outlast several renders of the host, so the callback is read from here only
  // after the wait.
  const onChange = useLatest(props.onChange);

  // Over and out events bubble. Were they not stopped here, a pointer over an inner wrapper would
  // make the outer ones "hovered" too, and their toolbar classes would be set together.
  const track = (state: typeof pointer) => (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    setPointer(state);
  };

  async function edit({ currentTarget }: MouseEvent) {
    const edited = await getEditor(editor)?.(popovermgr, currentTarget, style, palette, editable, readOnly);
    // Cancel resolves with the very object that was passed in, as does Apply when nothing was
    // edited, so comparing identities is enough to skip a needless report. An empty result is
    // skipped as well.
    if (edited && edited !== style) onChange.current?.(edited);
  }

  const classes = classNames(
    props.className,
    pointer === 'activated' ? 'active' : (pointer === 'hovered' || props.allwaysVisible) && 'hover',
    props.inline && 'inline',
    pointer === 'hovered' && 'hover-toolbar',
    'clear editorwrapper',
  );
  return (
    <div
      className={classes}
      onPointerEnter={track('activated')}
      onPointerOver={track('hovered')}
      onPointerOut={track('outside')}
      onPointerLeave={track('outside')}
    >
      {props.children}
      <div className="editorwrapper-frame">
        {props.tooltipi18n && <AppTextLabel className="editorwrapper-label" i18n={props.tooltipi18n} />}
      </div>
      <div className="editorwrapper-toolbar">
        <IconButton
          icon="velmar-pencil"
          i18n="actions.edit"
          onClick={(event) => void (editItem ?? edit)(event)}
        />
        {removeItem && (
          <IconButton icon="velmar-trash" i18n="livesessioneditors.remove" onClick={() => removeItem()} />
        )}
      </div>
    </div>
  );
}
