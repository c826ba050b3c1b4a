/*
 * Finds the label for a group's key, either as a formatted date or from the texts of the
 * configuration and the entity's field. _getLabelSeparator chooses between the two by the display
 * type. Where no text is found, the key itself is mostly the label.
 */
import { getMoment } from '#app/components/labels/dates.ts';
import { translateBag } from '#app/components/labels/texts.ts';
import { getFieldValueFor } from '#app/pages/items/fieldValues.ts';
import type { EventState } from '#app/types/state.ts';
import type { I18nState } from '#app/types/texts.ts';
import { notSetKey } from './groupKeys.ts';
import type { GroupBySpec, GroupLabel } from './groupTypes.ts';

/**
 * The fallback is the key of a text, not the text; GroupLabelText hands it to AppTextLabel.
 */
const notSetLabel = (i18n: I18nState, spec: GroupBySpec) =>
  spec.notSetLabel?.[i18n.currentLanguageCode ?? ''] || 'entitylist.groups.others';

function withPrefix(i18n: I18nState, spec: GroupBySpec, label: string): string {
  const prefix = translateBag(i18n, spec.labels);
  return prefix ? `${prefix} ${label}` : label;
}

function dateLabel(i18n: I18nState, key: string, spec: GroupBySpec): GroupLabel {
  if (!key || key === notSetKey) return notSetLabel(i18n, spec);
  const date = getMoment(i18n, key);
  const pattern = spec.display?.format || 'LLL';
  if (typeof pattern === 'string') return withPrefix(i18n, spec, date.format(pattern));
  // Without a usable pattern there is no label, and GroupLinks then leaves the group out.
  if (!Array.isArray(pattern)) return undefined;
  // Only tokens with a format receive the date; the others keep their own content. No prefix is
  // added to tokens.
  return pattern.map((token) => (token.format ? { ...token, content: date.format(token.format) } : token));
}

/** The label of a group whose key is not a date. */
export function _getEntityLabelValue(
  i18n: I18nState,
  entityName: string | undefined,
  event: Pick<EventState, 'data'>,
  spec: GroupBySpec,
  key: string,
): string {
  if (key === notSetKey) return notSetLabel(i18n, spec);
  const entries = Array.isArray(spec.order) ? spec.order.filter((entry) => typeof entry === 'object') : [];
  // Labels in the configured order win over those of the field. Keys there may be numbers, hence
  // String().
  const ownLabel = translateBag(i18n, entries.find((entry) => String(entry?.key) === key)?.labels);
  if (ownLabel) return withPrefix(i18n, spec, ownLabel);

  const fieldTemplate = event.data?.fieldtemplates.data.find(
    (template) => template.entityName === entityName,
  );
  const field = fieldTemplate?.template?.fields?.find(({ key }) => key === spec.name);
  if (!field) return key;
  // groupValue counts false as not set, so the group for true can bear the name of the field
  // itself.
  if (field.type?.toLowerCase() === 'bool') {
    return withPrefix(i18n, spec, translateBag(i18n, field.labels) || field.key);
  }
  const value = getFieldValueFor(field.valuesList, key);
  // A listed value without labels shows the bare key, while a key that is not in the list still
  // gets the prefix.
  if (value && !value.labels) return key;
  return withPrefix(i18n, spec, translateBag(i18n, value?.labels) || key);
}

export function _getLabelSeparator(
  i18n: I18nState,
  entityName: string | undefined,
  event: Pick<EventState, 'data'>,
  key: string,
  spec: GroupBySpec,
): GroupLabel {
  const isDate = ['date', 'day'].includes(spec.display?.type?.toLowerCase() ?? '');
  return isDate ? dateLabel(i18n, key, spec) : _getEntityLabelValue(i18n, entityName, event, spec, key);
}
