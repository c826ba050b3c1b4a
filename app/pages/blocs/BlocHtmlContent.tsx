import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { withText } from '#app/components/labels/editableText.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { StyleRecord } from '#app/types/config.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { BlocTitle } from '../frame/BlocTitle.tsx';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { patchProperties } from './patchProperties.ts';

interface HtmlContentProperties extends OpenRecord {
  html?: LanguageBag;
  useiframe?: boolean;
  iframestyle?: StyleRecord;
  usescripts?: boolean;
}

/** Markup that an organiser wrote. */
export function BlocHtmlContent(props: BlocContentProps) {
  const { template, editable } = props;
  const { html, useiframe, iframestyle, usescripts } = (template.properties ?? {}) as HtmlContentProperties;
  const { translateBag, i18n } = useI18nResource();
  const edit = (text: string) =>
    patchProperties(props, { html: withText(html, i18n.currentLanguageCode, text) });
  return (
    <DynamicBloc {...props}>
      <BlocTitle {...props} />
      <HtmlContent
        className="bloc-content"
        content={translateBag(html)}
        // A frame doesn't see the sheet that the bloc draws for itself.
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
