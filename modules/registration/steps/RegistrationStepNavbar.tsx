/*
 * Draws the previous and next buttons of a step and moves the registration by changing the current
 * step's index. The previous button and the back button share one handler, so both run the step's
 * callback before the move. Steps with a button of their own can call moveOn directly.
 */
import './RegistrationStepNavbar.css';
import type { ReactNode } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useBackButton } from '#app/forms/paged/useBackButton.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';

type Navigation = Pick<RegistrationStepProps, 'status' | 'updateStatus'>;

export interface RegistrationStepNavbarProps extends Navigation {
  allowPrevious?: boolean;
  allowNext?: boolean;
  /**
   * Disabling keeps the button visible but inactive, whereas without `allowPrevious` it is not
   * rendered at all.
   */
  disablePrevious?: boolean;
  disableNext?: boolean;
  /**
   * Runs before the index changes. It returns nothing, so it cannot stop the move; use
   * `disablePrevious` for that.
   */
  onBeforePrevious?(): void;
  onBeforeNext?(): void;
  /** Rendered after the next button. */
  children?: ReactNode;
}

/** Moves to the next step, if there is one. */
export function moveOn({ status, updateStatus }: Navigation): void {
  if (status.hasNext) updateStatus({ currentStep: status.currentStep + 1 });
}

export function RegistrationStepNavbar(props: RegistrationStepNavbarProps) {
  const { status, updateStatus } = props;
  function goPrevious() {
    props.onBeforePrevious?.();
    updateStatus({ currentStep: status.currentStep - 1 });
  }
  const hasPrevious = Boolean(props.allowPrevious && status.hasPrevious);
  // The back button follows the visible one: at step 2 it gets 2, but 0, which turns it off, when
  // going back is not allowed or is disabled.
  useBackButton(hasPrevious && !props.disablePrevious ? status.currentStep : 0, undefined, goPrevious);
  function goNext() {
    props.onBeforeNext?.();
    moveOn(props);
  }
  return (
    <footer className="registrationstepnavbar">
      <div className="left">
        {hasPrevious && (
          <button
            type="button"
            className="btnprevious lightbtn"
            disabled={props.disablePrevious}
            onClick={goPrevious}
          >
            <i className="velmar-chevron-left" aria-hidden="true" />
            <AppTextLabel i18n="actions.previous" />
          </button>
        )}
      </div>
      <div className="right">
        {props.allowNext && status.hasNext && (
          <button type="button" className="btnnext" disabled={props.disableNext} onClick={goNext}>
            <AppTextLabel i18n="actions.next" />
            <i className="velmar-chevron-right" aria-hidden="true" />
          </button>
        )}
        {props.children}
      </div>
    </footer>
  );
}
