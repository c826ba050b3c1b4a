import { useLayoutEffect } from 'react';
import { type AsyncState, useAsync } from '#app/helpers/async/useAsync.ts';
import type { PurchaseStepProps } from '../purchaseSteps.ts';
import { orderContent } from './orderRequest.ts';
import type { CheckedOrder } from './orderTypes.ts';

/**
 * Has the server check the order on mount and whenever its content changes, and stores the response as `checked`.
 * The status is "success" only while the response is the one for the data being rendered, so a late response or an
 * unchecked change can never enable the payment.
 */
export function useOrderCheck(
  { data, updateData, datasource, stepmgr }: PurchaseStepProps,
  enabled = true,
  checkOrder: () => Promise<CheckedOrder> = stepmgr.checkOrder,
): AsyncState<CheckedOrder> {
  const content = JSON.stringify(orderContent(data));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the rest of the data has no bearing on the check
  const check = useAsync(checkOrder, [datasource, content], { enabled });
  const checked = check.value;
  useLayoutEffect(() => {
    if (checked) updateData({ checked });
  }, [checked, updateData]);
  return check;
}
