import { useLayoutEffect } from 'react';
import { type AsyncState, useAsync } from '#app/helpers/async/useAsync.ts';
import type { RegistrationStepProps } from '../../registrationTypes.ts';
import { orderContent, orderRequest } from './orderRequest.ts';
import type { OrderCheckResult } from './orderTypes.ts';
import { useReturnUrl } from './useReturnUrl.ts';

/**
 * Has the server check the order on mount and whenever its content changes, and stores the response as `checked`.
 * The status is "success" only while the response is the one for the data being rendered, so a late response or an
 * unchecked change can never open the way to the payment.
 */
export function useOrderCheck(
  { data, updateData, datasource, location }: RegistrationStepProps,
  enabled = true,
): AsyncState<OrderCheckResult> {
  const returnUrl = useReturnUrl(location);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the rest of the data has no bearing on the check
  const check = useAsync(
    async () => {
      const response = await datasource.checkOrder(orderRequest(data, returnUrl));
      if (response && (typeof response.discountPriceTtc === 'number' || response.errors?.length))
        return response;
      throw new Error('the order check has neither a price nor errors');
    },
    [datasource, JSON.stringify(orderContent(data))],
    { enabled },
  );
  const checked = check.value;
  useLayoutEffect(() => {
    if (checked) updateData({ checked });
  }, [checked, updateData]);
  return check;
}
