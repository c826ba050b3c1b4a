import type { TextResources } from '#app/types/texts.ts';
import type { LabelElementProps } from './AppTextLabel.tsx';

export interface StandAloneAppLabelProps extends LabelElementProps {
  i18n: string;
  resources?: TextResources | null | undefined;
  /** Defaults to the first of the user's languages that has the text. */
  lng?: string | null | undefined;
}

/** A label with its own translations, for screens shown before the app's translations have loaded. */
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
