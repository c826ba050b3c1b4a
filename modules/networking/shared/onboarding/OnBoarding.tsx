/*
 * Runs the networking wizard as a list of step names and an index into it. The page template and
 * the event decide the list, each name maps to a component, and the current step either calls
 * moveNext to raise the index or onCompleted to end the wizard. The panel around the step is keyed
 * by the index, so a move mounts a fresh panel and step instead of reusing the old ones.
 */
import './OnBoarding.css';
import { type ComponentType, type ReactNode, useEffect, useRef, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { OnBoardingProps } from '#app/core/corePort.ts';
import { EventTradsContext } from '#app/core/texts/EventTradsContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { OnBoardingEnd } from './OnBoardingEnd.tsx';
import { OnBoardingInterest } from './OnBoardingInterest.tsx';
import { OnBoardingProfile } from './OnBoardingProfile.tsx';
import { OnBoardingStart } from './OnBoardingStart.tsx';
import {
  chooseSteps,
  findProfileModule,
  type OnBoardingStepProps,
  type StepName,
} from './onboardingSteps.ts';

/**
 * The Record type makes the compiler ask for a component as soon as StepName gains a name.
 */
const stepComponents: Record<StepName, ComponentType<OnBoardingStepProps>> = {
  start: OnBoardingStart,
  profile: OnBoardingProfile,
  interest: OnBoardingInterest,
  end: OnBoardingEnd,
};

/** Milliseconds between a panel's first render and the start of its entrance. */
const activationDelay = 50;

/** Asks a new attendee whether to take part in networking, then for their profile and interests. */
export function OnBoarding({ networkingtemplate, onCompleted }: OnBoardingProps) {
  const { translate } = useI18nResource();
  const event = useAppSelector((state) => state.event);
  // Chosen once, at mount. If the list followed later changes of the event, a step could appear or
  // vanish before the current index, and the user would repeat or skip one.
  const [steps] = useState(() => chooseSteps(networkingtemplate, event));
  const [index, setIndex] = useState(0);
  // An index beyond the list falls back to the end step: with start, profile and end, index 1
  // gives the profile and index 3 would give the end.
  const Step = stepComponents[steps[index] ?? 'end'];
  const close = () => onCompleted();
  return (
    <EventTradsContext>
      <div className="networkingonboarding">
        <section>
          <OnBoardingPanel key={index}>
            <Step
              event={event}
              formTemplateId={findProfileModule(networkingtemplate)?.formTemplateId}
              moveNext={() => setIndex(index + 1)}
              onCompleted={close}
            />
          </OnBoardingPanel>
        </section>
        <footer />
        <button
          type="button"
          className="btnclose iconbtn"
          aria-label={translate('actions.close')}
          onClick={close}
        >
          <i className="velmar-dialog-cancel" />
        </button>
      </div>
    </EventTradsContext>
  );
}

/** Fades a step in. It takes the focus, since the button that led here is gone. */
function OnBoardingPanel({ children }: { children: ReactNode }) {
  const panel = useRef<HTMLDivElement>(null);
  const [isActive, setActive] = useState(false);
  useEffect(() => {
    // Scrolling is left to the next lines, which put the whole modal at its top. The modal
    // outlives the step, so it would otherwise keep the scroll position of the one before.
    panel.current?.focus({ preventScroll: true });
    const scroller = panel.current?.closest('.popover-modal');
    if (scroller) scroller.scrollTop = 0;
    // The first render has no "active" class; the timer adds it by calling setActive(true), as the
    // last argument is handed to the callback.
    const timer = setTimeout(setActive, activationDelay, true);
    return () => clearTimeout(timer);
  }, []);
  return (
    <div ref={panel} className={classNames('onboardingpanel', isActive && 'active')} tabIndex={-1}>
      {children}
    </div>
  );
}
