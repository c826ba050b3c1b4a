/*
 * Lists keyed items with buttons to edit, delete and move them, and a button to add one. It keeps
 * no state: deleting and moving pass a new array to `onChange`, while editing and adding are left
 * to the parent through `onEdit`. The form's fields and a field's values both use it.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { Label } from '#app/types/texts.ts';
import { move } from './leadFormEdits.ts';

interface EditableListProps<Item> {
  items: readonly Item[];
  /** An item was deleted or moved. */
  onChange(items: Item[]): void;
  /** Called without an item to add one. */
  onEdit(item?: Item): void;
}

/** The fields of a form, or the values of a field. */
export function EditableList<Item extends { key: string; labels?: Label }>(props: EditableListProps<Item>) {
  const { items, onChange, onEdit } = props;
  const { translate, translateBag } = useI18nResource();

  function renderRow(item: Item, index: number) {
    // An item without a usable label shows its key, so the row and its button names are never left
    // without a text.
    const label = translateBag(item.labels) || item.key;
    const buttons = [
      { textKey: 'simpleformeditor.edit', icon: 'velmar-pencil', run: () => onEdit(item) },
      {
        textKey: 'simpleformeditor.delete',
        icon: 'velmar-trash',
        // `toSpliced` copies. Parents detect changes by comparing references, so `items` must not
        // be altered in place.
        run: () => onChange(items.toSpliced(index, 1)),
      },
      {
        textKey: 'simpleformeditor.moveup',
        icon: 'velmar-arrow-up',
        // `move` swaps two neighbours in a copy: index 1 of [a, b, c] with step -1 gives [b, a,
        // c].
        run: () => onChange(move(items, index, -1)),
        isIdle: index === 0,
      },
      {
        textKey: 'simpleformeditor.movedown',
        icon: 'velmar-arrow-down',
        run: () => onChange(move(items, index, 1)),
        isIdle: index === items.length - 1,
      },
    ];
    // Keyed by item, not index, so a moved row keeps its own buttons.
    return (
      <li key={item.key}>
        <span className="label">{label}</span>
        <span className="actions">
          {buttons.map(({ textKey, icon, run, isIdle }) => (
            <button
              key={textKey}
              type="button"
              className="iconbtn"
              aria-label={translate(textKey, { label })}
              // Not `disabled`: an arrow keeps the focus when its row reaches the end.
              aria-disabled={isIdle}
              onClick={isIdle ? undefined : run}
            >
              <i className={icon} />
            </button>
          ))}
        </span>
      </li>
    );
  }

  // The arrow function matters: passing `onEdit` directly would hand it the click event as the
  // item to edit.
  return (
    <div className="editablelist">
      <ul>{items.map(renderRow)}</ul>
      <button type="button" className="lightbtn" onClick={() => onEdit()}>
        <i className="velmar-plus" aria-hidden />
        <AppTextLabel i18n="actions.add" />
      </button>
    </div>
  );
}
