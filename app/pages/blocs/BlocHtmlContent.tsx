/*
 * Shows a piece of HTML, taken for the current language from a bag of texts, below the bloc's
 * title. An edit goes the opposite way: the new text is put into the bag under the current
 * language code, and the bag is handed to `patchProperties` as the new `html`.
 */
import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { withText } from '#app/components/labels/editableText.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { StyleRecord } from '#app/types/config.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { BlocTitle } from '../frame/BlocTitle.tsx';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { patchProperties } from './patchProperties.ts';

interface HtmlContentProperties {
  html?: LanguageBag;
  useiframe?: boolean;
  iframestyle?: StyleRecord;
  usescripts?: boolean;
}

/** Renders HTML written by the organiser. */
export function BlocHtmlContent(props: BlocContentProps<HtmlContentProperties>) {
  const { template, editable } = props;
  // A template without properties leaves all four settings undefined, so the bloc still renders.
  const { html, useiframe, iframestyle, usescripts } = template.properties ?? {};
  const { translateBag, i18n } = useI18nResource();
  // Starts from the whole bag rather than the translated text, since `html` holds a text per
  // language.
  const edit = (text: string) =>
    patchProperties(props, { html: withText(html, i18n.currentLanguageCode, text) });
  return (
    <DynamicBloc {...props}>
      <BlocTitle {...props} />
      <HtmlContent
        className="bloc-content"
        content={translateBag(html)}
        // An iframe doesn't inherit the bloc's style sheet.
        customCSS={useiframe ? template.customCSS : undefined}
        useiframe={useiframe}
        iframestyle={iframestyle}
        usescripts={usescripts}
        editable={editable}
        onEdit={edit}
      />
    </DynamicBloc>
  );
}
