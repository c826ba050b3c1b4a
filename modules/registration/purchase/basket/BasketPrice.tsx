/*
 * Lays out a label with its amount, optionally preceded by a struck-through earlier amount, and in
 * the fuller variant followed by a line for the VAT.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';

/** Amounts arrive formatted. */
interface Props {
  /** A text key. */
  label: string;
  /** The amount before a discount. */
  basePrice: string | undefined;
}

export function BasketPriceHT({ label, basePrice, priceTaxFree }: Props & { priceTaxFree: string }) {
  return (
    <>
      <AppTextLabel className="label" i18n={label} />
      <span className="amounts">
        {basePrice && <s className="price baseprice bloc-lighttext">{basePrice}</s>}
        <span className="price allprice">{priceTaxFree}</span>
      </span>
    </>
  );
}

export function BasketPrice({
  priceAllTaxes,
  vatAmount,
  ...props
}: Props & { priceAllTaxes: string; vatAmount: string }) {
  // Reuses the simpler layout by passing the amount with taxes as priceTaxFree, which is printed
  // as given whatever it stands for.
  return (
    <>
      <BasketPriceHT {...props} priceTaxFree={priceAllTaxes} />
      <AppTextLabel
        className="pricevat bloc-lighttext"
        i18n="registration.personpurchase.basket.pricevat"
        inject={{ vat: vatAmount }}
      />
    </>
  );
}
