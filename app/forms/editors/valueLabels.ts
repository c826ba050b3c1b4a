import { translateBag } from '#app/components/labels/texts.ts';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { ValuesListEntry } from '#app/types/records.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';
import type { FieldEditorProps } from '../formTypes.ts';

/** A label in the display language, or else in another one that it has. */
export const labelText = (
  labels: Label | null | undefined,
  { displayLanguage }: Pick<FieldEditorProps, 'displayLanguage'>,
  { i18n }: I18nResource,
): string => translateBag({ ...i18n, currentLanguageCode: displayLanguage ?? null }, labels);

/**
 * A value's label in the display language, or else the event's text "<entity>.<field>.<value>", or else its label in
 * another language.
 */
export function valueLabel(
  { key, labels }: ValuesListEntry,
  props: FieldEditorProps,
  texts: I18nResource,
): string {
  const { entityName = '', entityFieldFormTemplate: field, displayLanguage } = props;
  return (
    textIn(labels, displayLanguage) ||
    texts.translate(
      `${entityName}.${field.key}.${key}`.toLowerCase(),
      undefined,
      labelText(labels, props, texts) || key,
    )
  );
}
