import { NumberFieldEditor } from './editors/NumberFieldEditor.tsx';
import { onDemandEditor } from './editors/onDemandEditor.tsx';
import type { FieldEditor } from './formTypes.ts';
import { RecaptchaEditor } from './recaptcha/RecaptchaEditor.tsx';

const dateEditors = () => import('./dates/DateFieldEditors.tsx');
const fileEditor = onDemandEditor(async () => (await import('./files/FileFieldEditor.tsx')).FileFieldEditor);

/** The editor of each form type. Types are case-sensitive. */
export const builtInEditors: Readonly<Record<string, FieldEditor>> = {
  number: NumberFieldEditor,
  date: onDemandEditor(async () => (await dateEditors()).DateFieldEditor),
  time: onDemandEditor(async () => (await dateEditors()).TimeFieldEditor),
  datetime: onDemandEditor(async () => (await dateEditors()).DateTimeFieldEditor),
  file: fileEditor,
  image: fileEditor,
  recaptcha: RecaptchaEditor,
};
