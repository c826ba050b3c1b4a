import { useCallback, useEffect, useLayoutEffect, useState } from 'react';
import { parseQuery, queryValue } from '#app/helpers/queryString.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { useQueryKey } from '../steps/useQueryKey.ts';
import { useSubmission } from './payment/useSubmission.ts';
import {
  type Gate,
  nbSteps,
  type PurchaseNavigation,
  PurchaseStep,
  type PurchaseStepManager,
  stepOfUrl,
} from './purchaseSteps.ts';

const basketOnly = Array.from({ length: nbSteps }, (_, index) => index === PurchaseStep.Basket);

/** What is known about one visit of a sub-step. */
const newVisit = (index: number) => ({ index, gate: 'closed' as Gate, isWaiting: false, refusals: 0 });

/** Keeps the current sub-step in the URL, and decides which moves are allowed. */
export function usePurchaseNavigation(props: RegistrationStepProps) {
  const setUrlStep = useQueryKey('purchasestep');
  const urlStep = queryValue(parseQuery(props.location.search), 'purchasestep') ?? '0';
  const [stepsEnabled, setStepsEnabled] = useState(basketOnly);
  const { submission, submit, forget } = useSubmission(props);

  // Once an order is on its way, the browser's Back button must not lead to a second one.
  const isFinal = submission?.status === 'sending' || submission?.status === 'accepted';
  const showsRefusal = submission?.status === 'refused' && urlStep === String(PurchaseStep.Payment);
  const index = isFinal || showsRefusal ? PurchaseStep.Payment : stepOfUrl(urlStep, stepsEnabled);

  useEffect(() => {
    if (urlStep !== String(index)) setUrlStep(index, 'replace');
  }, [urlStep, index, setUrlStep]);

  const [visit, setVisit] = useState(newVisit(index));
  if (visit.index !== index) setVisit(newVisit(index));

  const setGate = useCallback(
    (gate: Gate) => {
      setVisit((current) => ({ ...current, gate }));
      if (gate !== 'checking') setStepsEnabled((flags) => flags.with(index + 1, gate === 'open'));
    },
    [index],
  );

  function moveToPurchaseStep(target: number): void {
    if (target > index && visit.gate !== 'open') {
      const isWaiting = visit.gate === 'checking';
      setVisit({ ...visit, isWaiting, refusals: visit.refusals + (isWaiting ? 0 : 1) });
      return;
    }
    if (target === PurchaseStep.Payment) submit();
    else forget();
    setUrlStep(target);
    props.trackActions?.('ticketing', 'currentstep', target);
  }

  // Leaving the last field starts a check, so a press on Next often meets one.
  useEffect(() => {
    if (!visit.isWaiting || visit.gate === 'checking') return;
    setVisit({ ...visit, isWaiting: false });
    moveToPurchaseStep(index + 1);
  });

  const currentStep: PurchaseNavigation = {
    currentPurchaseStep: index,
    stepsEnabled,
    isWaiting: visit.isWaiting,
    disableNav: isFinal,
  };
  const stepmgr: PurchaseStepManager = {
    setGate,
    basketChanged: () => setStepsEnabled(basketOnly),
    refusals: visit.refusals,
    submission,
  };
  return { currentStep, stepmgr, moveToPurchaseStep };
}

/** Reports a sub-step's gate before the browser can deliver another click. */
export function useGate({ setGate }: PurchaseStepManager, gate: Gate): void {
  useLayoutEffect(() => setGate(gate), [setGate, gate]);
}
