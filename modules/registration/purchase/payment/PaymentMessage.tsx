/*
 * Renders one payment message: a loader or an icon for the tone, then an optional title, an
 * optional text and whatever the caller nests below. The text is translated first and then filled
 * with the injected values.
 */
import './PaymentMessage.css';
import type { ReactNode } from 'react';
import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { InjectMap } from '#app/types/texts.ts';
import { fillMarkup } from '../../steps/fillMarkup.ts';

const icons = { success: 'velmar-circle-check-big', failure: 'velmar-circle-x', unknown: 'velmar-hourglass' };

interface Props {
  /**
   * "busy" is kept apart from the keys of `icons` because it shows the loader; a new tone needs an
   * icon there or a branch of its own.
   */
  tone: keyof typeof icons | 'busy';
  titleTextKey?: string | undefined;
  textKey?: string | undefined;
  inject?: InjectMap;
  usescripts?: boolean;
  children?: ReactNode;
}

/** The state or the outcome of a payment. */
export function PaymentMessage({ tone, titleTextKey, textKey, inject = {}, usescripts, children }: Props) {
  const { translate } = useI18nResource();
  // Stays falsy without a `textKey`, which leaves the description out.
  const html = textKey && fillMarkup(translate(textKey, undefined, ''), inject);
  return (
    <div className={`paymentmessage tone-${tone}`} role="status">
      {tone === 'busy' ? <Loader /> : <i className={`medallion ${icons[tone]}`} aria-hidden="true" />}
      {titleTextKey && <AppLabel component="h2" className="bloc-accent" i18n={titleTextKey} />}
      {html && <HtmlContent className="description" content={html} usescripts={usescripts} />}
      {children}
    </div>
  );
}
