import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { quotaRefusal } from './badgeQuotas.ts';

/** Returns a rejection handler that reports a refusal for the badge quota, and rejects again. */
export function useQuotaToast() {
  const { translate } = useI18nResource();
  return async (error: unknown): Promise<never> => {
    if (await quotaRefusal(error)) renderToast(translate('partnerwrk.addaccount.quotaexceeded'), 'error');
    throw error;
  };
}
