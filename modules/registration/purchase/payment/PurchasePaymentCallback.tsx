import { useContext, useEffect, useEffectEvent, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useRouter } from '#app/components/router.tsx';
import { IsSkippedContext } from '#app/forms/paged/useSkippedEntries.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { parseQuery, urlWithQuery } from '#app/helpers/urls/queryString.ts';
import type { RegistrationStepProps } from '../../registrationTypes.ts';
import { useMoneyFormat } from '../order/useMoneyFormat.ts';
import { PurchaseStep, stepKey } from '../purchaseSteps.ts';
import { PaymentMessage } from './PaymentMessage.tsx';
import {
  idInTexts,
  linkQuery,
  outcomeOf,
  PaymentReturnAction,
  type ReturnOutcome,
  readPaymentReturn,
  withoutReturn,
} from './paymentReturn.ts';
import { StartAgainButton } from './StartAgainButton.tsx';
import { findUnfinishedPayment, forgetPayment, rememberPayment } from './unfinishedPayment.ts';
import { useOrderValidation } from './useOrderValidation.ts';

const logger = getLogger('UI');

const messages = {
  paid: {
    tone: 'success',
    titleTextKey: 'registration.personpurchase.order.payment.accepted.title',
    textKey: 'registration.personpurchase.order.payment.accepted.finaltext',
  },
  canceled: {
    tone: 'failure',
    titleTextKey: 'registration.personpurchase.order.payment.cancel.title',
    textKey: 'registration.personpurchase.order.payment.cancel.text',
  },
  error: {
    tone: 'failure',
    titleTextKey: 'registration.personpurchase.order.payment.error.title',
    textKey: 'registration.personpurchase.order.payment.error.text',
  },
  unhandled: {
    tone: 'failure',
    titleTextKey: 'registration.personpurchase.order.payment.error.title',
    textKey: undefined,
  },
  unknown: {
    tone: 'busy',
    // That of the action.
    titleTextKey: undefined,
    textKey: 'registration.personpurchase.order.payment.payerapproved.wait',
  },
} as const;

/** The text that belongs to the return's action: of a card payment, only an organiser has written one. */
function textKeyOf(action: string, outcome: ReturnOutcome): string | undefined {
  const isCardPaid = outcome === 'paid' && action === PaymentReturnAction.OgoneTransactionAccepted;
  // The action comes from the URL, so it must not be able to select the text of another confirmation.
  const isFailure = outcome === 'unhandled' && !['onbilling', 'free'].includes(action);
  return isCardPaid || isFailure ? `registration.personpurchase.order.payment.${action}.text` : undefined;
}

/** The return from a payment provider. It starts cold: everything it knows is in the URL. */
export function PurchasePaymentCallback({
  location,
  event,
  datasource,
  trackActions,
}: RegistrationStepProps) {
  const { history } = useRouter();
  const isSkipped = useContext(IsSkippedContext);
  // The provider has added keys of its own to the URL that the buyer left from, which is forgotten by a reload.
  const [left] = useState(() => findUnfinishedPayment(event.id));
  const shopQuery = left ? withoutReturn(new URL(left.returnUrl).search) : linkQuery(location.search);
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
  const message = messages[outcome];
  const { translate } = useI18nResource();
  const actionTextKey = textKeyOf(action, outcome);
  const hasActionText = actionTextKey && translate(actionTextKey, undefined, '');
  // After any other failure the buyer may still pay for the order.
  const isOver = outcome === 'paid' || outcome === 'canceled' || ['canceled', 'back'].includes(action);
  const unansweredReturn = outcome === 'unknown' ? location.search : undefined;
  useEffect(() => {
    // Back may pass the return of an earlier order.
    if (isSkipped()) return;
    if (isOver) forgetPayment(event.id);
    else if (left) rememberPayment(event.id, { ...left, unansweredReturn });
  }, [isOver, unansweredReturn, event.id, left, isSkipped]);
  // The shop leads back here until the server has answered, which it may never do.
  const canLeave = outcome !== 'unknown' || (hasFailed && left?.unansweredReturn);
  function startAgain() {
    forgetPayment(event.id);
    history.push(urlWithQuery({ ...location, search: shopQuery }, { [stepKey]: PurchaseStep.Basket }));
  }
  const inject = {
    order: (outcome === 'paid' && order?.orderId) || idInTexts(orderId),
    price: format(order?.price),
  };

  return (
    <div className="purchasestep paymentcallback">
      <PaymentMessage
        tone={hasFailed ? 'unknown' : message.tone}
        titleTextKey={message.titleTextKey ?? `registration.personpurchase.order.payment.${action}.title`}
        textKey={hasActionText ? actionTextKey : message.textKey}
        inject={inject}
        usescripts
      >
        {hasFailed && (
          <button type="button" onClick={validation.retry}>
            <AppTextLabel i18n="actions.retry" />
          </button>
        )}
        {canLeave && <StartAgainButton onClick={startAgain} />}
      </PaymentMessage>
    </div>
  );
}
