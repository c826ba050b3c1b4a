import { useRef, useState } from 'react';
import type { RegistrationStepProps } from '../../registrationTypes.ts';
import { currencyOf } from '../order/basketLines.ts';
import type { OrderRequest } from '../order/orderTypes.ts';
import { type Submission, submissionOf } from './submission.ts';

/** Creates the order. Only a press calls `createOrder`, never a view, which may be mounted any number of times. */
export function useOrderSubmission(
  { data, clearData, datasource }: RegistrationStepProps,
  request: OrderRequest,
) {
  const [submission, setSubmission] = useState<Submission>();
  const isSending = useRef(false);

  async function createOrder(): Promise<void> {
    if (isSending.current) return;
    isSending.current = true;
    setSubmission({ status: 'sending' });
    // The data source has logged a failure, after which the order may or may not exist.
    const result = await datasource.createOrder(request).catch(() => null);
    const outcome = submissionOf(result, currencyOf(data.basket));
    isSending.current = false;
    setSubmission(outcome);
    if (outcome.status === 'accepted') clearData();
  }

  return { submission, createOrder, forget: () => setSubmission(undefined) };
}
