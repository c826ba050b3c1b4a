/*
 * Shows a colour as a button that opens a popover in which it can be changed. The modal works on a
 * draft of its own and returns it through `save`; the button then shows the picked colour at once,
 * without waiting for the owner to pass it back. Closing only marks the popover as hidden, and the
 * next opening replaces it.
 */
import './ColorPicker.css';
import { type MouseEvent, type ReactNode, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { ColorPickerModal, type ColorPickerModalProps } from './ColorPickerModal.tsx';
import { ColorSwatch } from './ColorSwatch.tsx';

export interface ColorPickerProps extends Pick<ColorPickerModalProps, 'color' | 'palette' | 'useAlpha'> {
  id?: string;
  /** What the colour is for, as the button's accessible name. */
  label?: string;
  readOnly?: boolean;
  className?: string;
  hideColorLabel?: boolean;
  /** Shown instead of the colour's text. */
  children?: ReactNode;
  beforeShow?(): void;
  afterHide?(): void;
  /** Receives a hex colour, an rgba colour with `useAlpha`, "transparent", or the empty text for no colour. */
  onChange(color: string): void;
}

export function ColorPicker(props: ColorPickerProps) {
  const { id, label, color, palette, useAlpha, readOnly, className, hideColorLabel, children } = props;
  const { translate } = useI18nResource();
  // `given` is the prop that the shown colour was based on. The picked colour stays until the prop
  // changes, and then the prop wins.
  const [shown, setShown] = useState({ given: color, color });
  if (shown.given !== color) setShown({ given: color, color });
  // Each opening has its own popover: a closing one lingers, with its abandoned colour.
  const [popover, setPopover] = useState<{ key: number; anchor: Element; show: boolean }>();

  function open({ currentTarget }: MouseEvent) {
    props.beforeShow?.();
    // Keys run 1, 2, 3 and so on, so each opening mounts a modal whose draft starts from the
    // current prop. The anchor is `currentTarget`, the button itself, rather than the swatch or
    // label that was clicked.
    setPopover({ key: (popover?.key ?? 0) + 1, anchor: currentTarget, show: true });
  }

  function hide() {
    // The entry stays in the state with `show: false`, so that the popover remains mounted while
    // it closes.
    setPopover((current) => current && { ...current, show: false });
    props.afterHide?.();
  }

  function save(picked: string) {
    // Recording the present prop as `given` keeps the next render from resetting the picked
    // colour.
    setShown({ given: color, color: picked });
    hide();
    // No colour compares as the empty text, so clearing an already absent colour reports nothing.
    // `afterHide` has run by now, ahead of `onChange`.
    if (picked !== (color ?? '')) props.onChange(picked);
  }

  const name = label ?? translate('livesessionboard.behavioreditor.color.edit');
  return (
    <>
      <button
        id={id}
        type="button"
        className={classNames('colorpicker plainbtn', className)}
        aria-label={shown.color ? `${name} ${shown.color}` : name}
        aria-haspopup="dialog"
        disabled={readOnly}
        onClick={open}
      >
        <ColorSwatch color={shown.color ?? ''} />
        {children ??
          (!hideColorLabel && shown.color && <span className="colorpicker-label">{shown.color}</span>)}
      </button>
      {popover && (
        <Popover
          key={popover.key}
          className="colorpickermodal"
          show={popover.show}
          parent={popover.anchor}
          onhide={hide}
          autoHeight
        >
          <ColorPickerModal color={color} palette={palette} useAlpha={useAlpha} onsave={save} onhide={hide} />
        </Popover>
      )}
    </>
  );
}
