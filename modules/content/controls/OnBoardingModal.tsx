/*
 * Leads the user through a list of steps, one at a time. The index is local state, so each mount
 * begins at the first step, and the footer moves it by one in either direction. "Previous" and
 * "next" exist only where there is a step to go to, which keeps the index within the list. On the
 * last step "close" takes the place of "next" and hands control back through onCompleted.
 */
import './OnBoardingModal.css';
import './texts/register.ts';
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { usePageTurn } from '#app/forms/usePageTurn.ts';
import { BlocActions, type BlocActionsProps } from '#app/pages/frame/BlocActions.tsx';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { DismissProps } from '#app/types/state.ts';
import type { BlocAction } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';

/**
 * Both parts are optional, so a step can consist of text alone or of actions alone.
 */
export interface OnBoardingStep {
  html?: LanguageBag;
  actions?: BlocAction[];
}

interface OnBoardingModalProps extends DismissProps {
  /** The props of the bloc, against which the steps' actions are resolved. */
  bloc: BlocActionsProps;
  steps: OnBoardingStep[];
}

export function OnBoardingModal({ bloc, steps, onCompleted }: OnBoardingModalProps) {
  const [index, setIndex] = useState(0);
  usePageTurn(index);
  const step = steps[index];
  // An index, not a count. With three steps it is 2: step 0 offers "next", step 1 "previous" and
  // "next", step 2 "previous" and "close". With one step it is 0, so the progress line is visually
  // hidden and "close" shows at once, without taking the focus.
  const last = steps.length - 1;
  return (
    <ModalWithFooter className="onboardingmodal">
      <ModalContent>
        {step && (
          <div aria-live="polite">
            <AppTextLabel
              component="h4"
              className={last > 0 ? 'onboarding-progress bloc-lighttext' : 'visually-hidden'}
              i18n="onboarding.step"
              inject={{ step: index + 1, count: steps.length }}
            />
            {step.html && <DynLabel component="div" className="onboarding-step" i18n={step.html} />}
            {step.actions && <BlocActions {...bloc} actions={step.actions} />}
          </div>
        )}
      </ModalContent>
      <ModalFooter>
        <div className="left">
          {index > 0 && (
            <button type="button" className="lightbtn" onClick={() => setIndex(index - 1)}>
              <AppTextLabel i18n="actions.previous" />
            </button>
          )}
        </div>
        <div className="next-step">
          {index < last && (
            <button type="button" onClick={() => setIndex(index + 1)}>
              <AppTextLabel i18n="actions.next" />
            </button>
          )}
        </div>
        <div className="right">
          {index === last && (
            // biome-ignore lint/a11y/noAutofocus: it replaces the "next" button, which had the focus
            <button type="button" autoFocus={index > 0} onClick={() => onCompleted()}>
              <AppTextLabel i18n="actions.close" />
            </button>
          )}
        </div>
      </ModalFooter>
    </ModalWithFooter>
  );
}
