import { useRef } from 'react';
import { type AsyncState, useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { removeKey } from '#app/helpers/storage/keyValueStorage.ts';
import type { RegistrationDatasource } from '../../registrationDatasource.ts';
import type { OrderValidationResult } from '../order/orderTypes.ts';
import type { PaymentReturn } from './paymentReturn.ts';

/**
 * Has the server validate the order of a return. The status is "error" while it is unknown whether the order is paid,
 * also after a refusal: the money may have been taken, and nobody should pay twice.
 */
export function useOrderValidation(
  { action, orderId, orderArguments, verdict }: PaymentReturn,
  datasource: RegistrationDatasource,
): AsyncState<OrderValidationResult> {
  const running = useRef<Promise<OrderValidationResult>>(undefined);
  async function validateOrder(): Promise<OrderValidationResult> {
    try {
      const result = await datasource.validateOrder(action, orderId, orderArguments);
      // A response that is not JSON, such as the login page of a wifi network, says nothing about the order.
      if (!result || result instanceof Response) throw new Error('the response is not a validation');
      removeKey('lastorder');
      return result;
    } finally {
      running.current = undefined;
    }
  }
  const question = JSON.stringify([action, orderId, orderArguments]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the question holds everything that is sent
  return useAsync(() => (running.current ??= validateOrder()), [question], {
    enabled: verdict === 'validate',
    onError: (error) => getLogger('UI').error('order validation', error),
  });
}
