import { NumberFieldEditor } from './editors/NumberFieldEditor.tsx';
import type { FieldEditor } from './formTypes.ts';

/** The editor of each form type. Types are case-sensitive. */
export const builtInEditors: Readonly<Record<string, FieldEditor>> = {
  number: NumberFieldEditor,
};
