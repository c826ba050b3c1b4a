import { useCallback, useId } from 'react';
import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { scopedCss } from '#app/components/theme/scopedCss.ts';
import type { ContentProps } from './displayTypes.ts';

/** All that players and maps need. What is missing would let the framed site replace the app. */
const frameRights =
  'allow-downloads allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox allow-presentation allow-same-origin allow-scripts';

/** Works on the cleaned tree: markup can be written so that parsing it once more brings out other elements. */
function confine(body: HTMLElement, selector: string): void {
  for (const style of body.querySelectorAll('style'))
    style.textContent = scopedCss(style.textContent, selector);
  for (const frame of body.querySelectorAll('iframe')) frame.setAttribute('sandbox', frameRights);
}

/**
 * Speakers write this markup and every attendee opens it, so its scripts never run, its style sheets apply to the
 * item alone, and it has no form that could pass for the app's sign-in.
 */
export function HtmlDisplay({ displayBloc: { html } }: Pick<ContentProps, 'displayBloc'>) {
  const markup = useI18nResource().translateBag(html);
  const scope = `step-html${useId()}`;
  const confineToStep = useCallback((body: HTMLElement) => confine(body, `.${scope}`), [scope]);
  return (
    <HtmlContent className={`step-html ${scope}`} content={markup} withoutforms confine={confineToStep} />
  );
}
