/*
 * Works out the current sub-step from the URL, the sub-steps passed so far and the state of the
 * order that was sent, and corrects the URL when it disagrees. The sub-step on screen reports
 * whether Next is allowed, and that report both gates the button and unlocks the following
 * sub-step for the URL. A press on Next during a check is remembered and carried out when the
 * check ends. Moving to the payment creates the order, and any other move forgets it.
 */
import { useCallback, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { useNextVisit } from '#app/forms/useNextVisit.ts';
import { parseQuery, queryValue } from '#app/helpers/urls/queryString.ts';
import { useBackLeaves } from '../engine/useBackLeaves.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { useQueryKey } from '../steps/useQueryKey.ts';
import { orderRequest } from './order/orderRequest.ts';
import { useReturnUrl } from './order/useReturnUrl.ts';
import { isConfirmed } from './payment/submission.ts';
import { useOrderSubmission } from './payment/useOrderSubmission.ts';
import {
  type AllowNext,
  nbSteps,
  type PurchaseNavigation,
  PurchaseStep,
  type PurchaseStepManager,
  stepKey,
  stepOfUrl,
} from './purchaseSteps.ts';

const basketOnly = Array.from({ length: nbSteps }, (_, index) => index === PurchaseStep.Basket);

/** What is known about one visit of a sub-step. */
const newVisit = (index: number) => ({ index, allowNext: false as AllowNext, isWaiting: false });

/** Keeps the current sub-step in the URL, and decides which moves are allowed. */
export function usePurchaseNavigation(props: RegistrationStepProps) {
  const { data, datasource, location } = props;
  const updateRouteStep = useQueryKey(stepKey);
  const urlStep = queryValue(parseQuery(location.search), stepKey) ?? '0';
  const [stepsEnabled, setStepsEnabled] = useState(basketOnly);
  const request = orderRequest(data, useReturnUrl(location));
  const order = useOrderSubmission(props, request);
  const { createOrder, forget } = order;

  function openAfresh() {
    forget();
    props.openAfresh();
  }
  const isNextVisit = useNextVisit(isConfirmed(order.submission), openAfresh, stepKey);
  // On a next visit the old order is ignored in this very render, without waiting for it to be
  // forgotten.
  const submission = isNextVisit ? undefined : order.submission;

  // Once an order is on its way, the browser's Back button must not lead to a second one.
  const isOver = submission?.status === 'accepted' || submission?.status === 'unfinished';
  const isFinal = isOver || submission?.status === 'sending';
  useBackLeaves(props, isOver);
  const showsRefusal = submission?.status === 'refused' && urlStep === String(PurchaseStep.Payment);
  // `stepOfUrl` stops at the summary, so the payment shows only for an order that was sent. A URL
  // with 3 while sub-step 2 is still locked leads to the basket.
  const index = isFinal || showsRefusal ? PurchaseStep.Payment : stepOfUrl(urlStep, stepsEnabled);

  useEffect(() => {
    // Replaces the history entry, so that Back does not return to the index just corrected.
    if (urlStep !== String(index)) updateRouteStep(index, 'replace');
  }, [urlStep, index, updateRouteStep]);

  const [visit, setVisit] = useState(newVisit(index));
  // Resets during rendering, so the permission given by one sub-step is never applied to the next.
  if (visit.index !== index) setVisit(newVisit(index));

  const allowNext = useCallback(
    (flag: AllowNext) => {
      setVisit((current) => ({ ...current, allowNext: flag }));
      // "pending" leaves the flag as it was, while a retry function locks the next sub-step. It
      // must not be reported from the payment, which has no sub-step after it: `with` throws for
      // an index out of range.
      if (flag !== 'pending') setStepsEnabled((flags) => flags.with(index + 1, flag === true));
    },
    [index],
  );
  const onInvalidNext = useRef<() => void>(null);

  function moveToPurchaseStep(target: number): void {
    // Moves back are never held up. A retry function is called and then treated like "pending",
    // and only a plain `false` reaches the sub-step's own handler.
    if (target > index && visit.allowNext !== true) {
      if (typeof visit.allowNext === 'function') visit.allowNext();
      if (visit.allowNext) setVisit({ ...visit, allowNext: 'pending', isWaiting: true });
      else onInvalidNext.current?.();
      return;
    }
    if (target === PurchaseStep.Payment) createOrder();
    else forget();
    updateRouteStep(target);
    props.trackActions?.('ticketing', 'currentstep', target);
  }

  // Leaving the last field starts a check, so a press on Next often meets one.
  useEffect(() => {
    // The wait ends with any verdict. `true` moves on, `false` goes through the refusal above, and
    // a function means that the check has failed again, which needs a new press.
    if (!visit.isWaiting || visit.allowNext === 'pending') return;
    setVisit({ ...visit, isWaiting: false });
    if (typeof visit.allowNext === 'boolean') moveToPurchaseStep(index + 1);
  });

  const currentStep: PurchaseNavigation = {
    currentPurchaseStep: index,
    nbSteps,
    stepsEnabled,
    allowNext: visit.allowNext,
    isWaiting: visit.isWaiting,
    disableNav: isFinal,
  };
  const stepmgr: PurchaseStepManager = {
    allowNext,
    onInvalidNext,
    checkOrder: () => datasource.checkOrder(request),
    checkEmailUnicity: async (mail) => (await datasource.checkEmailUnicity(mail)).isNotUsed,
    basketChanged: () => setStepsEnabled(basketOnly),
    submission,
    comeBack: order.comeBack,
    resume: order.resume,
    startAgain() {
      moveToPurchaseStep(PurchaseStep.Basket);
      props.skipEntries();
    },
  };
  return { currentStep, stepmgr, moveToPurchaseStep };
}

/** Reports whether Next is allowed before the browser can deliver another click. */
export function useAllowNext({ allowNext }: PurchaseStepManager, flag: AllowNext): void {
  useLayoutEffect(() => allowNext(flag), [allowNext, flag]);
}

/** Calls `handler` on each refused Next while the component is mounted. */
export function useInvalidNext({ onInvalidNext }: PurchaseStepManager, handler: () => void): void {
  // Without a dependency list the ref gets the latest handler after each render, and it is cleared
  // on unmount.
  useImperativeHandle(onInvalidNext, () => handler);
}
