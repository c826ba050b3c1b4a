import { useMemo } from 'react';
import { sanitizeRecordHtml } from '#app/helpers/records/recordHtml.ts';
import type { LabelElementProps } from './AppTextLabel.tsx';

/** Renders a record's value with its formatting, such as a description or a biography. */
export function RecordText({
  text,
  component: Element = 'span',
  ...attributes
}: LabelElementProps & { text: string }) {
  const html = useMemo(() => sanitizeRecordHtml(text), [text]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: sanitised above
  return <Element {...attributes} dangerouslySetInnerHTML={{ __html: html }} />;
}
