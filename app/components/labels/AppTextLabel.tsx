import type { CSSProperties, ElementType, MouseEventHandler } from 'react';
import type { InjectMap } from '#app/types/texts.ts';
import { useI18nResource } from './I18NStateContext.tsx';

/** Props that every label forwards to its element. */
export interface LabelElementProps {
  component?: ElementType | undefined;
  id?: string | undefined;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  title?: string | undefined;
  /** For elements that take a value, such as an option or a button. */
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

/** Renders a translation as plain text. */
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
