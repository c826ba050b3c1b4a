import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';

/** Leads from the outcome of an order back to the tickets. */
export const StartAgainButton = ({ onClick }: { onClick(): void }) => (
  <button type="button" className="lightbtn" onClick={onClick}>
    <AppTextLabel i18n="registration.personpurchase.order.payment.startagain" />
  </button>
);
