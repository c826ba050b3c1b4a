/*
 * Shows that the buyer is being taken to the provider, around the form that leads there. In the
 * shell the form also gets a handler that waits for the in-app browser: a returned query goes into
 * the current history entry, and an empty one is reported as a comeback.
 */
import { useRef } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { isInShell } from '#app/platform/shell.ts';
import type { PurchaseStepManager } from '../purchaseSteps.ts';
import { PaymentMessage } from './PaymentMessage.tsx';
import { ProviderForm } from './ProviderForm.tsx';
import { payInShell } from './payInShell.ts';
import type { OnlineOrder } from './submission.ts';

interface Props {
  order: OnlineOrder;
  stepmgr: PurchaseStepManager;
}

/** Takes the buyer to the payment provider. */
export function RedirectMessage({ order, stepmgr }: Props) {
  const { history } = useRouter();
  const isOpen = useRef(false);
  async function pay() {
    // A ref changes at once, so a second call is turned away even before a render.
    if (isOpen.current) return;
    isOpen.current = true;
    // Read before the wait, so the returned query joins the path on which the payment began.
    const { pathname } = history.location;
    const search = await payInShell(order.redirect, order.returnUrl);
    if (search) history.replace(pathname + search);
    else stepmgr.comeBack();
  }
  return (
    <PaymentMessage tone="busy" textKey="registration.personpurchase.order.payment.redirect">
      <ProviderForm {...order.redirect} openBeside={isInShell() ? pay : undefined} />
    </PaymentMessage>
  );
}
