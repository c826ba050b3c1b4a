import { useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';

interface Props {
  /** Names the controls for screen readers. */
  productName: string;
  value: number;
  max: number;
  onChange(quantity: number): void;
}

export function QuantityStepper({ productName: name, value, max, onChange }: Props) {
  const { translate } = useI18nResource();
  // An emptied field counts as 0, but showing "0" would get in the way of typing the new number.
  const [isEmptied, setEmptied] = useState(false);
  return (
    <div className="qtystepper">
      <button
        type="button"
        className="decqty iconbtn"
        aria-label={translate('registration.personpurchase.basket.decrease', { name })}
        aria-disabled={value <= 0}
        onClick={() => onChange(value - 1)}
      >
        <i className="velmar-minus" aria-hidden="true" />
      </button>
      <input
        className="qtyinput"
        type="number"
        inputMode="numeric"
        min={0}
        max={max}
        aria-label={translate('registration.personpurchase.basket.quantity', { name })}
        // As a text, so that React replaces a typed "02" by "2".
        value={isEmptied && value === 0 ? '' : String(value)}
        onFocus={(event) => event.target.select()}
        onBlur={() => setEmptied(false)}
        // Scrolling the page would change the number of a focused field.
        onWheel={(event) => event.currentTarget.blur()}
        onChange={({ target }) => {
          setEmptied(target.value === '');
          onChange(Number.parseInt(target.value, 10) || 0);
        }}
      />
      <button
        type="button"
        className="incqty iconbtn"
        aria-label={translate('registration.personpurchase.basket.increase', { name })}
        aria-disabled={value >= max}
        onClick={() => onChange(value + 1)}
      >
        <i className="velmar-plus" aria-hidden="true" />
      </button>
    </div>
  );
}
