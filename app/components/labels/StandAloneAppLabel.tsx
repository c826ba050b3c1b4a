import type { TextResources } from '#app/types/texts.ts';
import type { LabelElementProps } from './AppTextLabel.tsx';

export interface StandAloneAppLabelProps extends LabelElementProps {
  i18n: string;
  resources?: TextResources | null | undefined;
  /** The first of the reader's languages that has the text, unless given. */
  lng?: string | null | undefined;
}

/** A text from a table of its own, for what shows before the app's texts are there. */
export function StandAloneAppLabel({
  i18n: key,
  resources,
  lng,
  component: Element = 'span',
  ...attributes
}: StandAloneAppLabelProps) {
  const wanted = lng ? [lng] : navigator.languages.map((tag) => tag.toLowerCase().split('-')[0] ?? tag);
  const text = [...wanted, 'en', ...Object.keys(resources ?? {})]
    .map((language) => resources?.[language]?.[key])
    .find((found) => found !== undefined);
  return <Element {...attributes}>{text ?? key}</Element>;
}
