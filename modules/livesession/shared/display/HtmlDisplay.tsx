import { useId, useMemo } from 'react';
import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { scopedCss } from '#app/components/theme/scopedCss.ts';
import type { ContentProps } from './displayTypes.ts';

function withScopedStyles(html: string, selector: string): string {
  // Nothing loads or runs inside a template.
  const template = document.createElement('template');
  template.innerHTML = html;
  for (const style of template.content.querySelectorAll('style'))
    style.textContent = scopedCss(style.textContent, selector);
  return template.innerHTML;
}

/**
 * Speakers write this markup and every attendee opens it, so its scripts never run and its style sheets apply to
 * the item alone.
 */
export function HtmlDisplay({ displayBloc: { html } }: Pick<ContentProps, 'displayBloc'>) {
  const markup = useI18nResource().translateBag(html);
  const scope = `step-html${useId()}`;
  const content = useMemo(() => withScopedStyles(markup, `.${scope}`), [markup, scope]);
  return <HtmlContent className={`step-html ${scope}`} content={content} />;
}
