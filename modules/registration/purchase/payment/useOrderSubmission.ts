import { useEffect, useEffectEvent, useState } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import { useIsHere } from '../../engine/useIsHere.ts';
import type { RegistrationStepProps } from '../../registrationTypes.ts';
import { currencyOf } from '../order/basketLines.ts';
import { toCents } from '../order/money.ts';
import { orderToPlace } from '../order/orderRequest.ts';
import type { OrderCheckResult, OrderError, OrderRequest } from '../order/orderTypes.ts';
import { type OnlineOrder, type Submission, submissionOf } from './submission.ts';
import { findUnfinishedPayment, forgetPayment, rememberPayment } from './unfinishedPayment.ts';

const refusal = (errors: OrderError[]): Submission => ({ status: 'refused', errors });

/** Creates the order. Only a press calls `createOrder`, never a view, which may be mounted any number of times. */
export function useOrderSubmission(
  { data, clearData, datasource, event, properties, openAfresh }: RegistrationStepProps,
  request: OrderRequest,
) {
  const [submission, setSubmission] = useState<Submission | undefined>(() => {
    const order = findUnfinishedPayment(event.id);
    return order && { status: 'unfinished', order };
  });
  const isHere = useIsHere();

  /** The buyer is back from the provider without its redirect. */
  const comeBack = () =>
    setSubmission((current) => {
      const order = current?.status === 'accepted' ? current.order : undefined;
      return order?.kind === 'redirect' ? { status: 'unfinished', order } : current;
    });
  /** Back on the provider's page may restore this page as it was left, although the order has been paid since. */
  const onPageShow = useEffectEvent(({ persisted }: PageTransitionEvent) => {
    if (persisted && submission && 'order' in submission && submission.order.kind === 'redirect')
      openAfresh();
  });
  useEffect(() => {
    const listener = (event: PageTransitionEvent) => onPageShow(event);
    window.addEventListener('pageshow', listener);
    return () => window.removeEventListener('pageshow', listener);
  }, []);

  const failedAs = (status: 'unsent' | 'lost') => (error: unknown) => {
    getLogger('UI').error(`the order is ${status}`, error);
    return isRefusal(error) ? refusal([]) : { status };
  };

  /** The summary may have been open for long, so the price is checked once more. The buyer may leave meanwhile. */
  async function placeOrder({ errors, discountPriceTtc }: OrderCheckResult): Promise<Submission> {
    if (!isHere()) return { status: 'unsent' };
    if (errors?.length) return refusal(errors);
    if (toCents(discountPriceTtc) !== toCents(data.checked?.discountPriceTtc ?? 0))
      return { status: 'repriced' };
    return datasource
      .createOrder(orderToPlace(request, properties.options))
      .then(
        (result) => submissionOf(result, currencyOf(data.basket), request.baseReturnUrl),
        failedAs('lost'),
      );
  }

  async function createOrder(): Promise<void> {
    setSubmission({ status: 'sending' });
    const outcome = await datasource.checkOrderToSend(request).then(placeOrder, failedAs('unsent'));
    setSubmission(outcome);
    if (outcome.status !== 'accepted') return;
    clearData();
    if (outcome.order.kind === 'redirect') rememberPayment(event.id, outcome.order);
  }

  function forget() {
    forgetPayment(event.id);
    setSubmission(undefined);
  }

  /** Leaves for the provider again, with the same order. */
  const resume = (order: OnlineOrder) => setSubmission({ status: 'accepted', order, currency: undefined });

  return { submission, createOrder, comeBack, resume, forget };
}
