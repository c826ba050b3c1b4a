import { type SubmitEvent, useEffect, useRef } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { PaymentRedirect } from '../order/orderTypes.ts';

const submitDelay = 100;

/** A field named "submit" hides the form's own method. */
const submit = (form: HTMLFormElement | null) => HTMLFormElement.prototype.submit.call(form);

/** Leaves for the payment provider. The button has no name, because providers verify a signature over all fields. */
export function ProviderForm({ url, verb, parameters }: PaymentRedirect) {
  const form = useRef<HTMLFormElement>(null);
  const timer = useRef<number>(undefined);
  useEffect(() => {
    timer.current = window.setTimeout(() => submit(form.current), submitDelay);
    return () => clearTimeout(timer.current);
  }, []);
  function submitNow(event: SubmitEvent) {
    clearTimeout(timer.current);
    // The browser's own submission would be kept out of the app's window (`externalLinks.ts`).
    event.preventDefault();
    submit(form.current);
  }
  return (
    <form ref={form} id="payment" method={verb} action={url} onSubmit={submitNow}>
      {Object.entries(parameters ?? {}).map(([name, value]) => (
        <input key={name} type="hidden" id={name} name={name} value={value ?? ''} />
      ))}
      <button type="submit">
        <AppTextLabel i18n="registration.personpurchase.order.payment.redirect.validate" />
      </button>
    </form>
  );
}
