import './ItemsPicker.css';
import { useId } from 'react';
import { ItemsPickerAdvanced } from './ItemsPickerAdvanced.tsx';
import { type ItemsPickerProps, toggled } from './pickerItems.ts';

const maxCheckboxes = 8;

export function ItemsPickerSimple({ items, selection = [], selectionChanged, label }: ItemsPickerProps) {
  // The same picker can be on the page twice: in the filter panel and in its modal.
  const pickerId = useId();
  return (
    <fieldset className="multiselect simple bloc-lightborder" aria-label={label}>
      {items
        .filter(({ id, disablePick }) => !disablePick || selection.includes(id))
        .map((item) => {
          const inputId = `itemspicker${pickerId}${item.id}`;
          return (
            <div key={item.id} className="val">
              <input
                id={inputId}
                type="checkbox"
                autoComplete="off"
                checked={selection.includes(item.id)}
                onChange={() => selectionChanged(toggled(selection, item.id))}
              />
              <label htmlFor={inputId}>{item.label}</label>
            </div>
          );
        })}
    </fieldset>
  );
}

/** Picks several items: with checkboxes among a few, with a search box among many. */
export function ItemsPicker(props: ItemsPickerProps) {
  const Picker = props.items.length > maxCheckboxes ? ItemsPickerAdvanced : ItemsPickerSimple;
  return (
    <div className="itemspicker">
      <Picker {...props} />
    </div>
  );
}
