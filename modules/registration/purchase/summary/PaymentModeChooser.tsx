import { useId } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { PaymentMode } from '../order/orderTypes.ts';

interface Props {
  modes: readonly PaymentMode[];
  value: PaymentMode | undefined;
  onChange(mode: PaymentMode): void;
}

export function PaymentModeChooser({ modes, value, onChange }: Props) {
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
          <AppLabel className="name" i18n={`registration.personpurchase.payment.${mode}`} />
          <i
            className={mode === 'online' ? 'velmar-credit-card' : 'velmar-receipt-text'}
            aria-hidden="true"
          />
          <AppLabel
            className="description bloc-lighttext"
            i18n={`registration.personpurchase.payment.${mode}.desc`}
          />
        </label>
      ))}
    </fieldset>
  );
}
