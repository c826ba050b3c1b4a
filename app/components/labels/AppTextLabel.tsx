import type { CSSProperties, ElementType, MouseEventHandler } from 'react';
import type { InjectMap } from '#app/types/texts.ts';
import { useI18nResource } from './I18NStateContext.tsx';

/** What every label hands on to the element that holds its text. */
export interface LabelElementProps {
  component?: ElementType | undefined;
  id?: string | undefined;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  title?: string | undefined;
  /** Where the element has one: an option, a button. */
  value?: string | number | undefined;
  htmlFor?: string | undefined;
  onClick?: MouseEventHandler | undefined;
}

export interface AppTextLabelProps extends LabelElementProps {
  /** A text key. */
  i18n?: string | null | undefined;
  defaultText?: string | undefined;
  /** Values for the placeholders in braces. */
  inject?: InjectMap | undefined;
}

/** The text of a key, as plain text. */
export function AppTextLabel({
  i18n,
  defaultText,
  inject,
  component: Element = 'span',
  ...attributes
}: AppTextLabelProps) {
  const { translate } = useI18nResource();
  return <Element {...attributes}>{i18n ? translate(i18n, inject, defaultText) : defaultText}</Element>;
}
