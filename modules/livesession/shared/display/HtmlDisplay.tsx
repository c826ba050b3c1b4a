import { useId, useMemo } from 'react';
import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { scopedCss } from '#app/components/theme/scopedCss.ts';
import type { ContentProps } from './displayTypes.ts';

/** All that players and maps need. What is missing would let the framed site replace the app. */
const frameRights =
  'allow-downloads allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox allow-presentation allow-same-origin allow-scripts';

function confine(html: string, selector: string): string {
  // Nothing loads or runs inside a template.
  const template = document.createElement('template');
  template.innerHTML = html;
  for (const style of template.content.querySelectorAll('style'))
    style.textContent = scopedCss(style.textContent, selector);
  for (const frame of template.content.querySelectorAll('iframe')) frame.setAttribute('sandbox', frameRights);
  return template.innerHTML;
}

/**
 * Speakers write this markup and every attendee opens it, so its scripts never run, its style sheets apply to the
 * item alone, and it has no form that could pass for the app's sign-in.
 */
export function HtmlDisplay({ displayBloc: { html } }: Pick<ContentProps, 'displayBloc'>) {
  const markup = useI18nResource().translateBag(html);
  const scope = `step-html${useId()}`;
  const content = useMemo(() => confine(markup, `.${scope}`), [markup, scope]);
  return <HtmlContent className={`step-html ${scope}`} content={content} withoutforms />;
}
