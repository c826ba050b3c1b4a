import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { IntlFormatNumber, normalizeCurrency } from './money.ts';

/** Returns a function that formats an amount in the current language. */
export function useMoneyFormat(currency: string | undefined) {
  const { i18n } = useI18nResource();
  return (amount: number | undefined) =>
    IntlFormatNumber(amount, i18n.currentLanguageCode, normalizeCurrency(currency));
}
