import type { InjectMap, Label } from '#app/types/texts.ts';
import type { LabelElementProps } from './AppTextLabel.tsx';
import type { EditableProps } from './editableText.ts';
import { useI18nResource } from './I18NStateContext.tsx';
import { MarkupText } from './MarkupText.tsx';
import { escapeInjected, translateBag } from './texts.ts';

export interface DynLabelProps extends LabelElementProps, EditableProps {
  /** A text per language, or a text key. */
  i18n?: Label | null | undefined;
  /** The built-in text that `i18n` replaces where it has a text in the current language. */
  textKey?: string | undefined;
  /** Defaults to the current language. */
  displayLanguage?: string | null | undefined;
  inject?: InjectMap | undefined;
}

/** Renders a per-language text from a template. It may contain markup; a record's value takes `RecordText`. */
export function DynLabel({ i18n: label, textKey, displayLanguage, inject, ...rest }: DynLabelProps) {
  const { translate, translateCustom, i18n } = useI18nResource();
  const values = escapeInjected(inject);
  const languages = displayLanguage ? { ...i18n, currentLanguageCode: displayLanguage } : i18n;
  const translateLabel = () =>
    typeof label === 'string' ? translate(label, values) : translateBag(languages, label, values);
  return <MarkupText text={textKey ? translateCustom(textKey, label, values) : translateLabel()} {...rest} />;
}
