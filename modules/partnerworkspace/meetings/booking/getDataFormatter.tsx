/*
 * Turns one field of a record into the content of a table cell. The field's type, in lower case,
 * selects a formatter from a map, and each formatter gets the same cell object with the field, its
 * qualified name, the raw value and the texts. Fields without a template or with an unlisted type
 * are shown as plain text. Strings are returned as React text, which is escaped on rendering.
 */
import type { ReactNode } from 'react';
import { getDisplayDateText } from '#app/components/labels/dates.ts';
import { getValueFromValueList } from '#app/helpers/records/entityFieldValues.ts';
import { cssUrl, safeExternalUrl } from '#app/helpers/urls/urls.ts';
import type { EntityFieldTemplate, EntityTemplate, FileReference, OpenRecord } from '#app/types/records.ts';
import type { I18nResource } from '#app/types/texts.ts';

interface Cell {
  field: EntityFieldTemplate;
  /** "<entity>.<key>" in lower case. */
  name: string;
  /**
   * Comes from the record unchecked, so each formatter has to cope with null and unexpected types.
   */
  value: unknown;
  texts: I18nResource;
}

type Formatter = (cell: Cell) => ReactNode;

/** For these fields a missing value means "undecided", not "no". */
const triStateFields = [
  'person.isregistered',
  'user.isregistered',
  'person.allownetworking',
  'user.allownetworking',
];

/**
 * Strings pass unchanged, and the values of an object or array are joined, so { fr: "Bois", en:
 * "Wood" } gives "Bois, Wood". Numbers, booleans and null give an empty string.
 */
function asText(value: unknown): string {
  if (typeof value === 'string') return value;
  return value && typeof value === 'object' ? Object.values(value).join(', ') : '';
}

const localized = ({ field, value, texts }: Cell): unknown =>
  field.isLocalizable ? (value as OpenRecord | null)?.[texts.i18n.currentLanguageCode ?? ''] : value;

/** Many values of the platform's own fields have no built-in text. */
function staticLabel({ field, name, texts }: Cell, key: unknown): string {
  // The label from the field's own list serves as the fallback for the built-in text, and the key
  // itself is the last resort.
  const ownLabel = texts.translateBag(getValueFromValueList(field.valuesList, key)?.labels);
  // For the field person.status and the key "Active" the text key is "person.status.active".
  return texts.translate(`${name}.${key}`.toLowerCase(), undefined, ownLabel || String(key));
}

const text: Formatter = (cell) => asText(localized(cell));

const date: Formatter = ({ field, value, texts }) => {
  if (typeof value !== 'string' && typeof value !== 'number') return '';
  // The server writes this one field in UTC, without saying so.
  const lacksOffset = field.key.toLowerCase() === 'validfrom' && /T[\d:.]+$/.test(String(value));
  // "2030-05-01T12:00:00" has nothing after its time and gets "+00:00", as it would otherwise be
  // read as local time. A value that ends in "Z" or in an offset does not match the pattern and is
  // left alone.
  return getDisplayDateText(lacksOffset ? `${value}+00:00` : value, 'lll', texts.i18n);
};

const file: Formatter = (cell) => {
  // A localizable file without an entry for the current language gives no URL, and the cell stays
  // empty instead of offering another language's file.
  const url = safeExternalUrl((localized(cell) as FileReference | null)?.url);
  if (!url) return '';
  const label = cell.texts.translate('actions.download');
  return (
    <a className="btn-cell" href={url} target="_blank" rel="noreferrer">
      <i className="velmar-import" aria-hidden="true" />
      <span className="visually-hidden">{label}</span>
    </a>
  );
};

/**
 * Ignores the cell, so the icon appears whatever the value is, and without a link.
 */
const documentIcon: Formatter = () => (
  <span className="btn-cell">
    <i className="velmar-file" aria-hidden="true" />
  </span>
);

const image: Formatter = ({ field, value, texts }) => {
  const { url, thumbUrl } = (value ?? {}) as FileReference;
  // The thumbnail is preferred for display, but the link below opens the full picture. If
  // safeExternalUrl returns nothing for that URL, React omits the href and the picture is still
  // shown.
  const source = thumbUrl || url;
  if (!source) return '';
  // A replaced picture keeps its URL.
  const uncached = `${source}${source.includes('?') ? '&' : '?'}t=${Date.now()}`;
  const label = texts.translateBag(field.labels) || field.key;
  return (
    <a href={safeExternalUrl(url)} target="_blank" rel="noreferrer" aria-label={label}>
      <div className="img" style={{ backgroundImage: cssUrl(uncached) }} />
    </a>
  );
};

const selectList: Formatter = (cell) => {
  const { field, value, texts } = cell;
  // Only null, undefined and the empty string count as no choice, so 0 is still looked up.
  if (value == null || value === '') return '';
  if (field.isStatic) return staticLabel(cell, value);
  if (!field.valuesList) return '';
  // A value that is not in the list is shown as it is: "z" stays "z" when only "a" has labels.
  const labels = getValueFromValueList(field.valuesList, value)?.labels;
  return labels ? texts.translateBag(labels) : asText(value);
};

const multiSelectList: Formatter = (cell) => {
  const { field, value, texts } = cell;
  // Each entry falls back on its own, so ["a", "z"] with a label only for "a" gives "Arts, z".
  const labelOf = (key: unknown) =>
    field.isStatic
      ? staticLabel(cell, key)
      : texts.translateBag(getValueFromValueList(field.valuesList, key)?.labels) || key;
  return Array.isArray(value) ? value.map(labelOf).join(', ') : '';
};

const bool: Formatter = ({ name, value, texts }) => {
  // For fields outside the list above, null is shown as "no", even if their type is nullablebool.
  if (value == null && triStateFields.includes(name)) return <span className="null bool" />;
  const label = texts.translate(value ? 'boolean.yes' : 'boolean.no');
  return <span className={`${Boolean(value)} bool`} role="img" aria-label={label} />;
};

/**
 * The keys must be in lower case, because the lookup converts the type first. The key type
 * includes undefined for a field that is missing or has no type.
 */
const formatters = new Map<string | undefined, Formatter>([
  ['date', date],
  ['file', file],
  ['document', documentIcon],
  ['image', image],
  ['selectlist', selectList],
  ['multiselectlist', multiSelectList],
  ['bool', bool],
  ['nullablebool', bool],
  ['text', text],
  ['guid', text],
  ['multilinetext', text],
]);

/** The content of a table cell for one field of a record, by the field's type. Texts are never markup. */
export function getDataFormatter(
  key: string,
  entityTemplate: EntityTemplate | undefined,
  record: OpenRecord,
  entityName: string | undefined,
  texts: I18nResource,
): ReactNode {
  const field = entityTemplate?.fields.find((candidate) => candidate.key === key);
  const format = formatters.get(field?.type?.toLowerCase());
  const value = record[key];
  // Without a field there is no type to go by, and the raw value is shown as text.
  if (!field || !format) return asText(value);
  // A key with a dot already names its entity and gets no prefix: "sector" becomes
  // "person.sector", while "user.isRegistered" becomes "user.isregistered". The lower case is what
  // triStateFields relies on.
  const name = (entityName && !key.includes('.') ? `${entityName}.${key}` : key).toLowerCase();
  return format({ field, name, value, texts });
}
