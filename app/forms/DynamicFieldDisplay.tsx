/*
 * Turns the texts of a form entry into translated HTML blocks, leaving out those that the entry
 * lacks, and neither reads nor reports a value.
 */
import { memo } from 'react';
import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { FieldEditorProps } from './formTypes.ts';

/**
 * Pairs an entry's property with its CSS class, in display order. `as const` keeps the names
 * literal, so that `entry[property]` type-checks.
 */
const parts = [
  ['labels', 'text'],
  ['descriptions', 'description'],
  ['remarks', 'remark'],
] as const;

/** A form entry that only shows its texts. */
export const DynamicFieldDisplay = memo(function DynamicFieldDisplay({
  entityFieldFormTemplate: entry,
  allowScripts,
}: Pick<FieldEditorProps, 'entityFieldFormTemplate' | 'allowScripts'>) {
  const { translateBag } = useI18nResource();
  return (
    <div className="entityfield fielddisplay">
      {parts.map(
        ([property, className]) =>
          entry[property] && (
            <HtmlContent
              key={property}
              className={className}
              content={translateBag(entry[property])}
              usescripts={allowScripts}
            />
          ),
      )}
    </div>
  );
});
