/*
 * Splits the items of one page into labelled groups by the value of one property. `keyOf` turns
 * that value into a text, items with the same text are gathered together, and the field template
 * supplies readable labels where it can. Items without a value are held apart until the end. The
 * spec's `order`, `display` and `labels` play no part here.
 */
import { getMoment } from '#app/components/labels/dates.ts';
import { translateBag } from '#app/components/labels/texts.ts';
import { getFieldValueFor } from '#app/pages/items/fieldValues.ts';
import type { FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type { I18nState } from '#app/types/texts.ts';
import { gatherByKey, groupValue } from '../groups/groupKeys.ts';
import type { GroupBySpec } from '../groups/groupTypes.ts';

const notSetKey = 'undefined';

interface OlderGroup {
  key: string;
  /** A plain text or a text key. */
  label: string;
  items: OpenRecord[];
}

function keyOf(item: OpenRecord, { name, date }: GroupBySpec, i18n: I18nState): string {
  const value = groupValue(item, name);
  if (value === undefined) return notSetKey;
  // Cutting the time off first gives sessions at 09:00 and 14:00 on one day the same key, whatever
  // the format. The unset case is handled above so that an undefined value does not reach
  // `getMoment`.
  return date?.startOfDay
    ? getMoment(i18n, value as string)
        .startOf('day')
        .format(date.format)
    : String(value);
}

/** The groups of one page of an older list, the not-set group last. Undefined when all items are in one group. */
export function olderGroups(
  items: readonly OpenRecord[],
  spec: GroupBySpec,
  fieldTemplate: FieldTemplateRecord | null | undefined,
  i18n: I18nState,
): OlderGroup[] | undefined {
  const gathered = gatherByKey(items, (item) => keyOf(item, spec, i18n));
  // The not-set group still counts at this point: one value plus some unset items makes two groups
  // and passes, even if `hideIfNotSet` then leaves a single group to return.
  if (gathered.size < 2) return undefined;

  const field = fieldTemplate?.template?.fields?.find(({ key }) => key === spec.name);
  const fieldLabel = translateBag(i18n, field?.labels);
  // With both labels known, a group reads like "Track : Science". If either is missing the key
  // itself is the label, which is how a date group can show its formatted day.
  const labelOf = (key: string) => {
    if (fieldLabel && field?.type?.toLowerCase() === 'bool') return fieldLabel;
    const valueLabel = translateBag(i18n, getFieldValueFor(field?.valuesList, key)?.labels);
    return fieldLabel && valueLabel ? `${fieldLabel} : ${valueLabel}` : key;
  };
  const others = spec.hideIfNotSet ? undefined : gathered.get(notSetKey);
  // Has to follow the lookup above and precede the mapping below, or the unset items would be lost
  // or listed a second time.
  gathered.delete(notSetKey);
  const groups = [...gathered].map(([key, items]) => ({ key, label: labelOf(key), items }));
  return others ? [...groups, { key: notSetKey, label: 'bloc.other', items: others }] : groups;
}
