import { textIn } from '#app/helpers/textIn.ts';
import type { ValuesListEntry } from '#app/types/records.ts';
import type { I18nResource } from '#app/types/texts.ts';
import type { FieldEditorProps } from '../formTypes.ts';

/** A value's label in the display language, or else the event's text "<entity>.<field>.<value>". */
export function valueLabel(
  { key, labels }: ValuesListEntry,
  props: FieldEditorProps,
  { translate }: I18nResource,
): string {
  const { entityName = '', entityFieldFormTemplate: field, displayLanguage } = props;
  return (
    textIn(labels, displayLanguage) ||
    translate(`${entityName}.${field.key}.${key}`.toLowerCase(), undefined, key)
  );
}
