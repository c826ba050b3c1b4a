import { type SubmitEvent, useEffect, useEffectEvent, useRef } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { PaymentRedirect } from '../order/orderTypes.ts';

const submitDelay = 100;

interface Props extends PaymentRedirect {
  /** Opens the provider's page in another way than by replacing the app with it. */
  openBeside?: (() => void) | undefined;
}

/** Leaves for the payment provider. The button has no name, because providers verify a signature over all fields. */
export function ProviderForm({ url, verb, parameters, openBeside }: Props) {
  const form = useRef<HTMLFormElement>(null);
  const timer = useRef<number>(undefined);
  function leave() {
    if (openBeside) openBeside();
    // A field named "submit" hides the form's own method.
    else HTMLFormElement.prototype.submit.call(form.current);
  }
  const leaveLater = useEffectEvent(leave);
  useEffect(() => {
    timer.current = window.setTimeout(() => leaveLater(), submitDelay);
    return () => clearTimeout(timer.current);
  }, []);
  function submitNow(event: SubmitEvent) {
    clearTimeout(timer.current);
    // The browser's own submission would be kept out of the app's window (`externalLinks.ts`).
    event.preventDefault();
    leave();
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
