import { useEffect, useEffectEvent } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';

/** Tells the user when a reload has failed while the previous rows stay on screen. */
export function useOutdatedToast(isOutdated: boolean): void {
  const { translate } = useI18nResource();
  const report = useEffectEvent(() => renderToast(translate('error.dataload'), 'error'));
  useEffect(() => {
    if (isOutdated) report();
  }, [isOutdated]);
}
