import '../texts/register.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isRefusal } from '#app/helpers/refusal.ts';

export type Attempt = ReturnType<typeof useAttempt>;

/** Returns a function that waits for an organiser's request. A failure shows a toast and is logged as `failure`. */
export function useAttempt(onFailure?: () => unknown) {
  const { translate } = useI18nResource();
  return async (request: Promise<unknown>, failure: string, onSuccess?: () => void): Promise<void> => {
    try {
      await request;
    } catch (error) {
      getLogger('LiveSessionBoard').error(failure, error);
      renderToast(
        translate(isRefusal(error) ? 'livesessioneditors.refused' : 'livesessioneditors.failed'),
        'error',
      );
      onFailure?.();
      return;
    }
    onSuccess?.();
  };
}
