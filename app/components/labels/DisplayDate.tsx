/*
 * Shows a date as text in an element of the caller's choice, a span by default. The formatting is
 * left to `getDisplayDateText`, which gets the `i18n` object from the context.
 */
import type { LabelElementProps } from './AppTextLabel.tsx';
import { type DateInput, getDisplayDateText } from './dates.ts';
import { useI18nResource } from './I18NStateContext.tsx';

export interface DisplayDateProps extends LabelElementProps {
  date: DateInput;
  /** "calendar" (today, tomorrow …), or a pattern of the date library. */
  format?: string | undefined;
}

export function DisplayDate({ date, format, component: Element = 'span', ...attributes }: DisplayDateProps) {
  const { i18n } = useI18nResource();
  return <Element {...attributes}>{getDisplayDateText(date, format, i18n)}</Element>;
}
