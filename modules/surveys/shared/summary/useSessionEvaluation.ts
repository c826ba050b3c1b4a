import { useEffect, useRef } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { actions } from '#app/core/messages/userMessageService.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { SessionEvaluationData } from './surveyStats.ts';

/**
 * Returns a function that opens a session's evaluation summary, whose code loads while its data is on the way.
 * A response that arrives after the user has left is dropped.
 */
export function useSessionEvaluation() {
  const dispatch = useAppDispatch();
  const { translate } = useI18nResource();
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);

  return async (title: string, request: Promise<SessionEvaluationData | null>) => {
    try {
      const [data, { SessionEvaluation }] = await Promise.all([request, import('./SessionEvaluation.tsx')]);
      if (isMounted.current) dispatch(actions.showModal(SessionEvaluation, title, { data }));
    } catch (error) {
      if (isMounted.current) renderToast(translate('error.dataload'), 'error');
      throw error;
    }
  };
}
