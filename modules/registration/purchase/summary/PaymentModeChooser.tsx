/*
 * Draws the payment modes on offer as one group of radio buttons. It keeps no selection of its
 * own: the parent passes the chosen mode in, hears of a press through the callback, and must pass
 * the new mode back for the mark to move.
 */
import { useId } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { OfferedMode, PaymentMode } from '../order/orderTypes.ts';

/**
 * Needs an entry for each mode that can be offered, because the lookup below has no fallback. A
 * free order has no entry, as "free" is settled from the price and not picked here.
 */
const views = {
  onbilling: {
    icon: 'velmar-receipt-text',
    nameTextKey: 'registration.personpurchase.payment.onbilling',
    descriptionTextKey: 'registration.personpurchase.payment.onbilling.desc',
  },
  online: {
    icon: 'velmar-credit-card',
    nameTextKey: 'registration.personpurchase.payment.online',
    descriptionTextKey: 'registration.personpurchase.payment.online.desc',
  },
};

interface Props {
  modes: readonly OfferedMode[];
  /**
   * With `undefined` or "free", no button is checked.
   */
  value: PaymentMode | undefined;
  onChange(mode: OfferedMode): void;
}

export function PaymentModeChooser({ modes, value, onChange }: Props) {
  // The shared name makes the buttons exclude one another, and the generated id keeps them apart
  // from other groups on the page.
  const name = useId();
  return (
    <fieldset className="paymentmodes">
      <AppTextLabel component="legend" i18n="registration.personpurchase.payment.selectmode" />
      {modes.map((mode) => (
        <label
          key={mode}
          className={classNames('paymentmode', mode === value && 'selected bloc-accentborder')}
        >
          <input type="radio" name={name} checked={mode === value} onChange={() => onChange(mode)} />
          <AppLabel className="name" i18n={views[mode].nameTextKey} />
          <i className={views[mode].icon} aria-hidden="true" />
          <AppLabel className="description bloc-lighttext" i18n={views[mode].descriptionTextKey} />
        </label>
      ))}
    </fieldset>
  );
}
