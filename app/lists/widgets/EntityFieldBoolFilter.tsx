/*
 * Shows one filter field as a drop-down with an empty, a yes and a no choice, and reports each
 * pick through `filterChanged`. Options hold strings, so 'true' and 'false' are turned back into
 * booleans, while 'empty' is passed on as it is.
 */
import { useId } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { nonEmptyLabel } from '#app/helpers/texts/textIn.ts';
import type { FilterWidgetProps } from './widgetTypes.ts';

export function EntityFieldBoolFilter({
  filterField,
  entityField,
  filters,
  filterChanged,
}: FilterWidgetProps) {
  const { translate, translateBag } = useI18nResource();
  const id = useId();
  // The entity's own key wins over the filter's name; it also serves as the label when there is no
  // text.
  const key = entityField?.key ?? filterField.name;
  return (
    <div className="filter filter-bool">
      <label className="fieldlabel clickable" htmlFor={id}>
        {translateBag(nonEmptyLabel(filterField.label) ?? entityField?.labels) || key}
      </label>
      <select
        id={id}
        className="bloc-lightborder"
        autoComplete="off"
        value={String(filters[key] ?? 'empty')}
        onChange={({ target: { value } }) => filterChanged(key, value === 'empty' ? value : value === 'true')}
      >
        <option value="empty">{translateBag(filterField.defaultText)}</option>
        <option value="true">{translate('boolean.yes')}</option>
        <option value="false">{translate('boolean.no')}</option>
      </select>
    </div>
  );
}
