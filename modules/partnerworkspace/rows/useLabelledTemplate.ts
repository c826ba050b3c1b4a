/*
 * Gives each field of a template a label in the current language, preferring the template's own
 * text to the built-in one. The result is memoised, so it stays the same object until the template
 * or the language resources change.
 */
import { useMemo } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { EntityTemplate } from '#app/types/records.ts';

/** The platform may return fields without labels. Those of its own have a built-in text, "<entity>.<field>". */
export function useLabelledTemplate(entityName: string, { fields }: EntityTemplate): EntityTemplate {
  const { translate, translateBag, i18n } = useI18nResource();
  return useMemo(
    () => ({
      fields: fields.map(({ key, labels, ...field }) => {
        // Lower case throughout: Exhibitor and eventThemes give "exhibitor.eventthemes".
        const textKey = `${entityName}.${key}`.toLowerCase();
        const hasOwn = textIn(labels, i18n.currentLanguageCode) !== '';
        const builtIn = () => translate(textKey, undefined, translateBag(labels) || key);
        return { ...field, key, labels: hasOwn ? labels : builtIn() };
      }),
    }),
    [entityName, fields, translate, translateBag, i18n],
  );
}
