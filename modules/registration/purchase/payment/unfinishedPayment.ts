import {
  personalTabPrefix,
  readTabText,
  readText,
  removeKey,
  removeTabKey,
  writeTabText,
  writeText,
} from '#app/helpers/storage/keyValueStorage.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { OnlineOrder } from './submission.ts';

/**
 * The order that has left for its payment provider: after a reload, or a press of Back on the provider's page, the app
 * must ask whether it is paid before it offers to pay again. A browser may be somebody else's next, so it keeps the
 * order in the tab. A phone may end the app while its buyer confirms the payment in their bank's.
 */
const storage = () =>
  isInShell()
    ? { read: readText, write: writeText, remove: removeKey }
    : { read: readTabText, write: writeTabText, remove: removeTabKey };

const keyOf = (eventId: string) => `${personalTabPrefix}unfinishedpayment#${eventId}`;

export function rememberPayment(eventId: string, order: OnlineOrder): void {
  storage().write(keyOf(eventId), JSON.stringify(order));
}

export const forgetPayment = (eventId: string): void => storage().remove(keyOf(eventId));

export function findUnfinishedPayment(eventId: string): OnlineOrder | undefined {
  const text = storage().read(keyOf(eventId));
  return text ? (JSON.parse(text) as OnlineOrder) : undefined;
}
