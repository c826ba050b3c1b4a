import { useRef, useState } from 'react';
import type { RegistrationStepProps } from '../../registrationTypes.ts';
import { currencyOf } from '../order/basketLines.ts';
import { orderRequest } from '../order/orderRequest.ts';
import { useReturnUrl } from '../order/useReturnUrl.ts';
import { type Submission, submissionOf } from './submission.ts';

/** Creates the order. Only a press calls `submit`, never a view, which may be mounted any number of times. */
export function useSubmission({ data, clearData, datasource, location }: RegistrationStepProps) {
  const returnUrl = useReturnUrl(location);
  const [submission, setSubmission] = useState<Submission>();
  const isSending = useRef(false);

  async function submit(): Promise<void> {
    if (isSending.current) return;
    isSending.current = true;
    setSubmission({ status: 'sending' });
    // The data source has logged a failure, which leaves the order's fate unknown.
    const result = await datasource.createOrder(orderRequest(data, returnUrl)).catch(() => null);
    const outcome = submissionOf(result, currencyOf(data.basket));
    isSending.current = false;
    setSubmission(outcome);
    if (outcome.status === 'accepted') clearData();
  }

  return { submission, submit, forget: () => setSubmission(undefined) };
}
