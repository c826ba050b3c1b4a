import { useRef } from 'react';
import { type AsyncState, useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import { removeKey } from '#app/helpers/storage/keyValueStorage.ts';
import type { RegistrationDatasource } from '../../registrationDatasource.ts';
import type { OrderValidationResult } from '../order/orderTypes.ts';
import { OrderPaymentStatus, type PaymentReturn } from './paymentReturn.ts';

const logger = getLogger('UI');

/** Asks the server whether an order is paid. The status is "error" only while that is unknown. */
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
    } catch (error) {
      if (!isRefusal(error)) throw error;
      logger.error('order validation', error);
      return { paymentStatus: OrderPaymentStatus.Error };
    } finally {
      running.current = undefined;
    }
  }
  const question = JSON.stringify([action, orderId, orderArguments]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the question holds everything that is sent
  return useAsync(() => (running.current ??= validateOrder()), [question], {
    enabled: verdict === 'validate',
    onError: (error) => logger.error('order validation', error),
  });
}
