import { useEffect, useRef } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { PaymentRedirect } from '../order/orderTypes.ts';

const submitDelay = 100;

/** Leaves for the payment provider. The button has no name, because providers verify a signature over all fields. */
export function ProviderForm({ url, verb, parameters }: PaymentRedirect) {
  const form = useRef<HTMLFormElement>(null);
  const timer = useRef<number>(undefined);
  useEffect(() => {
    // A field named "submit" hides the form's own method.
    timer.current = window.setTimeout(() => HTMLFormElement.prototype.submit.call(form.current), submitDelay);
    return () => clearTimeout(timer.current);
  }, []);
  return (
    <form ref={form} id="payment" method={verb} action={url} onSubmit={() => clearTimeout(timer.current)}>
      {Object.entries(parameters ?? {}).map(([name, value]) => (
        <input key={name} type="hidden" id={name} name={name} value={value ?? ''} />
      ))}
      <button type="submit">
        <AppTextLabel i18n="registration.personpurchase.order.payment.redirect.validate" />
      </button>
    </form>
  );
}
