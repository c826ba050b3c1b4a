/*
 * Looks up a translation and passes it to MarkupText, along with the remaining label and editing
 * props.
 */
import type { AppTextLabelProps } from './AppTextLabel.tsx';
import type { EditableProps } from './editableText.ts';
import { useI18nResource } from './I18NStateContext.tsx';
import { MarkupText } from './MarkupText.tsx';
import { escapeInjected } from './texts.ts';

export type AppLabelProps = AppTextLabelProps & EditableProps;

/** Renders a translation that may contain markup. Placeholder values are always escaped. */
export function AppLabel({ i18n, defaultText, inject, ...rest }: AppLabelProps) {
  const { translate } = useI18nResource();
  // Without a key, the default text is used as it stands: `inject` has no effect on it.
  const text = i18n ? translate(i18n, escapeInjected(inject), defaultText) : defaultText;
  return <MarkupText text={text ?? ''} {...rest} />;
}
