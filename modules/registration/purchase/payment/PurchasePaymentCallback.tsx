import { useEffect, useEffectEvent } from 'react';
import { ignoreSecondClick } from '#app/components/controls/ignoreSecondClick.ts';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useRouter } from '#app/components/router.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import { parseQuery } from '#app/helpers/urls/queryString.ts';
import type { RegistrationStepProps } from '../../registrationTypes.ts';
import { useMoneyFormat } from '../order/useMoneyFormat.ts';
import { PurchaseStep, stepKey } from '../purchaseSteps.ts';
import { PaymentMessage } from './PaymentMessage.tsx';
import { idInTexts, outcomeOf, readPaymentReturn } from './paymentReturn.ts';
import { StartAgainButton } from './StartAgainButton.tsx';
import { forgetPayment } from './unfinishedPayment.ts';
import { useOrderValidation } from './useOrderValidation.ts';

const logger = getLogger('UI');

/** The return from a payment provider. It starts cold: everything it knows is in the URL. */
export function PurchasePaymentCallback({
  location,
  event,
  datasource,
  trackActions,
}: RegistrationStepProps) {
  const { history } = useRouter();
  const returned = readPaymentReturn(location.search, event.id);
  const { action, orderId, verdict } = returned;

  const report = useEffectEvent(() => {
    trackActions?.('ticketing', 'payment', action);
    if (verdict === 'unhandled')
      logger.error(
        `Callback from payment provider not managed : Query = ${JSON.stringify(parseQuery(location.search))}`,
      );
  });
  useEffect(() => report(), []);

  const validation = useOrderValidation(returned, datasource);
  const order = validation.value?.order;
  const format = useMoneyFormat(order?.currency);
  const outcome = outcomeOf(returned, validation.value);
  const hasFailed = validation.status === 'error';
  // The action comes from the URL, so it must not be able to select the text of a confirmation.
  const ownText = ['onbilling', 'free'].includes(action) ? undefined : `${action}.text`;
  const message = (
    {
      paid: { tone: 'success', title: 'accepted.title', text: 'accepted.finaltext' },
      canceled: { tone: 'failure', title: 'cancel.title', text: 'cancel.text' },
      error: { tone: 'failure', title: 'error.title', text: 'error.text' },
      unhandled: { tone: 'failure', title: 'error.title', text: ownText },
      unknown: { tone: hasFailed ? 'unknown' : 'busy', title: `${action}.title`, text: 'payerapproved.wait' },
    } as const
  )[outcome];
  useEffect(() => {
    if (outcome === 'paid') forgetPayment(event.id);
  }, [outcome, event.id]);
  function startAgain() {
    forgetPayment(event.id);
    ignoreSecondClick();
    history.push(`${location.pathname}?${stepKey}=${PurchaseStep.Basket}`);
  }
  const inject = {
    order: (outcome === 'paid' && order?.orderId) || idInTexts(orderId),
    price: format(order?.price),
  };

  return (
    <div className="purchasestep paymentcallback">
      <PaymentMessage {...message} inject={inject} usescripts>
        {hasFailed && (
          <button type="button" onClick={validation.retry}>
            <AppTextLabel i18n="actions.retry" />
          </button>
        )}
        {outcome !== 'unknown' && <StartAgainButton onClick={startAgain} />}
      </PaymentMessage>
    </div>
  );
}
