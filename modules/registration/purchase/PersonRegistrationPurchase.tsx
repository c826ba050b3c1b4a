/*
 * Chooses between two views of the ticket step: the outcome of a payment when there is a return
 * query to handle, otherwise a wizard of five sub-steps. The return query comes from the address
 * itself or from an unfinished payment remembered for this event. In the wizard,
 * usePurchaseNavigation supplies the current index, and that one number picks the sub-step
 * component, its texts and the state of header and footer. The sub-step receives stepmgr, the
 * footer moveToPurchaseStep, both from that same hook.
 */
import './PersonRegistrationPurchase.css';
import { type ComponentType, useEffect } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { useNextVisit } from '#app/forms/useNextVisit.ts';
import { usePageTurn } from '#app/forms/usePageTurn.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { parseQuery } from '#app/helpers/urls/queryString.ts';
import { scrollPageToTop } from '#app/pages/page/scrollPageToTop.ts';
import { useIsHere } from '../engine/useIsHere.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { StepTitle } from '../steps/StepTitle.tsx';
import { CreateBasket } from './basket/CreateBasket.tsx';
import { displayOf } from './basket/columns.ts';
import { FillOrderDetail } from './details/FillOrderDetail.tsx';
import { FillTicketsDetail } from './details/FillTicketsDetail.tsx';
import { PersonRegistrationPurchaseFooter } from './PersonRegistrationPurchaseFooter.tsx';
import { PersonRegistrationPurchaseHeader } from './PersonRegistrationPurchaseHeader.tsx';
import { PurchasePayment } from './payment/PurchasePayment.tsx';
import { PurchasePaymentCallback } from './payment/PurchasePaymentCallback.tsx';
import { findUnfinishedPayment } from './payment/unfinishedPayment.ts';
import { PurchaseStep, type PurchaseStepProps, stepKey, stepTexts } from './purchaseSteps.ts';
import { PurchaseSummary } from './summary/PurchaseSummary.tsx';
import { usePurchaseNavigation } from './usePurchaseNavigation.ts';
import { usePurchaseTemplates } from './usePurchaseTemplates.ts';

/**
 * Indexed by currentPurchaseStep, the number that also indexes stepTexts and is compared with
 * PurchaseStep. The order must stay the same in all three, or a sub-step would appear under
 * another one's title and buttons.
 */
const subSteps: ComponentType<PurchaseStepProps>[] = [
  CreateBasket,
  FillOrderDetail,
  FillTicketsDetail,
  PurchaseSummary,
  PurchasePayment,
];

/** The step that sells tickets: a wizard of its own, or the outcome of a payment that the user returns from. */
export function PersonRegistrationPurchase(props: RegistrationStepProps) {
  const { history } = useRouter();
  const isHere = useIsHere();
  const { location, event } = props;
  const { search } = location;
  // Until the server has answered whether an order is paid, every way into the shop leads back to the question.
  const returned = parseQuery(search).action ? search : findUnfinishedPayment(event.id)?.unansweredReturn;
  const isReturn = Boolean(returned);
  // Brings the address in line with a remembered return. It replaces the history entry, so Back
  // does not land on the address without the return query, and the comparison with `search` ends
  // the effect's work once both agree.
  useEffect(() => {
    if (returned && returned !== search && isHere()) history.replace(returned);
  }, [returned, search, isHere, history]);
  useNextVisit(isReturn, props.openAfresh, stepKey);
  const { customCSSClass } = props.step.step;
  // The callback gets `returned` as its search in this same render, without waiting for the effect
  // above to change the address.
  return (
    <div
      className={classNames('registrationstep personpurchase', isReturn && 'paymentcallback', customCSSClass)}
    >
      {returned ? (
        <PurchasePaymentCallback {...props} location={{ ...location, search: returned }} />
      ) : (
        <PurchaseWizard {...props} />
      )}
    </div>
  );
}

/**
 * A component of its own, so that the navigation and template hooks do not run while a payment's
 * outcome is shown.
 */
function PurchaseWizard(props: RegistrationStepProps) {
  const { currentStep, stepmgr, moveToPurchaseStep } = usePurchaseNavigation(props);
  const index = currentStep.currentPurchaseStep;
  const templates = usePurchaseTemplates(props, index === PurchaseStep.OrderDetail);
  const display = displayOf(props.step.step.properties?.display);
  // An index outside the list falls back to the basket. `texts` may then be undefined, which is
  // why textKeys is guarded below.
  const SubStep = subSteps[index] ?? CreateBasket;
  const texts = stepTexts[index];
  // The ref goes on the section, whose tabIndex of -1 lets script focus it while keeping it out of
  // the tab order.
  const section = usePageTurn(index, scrollPageToTop);

  return (
    <>
      <PersonRegistrationPurchaseHeader isFullSize={props.isFullSize} currentStep={currentStep} />
      <section ref={section} className="contentsection" tabIndex={-1}>
        <StepTitle
          textKeys={texts && [texts.pretitleTextKey, texts.titleTextKey, texts.descriptionTextKey]}
        />
        <SubStep
          {...props}
          currentStep={currentStep}
          stepmgr={stepmgr}
          display={display}
          templates={templates}
        />
      </section>
      <PersonRegistrationPurchaseFooter
        isFullSize={props.isFullSize}
        currentStep={currentStep}
        moveTo={moveToPurchaseStep}
      />
    </>
  );
}
