import type { PaymentRedirect } from '../order/orderTypes.ts';
import { PaymentMessage } from './PaymentMessage.tsx';
import { ProviderForm } from './ProviderForm.tsx';

export function RedirectMessage(redirect: PaymentRedirect) {
  return (
    <PaymentMessage tone="busy" text="redirect">
      <ProviderForm {...redirect} />
    </PaymentMessage>
  );
}
