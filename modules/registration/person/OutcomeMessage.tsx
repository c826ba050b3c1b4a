import './OutcomeMessage.css';
import { useEffect, useRef } from 'react';
import { HtmlContent } from '#app/components/content/HtmlContent.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { fillMarkup } from '../steps/fillMarkup.ts';
import { useInjectedValues } from '../steps/useInjectedValues.ts';
import type { Outcome } from './useSubmission.ts';

/** `label` is the organiser's text, and `textKey` the built-in one that is shown without it. */
const messages = {
  confirmed: { label: 'registration.end', textKey: 'registration.person.end', icon: 'velmar-circle-check' },
  alreadyregistered: {
    label: 'registration.alreadyregistered',
    textKey: 'registration.alreadyregistered',
    icon: 'velmar-info',
  },
  refused: { label: 'registration.refused', textKey: 'registration.refused', icon: 'velmar-warning' },
  failed: { label: 'error.notsent', textKey: 'registration.person.errornotsent', icon: 'velmar-warning' },
};

interface OutcomeMessageProps {
  outcome: Outcome;
  /** Runs the scripts of the organiser's text, such as a conversion tracker. */
  usescripts: boolean;
  /** Adds a button that sends again, or leads back to what was entered if that is of no use. */
  onRetry: (() => unknown) | undefined;
}

export function OutcomeMessage({ outcome: { kind, person }, usescripts, onRetry }: OutcomeMessageProps) {
  const { translate } = useI18nResource();
  const { label, textKey, icon } = messages[kind];
  const values = useInjectedValues({ registered: person });
  // The button that had the focus is gone.
  const element = useRef<HTMLDivElement>(null);
  useEffect(() => {
    element.current?.focus({ preventScroll: true });
    // With the way back below it.
    const block = element.current?.closest('.registrationstepnavbar') ?? element.current;
    block?.scrollIntoView({ block: 'nearest' });
  }, []);
  return (
    <div ref={element} className={`registrationoutcome ${kind}`} role="alert" tabIndex={-1}>
      <i className={`medallion ${icon}`} aria-hidden="true" />
      <HtmlContent
        className={kind === 'failed' ? 'errormessage' : 'message'}
        content={fillMarkup(translate(label, undefined, translate(textKey)), values)}
        usescripts={usescripts && (kind === 'confirmed' || kind === 'failed')}
      />
      {onRetry && kind !== 'confirmed' && (
        <button type="button" className={kind === 'failed' ? undefined : 'lightbtn'} onClick={onRetry}>
          <AppTextLabel i18n={kind === 'failed' ? 'actions.retry' : 'actions.previous'} />
        </button>
      )}
    </div>
  );
}
