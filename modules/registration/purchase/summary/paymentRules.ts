import type { PaymentModesConfiguration } from '#app/types/records.ts';
import { isFree } from '../order/money.ts';
import type { OfferedMode, OrderCheckResult, PaymentMode } from '../order/orderTypes.ts';
import { isOn, type PurchaseData, type PurchaseOptions } from '../purchaseSettings.ts';

export function offeredModes(modes: PaymentModesConfiguration | undefined): OfferedMode[] {
  return [...(modes?.onBilling ? ['onbilling' as const] : []), ...(modes?.online ? ['online' as const] : [])];
}

/** The payment mode for a checked order. Of two modes, none is preselected if the user `mustChoose`. */
export function settlePaymentMode(
  checked: OrderCheckResult,
  offered: readonly OfferedMode[],
  current: PaymentMode | undefined,
  mustChoose: boolean,
): PaymentMode | undefined {
  if (isFree(checked)) return 'free';
  if (offered.some((mode) => mode === current)) return current;
  if (offered.length < 2) return offered[0];
  return mustChoose ? undefined : 'online';
}

/** Whether an order that costs something lacks the billing details, which it could skip while it was free. */
export function isOrderTemplateMissing(
  checked: OrderCheckResult,
  { isOrderComplete }: PurchaseData,
  options: PurchaseOptions | undefined,
): boolean {
  return !isOrderComplete && isOn(options?.skipOrderTemplate) && !isFree(checked);
}

/** Whether the order may be placed. `checked` must be the response for this very data. */
export function canPay(
  checked: OrderCheckResult | undefined,
  data: PurchaseData,
  options: PurchaseOptions | undefined,
): boolean {
  if (!checked || checked.errors?.length || isOrderTemplateMissing(checked, data, options)) return false;
  return data.paymentMode !== undefined && (data.paymentMode === 'free') === isFree(checked);
}
