import type { PaymentModesConfiguration } from '#app/types/records.ts';
import { isFree } from '../order/money.ts';
import type { OrderCheckResult, PaymentMode } from '../order/orderTypes.ts';
import { isOn, type PurchaseData, type PurchaseOptions } from '../purchaseSettings.ts';

export function offeredModes(modes: PaymentModesConfiguration | undefined): PaymentMode[] {
  return [...(modes?.onBilling ? ['onbilling' as const] : []), ...(modes?.online ? ['online' as const] : [])];
}

/** The payment mode for a checked order. Of two modes, none is preselected if the user `mustChoose`. */
export function settlePaymentMode(
  checked: OrderCheckResult,
  offered: readonly PaymentMode[],
  current: PaymentMode | undefined,
  mustChoose: boolean,
): PaymentMode | undefined {
  if (isFree(checked)) return 'free';
  if (current && offered.includes(current)) return current;
  if (offered.length < 2) return offered[0];
  return mustChoose ? undefined : 'online';
}

export type Obstacle = 'unchecked' | 'errors' | 'billingdetails' | 'mode';

/** What keeps an order from being placed, if anything. `checked` must be the response for this very data. */
export function obstacleToPayment(
  checked: OrderCheckResult | undefined,
  { order, isOrderInvalid, paymentMode }: PurchaseData,
  options: PurchaseOptions | undefined,
): Obstacle | undefined {
  if (!checked) return 'unchecked';
  if (checked.errors?.length) return 'errors';
  const lacksDetails = isOrderInvalid || Object.keys(order ?? {}).length === 0;
  if (lacksDetails && isOn(options?.skipOrderTemplate) && !isFree(checked)) return 'billingdetails';
  return paymentMode && (paymentMode === 'free') === isFree(checked) ? undefined : 'mode';
}
