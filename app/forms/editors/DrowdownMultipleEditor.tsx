/*
 * Lets the user select several values of a list. The selection lives in `entityFieldValue`: an
 * option calls `toggle`, which has `toggleKey` work out the new keys and reports them through
 * `onChange`, and the display changes once the new value comes back. The component itself only
 * remembers whether the popover is open, and it treats closing the popover as leaving the field.
 */
import './DrowdownMultipleEditor.css';
import { useRef, useState } from 'react';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { nonEmptyLabel } from '#app/helpers/texts/textIn.ts';
import type { ValuesListEntry } from '#app/types/records.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { fieldElementId, isLocked } from './editorProps.ts';
import { isFull, keysAmong, selectedKeys, toggleKey } from './selection.ts';

/** Shows the selection in a pseudo-input, which opens a pick list of the entity field's values. */
export function DrowdownMultipleEditor(props: FieldEditorProps) {
  const { entityFieldFormTemplate: field, displayLanguage } = props;
  const { translateCustom } = useI18nResource();
  const anchor = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  // Ties the combobox to its list. `aria-controls` carries it only while the popover is open.
  const listId = `${fieldElementId(props)}-list`;
  // An empty list in `fieldTemplate` still wins over the field's own, since `??` only passes over
  // null and undefined.
  const entries = props.fieldTemplate?.valuesList ?? field.valuesList ?? [];
  const selected = selectedKeys(props.entityFieldValue);
  // Follows the order of the selection. A selected key without an entry is left out of the
  // display, because `flatMap` drops the empty array.
  const shown = selected.flatMap((key) => entries.find((entry) => entry.key === key) ?? []);

  function open() {
    // `aria-readonly` does not stop clicks, and the label calls this too, so the check is what
    // keeps a locked field closed.
    if (isLocked(props)) return;
    // The pick list returns the focus to where it was, and a click on the label has not moved it.
    anchor.current?.focus();
    setOpen(true);
  }

  function close() {
    // The blur is reported on closing, as the focus may move between the button and the list while
    // the user is still choosing.
    props.onBlur?.(field.key);
    setOpen(false);
  }

  // With a minimum of 3, a selection of 3 keys hands 3 on to `toggleKey`, whereas a selection of 2
  // hands on 0.
  function toggle(key: string) {
    // Entries of both lists count as known here, even though only those of `entries` are offered.
    const known = keysAmong(selected, [...entries, ...(field.valuesList ?? [])]);
    // Only reaching the minimum blocks a removal here: a selection that is still below it may shrink.
    const min = selected.length === Number(field.min) ? field.min : 0;
    // The size of the whole selection goes along separately, because `known` is built from the
    // listed entries and may differ from it. Without a result nothing is reported, but an empty
    // array is truthy and does get through.
    const keys = toggleKey(known, key, { min, max: field.max }, selected.length);
    if (keys) props.onChange(field.key, keys);
  }

  function option({ key, labels }: ValuesListEntry) {
    const isSelected = selected.includes(key);
    // A full selection refuses only further options. Selected ones stay available, or the user
    // could not make room for another.
    const isRefused = !isSelected && isFull(selected.length, field);
    return (
      <button
        key={key}
        type="button"
        aria-pressed={isSelected}
        aria-disabled={isRefused}
        className={classNames('item clickable', isSelected && 'selected', isRefused && 'disabled')}
        onClick={() => toggle(key)}
      >
        <span className="marker">
          <i className="velmar-checked" aria-hidden="true" />
        </span>
        <DynLabel className="label" i18n={nonEmptyLabel(labels) ?? key} displayLanguage={displayLanguage} />
      </button>
    );
  }

  // The popover offers only entries that have a key and no values nested below them, while the
  // pseudo-input looks its labels up among all entries. The remark for an empty selection is left
  // out when the field is locked, as nothing can be picked then.
  return (
    <DynamicFieldWrapper {...props} labelClassName="clickable" labelOnClick={open}>
      {(aria) => (
        <>
          <button
            {...aria}
            ref={anchor}
            type="button"
            role="combobox"
            aria-haspopup="dialog"
            aria-expanded={isOpen}
            aria-controls={isOpen ? listId : undefined}
            aria-readonly={isLocked(props)}
            className={classNames(
              'dropdownmultiple-items items pseudoinput',
              !isLocked(props) && 'clickable',
            )}
            onClick={open}
          >
            {shown.map(({ key, labels }) => (
              <DynLabel
                key={key}
                className="item"
                i18n={nonEmptyLabel(labels) ?? key}
                displayLanguage={displayLanguage}
              />
            ))}
            {shown.length === 0 && !isLocked(props) && (
              <span className="remark">
                {translateCustom('entityform.dropdownmultiple.empty', field.placeholders)}
              </span>
            )}
            <i className="velmar-chevron-down" aria-hidden="true" />
          </button>
          <Popover
            show={isOpen}
            parent={anchor.current}
            // The box begins at its field's left edge.
            placement="top right"
            offset={[0, 4]}
            targetPlacement="bottom left"
            layoutStamp={shown.length}
            className="popover-dropdownmultiple"
            onhide={close}
          >
            <fieldset
              id={listId}
              className="popover-dropdownmultiple-content"
              aria-labelledby={aria['aria-labelledby']}
            >
              {entries.filter((entry) => entry.key && !entry.valuesList?.length).map(option)}
            </fieldset>
          </Popover>
        </>
      )}
    </DynamicFieldWrapper>
  );
}
