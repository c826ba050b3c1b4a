import { getEntityFieldValues } from '#app/helpers/records/entityFieldValues.ts';
import { getPictureUrl } from '#app/pages/items/parts/ItemTemplatePicture.tsx';
import type { EntityFieldTemplate, FileReference } from '#app/types/records.ts';
import type { I18nResource } from '#app/types/texts.ts';

export type ProfileValue =
  { text: string } | { bubbles: string[] } | { date: string; format: string } | { picture: string };

const dateFormats = new Map([
  ['date', 'LL'],
  ['datetime', 'LLL'],
  ['time', 'LT'],
]);

/** Empty for anything but a text, a number or a named record such as a file. */
function textOf(value: unknown): string {
  const text = typeof value === 'object' ? (value as FileReference | null)?.name : value;
  return typeof text === 'string' || typeof text === 'number' ? String(text) : '';
}

/** How a field of the person is displayed. Undefined if it is empty or has no readable form. */
export function getProfileValue(
  field: EntityFieldTemplate,
  person: unknown,
  resource: Pick<I18nResource, 'translate' | 'translateBag'>,
): ProfileValue | undefined {
  const value = getEntityFieldValues(field, person, resource);
  const type = field.type?.toLowerCase() ?? '';
  if (typeof value === 'boolean') {
    return { text: value ? resource.translate('actions.yes') : resource.translate('actions.no') };
  }
  if (Array.isArray(value)) {
    const bubbles = [...new Set(value.map(textOf))].filter(Boolean);
    return bubbles.length > 0 ? { bubbles } : undefined;
  }
  if (type === 'image' || field.key === 'photo') {
    const picture = getPictureUrl(value as FileReference | string | undefined);
    return picture ? { picture } : undefined;
  }
  const text = textOf(value);
  if (!text) return undefined;
  const format = dateFormats.get(type);
  // A time may come without a date.
  return format && text.includes('-') ? { date: text, format } : { text };
}
