/*
 * Renders a label with an optional icon button. It holds no state, so the chip stays until the
 * parent stops rendering it. The button has no visible text, which is why its `aria-label` names
 * the entry.
 */
import './pickers.css';
import '#app/lists/texts/register.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';

/** A chosen entry. It has a remove button if `onRemove` is given. */
export function Chip({ label, onRemove }: { label: string; onRemove?: (() => void) | undefined }) {
  const { translate } = useI18nResource();
  return (
    <span className="pickerchip">
      {label}
      {onRemove && (
        <button
          type="button"
          className="remove iconbtn"
          aria-label={translate('entitylist.picker.remove', { label })}
          onClick={onRemove}
        >
          <i className="velmar-cancel" aria-hidden="true" />
        </button>
      )}
    </span>
  );
}
