import '#app/data/queue/texts/register.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import type { ToastKind } from '#app/components/overlays/toastKind.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isRefusal } from '#app/helpers/refusal.ts';

/** Tells the user how the save of their profile or settings has ended. */
export function useSaveToast() {
  const { translate } = useI18nResource();
  return {
    saved(kind: ToastKind = 'success'): void {
      renderToast(translate('save.ok'), kind);
    },
    /** `unknownTextKey` is for any failure but a refusal by the platform. */
    failed(error: unknown, unknownTextKey = 'save.error'): void {
      getLogger('UI').error('cannot save the profile', error);
      renderToast(translate(isRefusal(error) ? 'refused.profile' : unknownTextKey), 'error');
    },
  };
}
