import {
  personalTabPrefix,
  readTabText,
  removeTabKey,
  writeTabText,
} from '#app/helpers/storage/keyValueStorage.ts';
import type { OnlineOrder } from './submission.ts';

/**
 * The order that has left for its payment provider, kept in the tab: after a reload, or a press of Back on the
 * provider's page, the app must ask whether it is paid before it offers to pay again.
 */
const keyOf = (eventId: string) => `${personalTabPrefix}unfinishedpayment#${eventId}`;

export const rememberPayment = (eventId: string, order: OnlineOrder): void =>
  writeTabText(keyOf(eventId), JSON.stringify(order));

export const forgetPayment = (eventId: string): void => removeTabKey(keyOf(eventId));

export function findUnfinishedPayment(eventId: string): OnlineOrder | undefined {
  const text = readTabText(keyOf(eventId));
  return text ? (JSON.parse(text) as OnlineOrder) : undefined;
}
